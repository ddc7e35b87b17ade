using System.Reflection;
using System.Runtime.InteropServices;

namespace Quenta.Platform;

/// <summary>
/// The error log, in every build: on standard error, and in one file per session. It never throws, and replaces secrets with stars.
/// </summary>
public static class ErrorLog
{
    private const int SessionsKept = 5;

    /// <summary>A longer log of one session helps nobody.</summary>
    private const int LargestFile = 1 << 20;

    private static readonly Lock Gate = new();
    private static readonly HashSet<string> Known = [];
    private static readonly HashSet<string> Secrets = [];
    private static StreamWriter? _file;

    /// <summary>How many errors have been logged.</summary>
    public static int Count { get; private set; }

    /// <summary>The log file of this session; null if there is none.</summary>
    public static string? Path { get; private set; }

    /// <summary>Also receives every line.</summary>
    public static event Action<string>? Written;

    public static void Write(string message)
    {
        lock (Gate)
        {
            Count++;
            Add(message);
        }
    }

    public static void Write(string what, Exception why) => Write($"{what}: {why}");

    /// <summary>Logs something that may help to explain an error, but isn't one.</summary>
    public static void Note(string message)
    {
        lock (Gate) Add(message);
    }

    /// <summary>From now on, stars replace this secret in the log.</summary>
    internal static void Hide(string? secret)
    {
        if (string.IsNullOrWhiteSpace(secret)) return;
        lock (Gate) Secrets.Add(secret);
    }

    /// <summary>Starts this session's log file, and deletes old ones.</summary>
    internal static void Open(string folder)
    {
        lock (Gate)
        {
            try
            {
                Directory.CreateDirectory(folder);
                foreach (var old in Directory.GetFiles(folder, "*.log").Order(StringComparer.Ordinal).SkipLast(SessionsKept - 1)) File.Delete(old);
                Path = System.IO.Path.Combine(folder, FormattableString.Invariant($"{DateTime.Now:yyyy-MM-dd HH-mm-ss}.log"));
                _file = new StreamWriter(PrivateFiles.Create(Path)) { AutoFlush = true };
                var program = Assembly.GetEntryAssembly()?.GetName();
                _file.WriteLine($"{program?.Name} {program?.Version?.ToString(3)}, {RuntimeInformation.OSDescription} ({RuntimeInformation.OSArchitecture}), {RuntimeInformation.FrameworkDescription}, {Environment.ProcessorCount} cores");
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Path = null;
                _file = null;
            }
        }
    }

    private static void Add(string message)
    {
        // An error that repeats every frame is logged once.
        if (!Known.Add(message)) return;
        foreach (var secret in Secrets) message = message.Replace(secret, "***");
        Try(() => Console.Error.WriteLine(message));
        if (_file is { BaseStream.Length: < LargestFile } file) Try(() => file.WriteLine(FormattableString.Invariant($"{DateTime.Now:HH:mm:ss} {message}")));
        Written?.Invoke(message);
    }

    // A full disk or a closed terminal must not end the program.
    private static void Try(Action write)
    {
        try
        {
            write();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ObjectDisposedException)
        {
            // There is nowhere else to report this.
        }
    }
}
