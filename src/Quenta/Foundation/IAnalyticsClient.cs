namespace Quenta.Foundation;

/// <summary>Receives usage events. The caller handles its exceptions.</summary>
public interface IAnalyticsClient
{
    void LogEvent(string name, IReadOnlyList<VadParameter> parameters);

    void SetUserProperty(string name, string value);
}
