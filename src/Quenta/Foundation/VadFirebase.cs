namespace Quenta.Foundation;

/// <summary>Usage statistics, and values set on the website.</summary>
public static partial class VadFirebase
{
    /// <summary>Receives the events; without it they are dropped. Set it before calling <see cref="Initialize"/>.</summary>
    public static IAnalyticsClient? Analytics { get; set; }

    /// <summary>From now on, events are logged.</summary>
    public static bool isReady { get; private set; }

    /// <summary>
    /// Logs events in "events.jsonl" in this folder, and reads the remote values from "remote.json" there, a JSON object with
    /// string values.
    /// </summary>
    public static void UseFiles(string folder)
    {
        var remote = new RemoteFile(Path.Combine(folder, "remote.json"));
        Analytics = new EventFile(Path.Combine(folder, "events.jsonl"));
        RemoteValues = remote.Read;
        RefreshValues = remote.Refresh;
    }

    public static void Initialize()
    {
        isReady = Analytics is not null;
        FetchAsync(force: true);
        VadPlayerPrefs.UpdateXP();
    }

    public static void LogEvent(string name, string parameter, string value) =>
        LogEvent(name, new VadParameter(parameter, value));

    public static void LogEvent(string name, string parameter, long value) =>
        LogEvent(name, new VadParameter(parameter, value));

    public static void LogEvent(string name, string parameter, double value) =>
        LogEvent(name, new VadParameter(parameter, value));

    public static void LogEvent(string name, string parameter, string value, string parameter2, string value2) =>
        LogEvent(name, new VadParameter(parameter, value), new VadParameter(parameter2, value2));

    /// <summary>Adds the player's instrument and mode to every event. An event that fails is kept for the next request.</summary>
    public static void LogEvent(string name, params VadParameter[] parameters)
    {
        if (!isReady) return;
        VadParameter[] all = [.. parameters, .. CommonParameters()];
        try
        {
            Analytics!.LogEvent(name, all);
        }
        catch (Exception error)
        {
            VadLogger.LogException(error);
            VadPlayerPrefs.AddUserEvent(EventJson.Write(name, all));
        }
    }

    public static void SetUserProperty(string name, string value)
    {
        if (!isReady) return;
        try
        {
            Analytics!.SetUserProperty(name, value);
        }
        catch (Exception error)
        {
            VadLogger.LogException(error);
            LogEvent("user_property:" + name, "property", value);
        }
    }

    private static IEnumerable<VadParameter> CommonParameters()
    {
        var newXP = (int)(GameInfo.totalPlayTimeForStats / VadPlayerPrefs.GetUserTimePerXP());
        yield return new VadParameter("guitar_mode", GameInfo.currentInstrument == Instrument.Piano
            ? GameInfo.isVirtualPianoMode ? "virtual_piano" : "real_piano"
            : GameInfo.isVirtualGuitarMode ? "virtual_guitar" : "real_guitar");
        yield return new VadParameter("is_lets_go", NavigationInfo.LetsGo.ToString());
        yield return new VadParameter("instrument", GameInfo.currentInstrument.ToString());
        yield return new VadParameter("xp", newXP + GameInfo.currentXP);
        yield return new VadParameter("total_xp", newXP + GameInfo.totalXP);
        yield return new VadParameter("has_account", GameInfo.isLoggedIn.ToString());
        if (GameInfo.isLoggedIn && GameInfo.loginInfo is { } login) yield return new VadParameter("account_id", login.accountId);
    }
}
