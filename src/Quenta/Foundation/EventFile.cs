namespace Quenta.Foundation;

/// <summary>
/// Logs usage events in a local file, one per line; they are never sent anywhere. When the file gets long, it replaces the older
/// one, whose events are lost.
/// </summary>
public sealed class EventFile(string path) : IAnalyticsClient
{
    private const long LongestFile = 1 << 20;

    private Task _writing = Task.CompletedTask;

    public void LogEvent(string name, IReadOnlyList<VadParameter> parameters) => Append(EventJson.Write(name, parameters));

    public void SetUserProperty(string name, string value) =>
        Append(EventJson.Write("user_property", [new VadParameter(name, value)]));

    /// <summary>Returns when all lines have been written.</summary>
    public void Flush() => _writing.Wait();

    // One line at a time, and never on the main thread.
    private void Append(string line) => _writing = _writing.ContinueWith(
        _ =>
        {
            try
            {
                Directory.CreateDirectory(Path.GetDirectoryName(path)!);
                if (new FileInfo(path) is { Exists: true, Length: > LongestFile }) File.Move(path, path + ".old", overwrite: true);
                File.AppendAllText(path, line + "\n");
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                VadLogger.LogError("An event was not written: " + error.Message);
            }
        },
        TaskScheduler.Default);
}
