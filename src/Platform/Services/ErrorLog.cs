namespace Quenta.Platform;

/// <summary>The log of what went wrong, on standard error, in every build.</summary>
public static class ErrorLog
{
    private static readonly Lock Gate = new();
    private static readonly HashSet<string> Known = [];

    /// <summary>How many errors were written so far.</summary>
    public static int Count { get; private set; }

    /// <summary>Hears every line besides standard error.</summary>
    public static event Action<string>? Written;

    public static void Write(string message)
    {
        lock (Gate)
        {
            Count++;
            // What fails in every frame is said once.
            if (!Known.Add(message)) return;
            Console.Error.WriteLine(message);
            Written?.Invoke(message);
        }
    }

    public static void Write(string what, Exception why) => Write($"{what}: {why}");
}
