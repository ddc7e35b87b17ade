namespace Quenta.Foundation;

/// <summary>
/// Keeps the events of use in a file of the player's own, one a line; nobody sends it anywhere. When it has grown long,
/// the older half of what is kept goes.
/// </summary>
public sealed class EventFile(string path) : IAnalyticsClient
{
    private const long LongestFile = 1 << 20;

    private Task _writing = Task.CompletedTask;

    public void LogEvent(string name, IReadOnlyList<VadParameter> parameters) => Append(EventJson.Write(name, parameters));

    public void SetUserProperty(string name, string value) =>
        Append(EventJson.Write("user_property", [new VadParameter(name, value)]));

    /// <summary>Returns when all lines are written.</summary>
    public void Flush() => _writing.Wait();

    // One line after the other, and never on the thread that paints.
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
