namespace Quenta.Foundation;

/// <summary>Where events of use go. What it throws, the caller bears.</summary>
public interface IAnalyticsClient
{
    void LogEvent(string name, IReadOnlyList<VadParameter> parameters);

    void SetUserProperty(string name, string value);
}
