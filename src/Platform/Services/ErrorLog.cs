namespace Quenta.Platform;

/// <summary>The log of what went wrong, on standard error, in every build.</summary>
public static class ErrorLog
{
    private static readonly Lock Gate = new();

    /// <summary>How many errors were written so far.</summary>
    public static int Count { get; private set; }

    /// <summary>Hears every line besides standard error.</summary>
    public static event Action<string>? Written;

    public static void Write(string message)
    {
        lock (Gate)
        {
            Count++;
            Console.Error.WriteLine(message);
            Written?.Invoke(message);
        }
    }

    public static void Write(string what, Exception why) => Write($"{what}: {why}");
}
