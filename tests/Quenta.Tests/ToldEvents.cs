using Quenta.Foundation;

namespace Quenta.Tests;

/// <summary>What the program tells of its use from now on.</summary>
internal sealed class ToldEvents : IAnalyticsClient
{
    /// <summary>Listens from now on.</summary>
    public static ToldEvents Listen()
    {
        var told = new ToldEvents();
        VadFirebase.Analytics = told;
        VadFirebase.Initialize();
        return told;
    }

    public List<string> Names { get; } = [];

    public void LogEvent(string name, IReadOnlyList<VadParameter> parameters) => Names.Add(name);

    public void SetUserProperty(string name, string value)
    {
    }
}
