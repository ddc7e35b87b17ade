/*
 * Takes the place of the analytics client, so that a test can call Listen, let the program run and
 * then read the names.
 */
using Quenta.Foundation;

namespace Quenta.Tests;

/// <summary>Records the program's analytics events.</summary>
internal sealed class ToldEvents : IAnalyticsClient
{
    /// <summary>Starts recording.</summary>
    public static ToldEvents Listen()
    {
        var told = new ToldEvents();
        VadFirebase.Analytics = told;
        VadFirebase.Initialize();
        return told;
    }

    /// <summary>
    /// In the order of arrival, with repeats; parameters and user properties are dropped.
    /// </summary>
    public List<string> Names { get; } = [];

    public void LogEvent(string name, IReadOnlyList<VadParameter> parameters) => Names.Add(name);

    public void SetUserProperty(string name, string value)
    {
    }
}
