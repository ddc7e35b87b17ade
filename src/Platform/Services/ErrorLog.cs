using System.Reflection;
using System.Runtime.InteropServices;

namespace Quenta.Platform;

/// <summary>
/// The log of what went wrong, in every build: on standard error, and in a file for each session. It never throws, and
/// shows no secret.
/// </summary>
public static class ErrorLog
{
    private const int SessionsKept = 5;

    /// <summary>More than this of one session helps nobody.</summary>
    private const int LargestFile = 1 << 20;

    private static readonly Lock Gate = new();
    private static readonly HashSet<string> Known = [];
    private static readonly HashSet<string> Secrets = [];
    private static StreamWriter? _file;

    /// <summary>How many errors were written so far.</summary>
    public static int Count { get; private set; }

    /// <summary>The file of this session, once there is one.</summary>
    public static string? Path { get; private set; }

    /// <summary>Hears every line besides.</summary>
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

    /// <summary>Writes what may explain an error, but is none.</summary>
    public static void Note(string message)
    {
        lock (Gate) Add(message);
    }

    /// <summary>From now on stars stand in its place.</summary>
    internal static void Hide(string? secret)
    {
        if (string.IsNullOrWhiteSpace(secret)) return;
        lock (Gate) Secrets.Add(secret);
    }

    /// <summary>Begins the file of this session, and lets go of old ones.</summary>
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
        // What fails in every frame is said once.
        if (!Known.Add(message)) return;
        foreach (var secret in Secrets) message = message.Replace(secret, "***");
        Try(() => Console.Error.WriteLine(message));
        if (_file is { BaseStream.Length: < LargestFile } file) Try(() => file.WriteLine(FormattableString.Invariant($"{DateTime.Now:HH:mm:ss} {message}")));
        Written?.Invoke(message);
    }

    // A full disk, or a terminal that has gone, must not take the program with it.
    private static void Try(Action write)
    {
        try
        {
            write();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ObjectDisposedException)
        {
            // There is no other place to say it.
        }
    }
}
