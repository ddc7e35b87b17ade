namespace Quenta.Foundation;

/// <summary>The one door for statistics of use and for values that are set from outside.</summary>
public static partial class VadFirebase
{
    public static void LogEvent(string name, string parameter, string value) =>
        LogEvent(name, new VadParameter(parameter, value));

    public static void LogEvent(string name, string parameter, long value) =>
        LogEvent(name, new VadParameter(parameter, value));

    public static void LogEvent(string name, string parameter, double value) =>
        LogEvent(name, new VadParameter(parameter, value));

    public static void LogEvent(string name, string parameter, string value, string parameter2, string value2) =>
        LogEvent(name, new VadParameter(parameter, value), new VadParameter(parameter2, value2));

    public static void LogEvent(string name, params VadParameter[] parameters)
    {
    }

    public static void SetUserProperty(string name, string value)
    {
    }
}
