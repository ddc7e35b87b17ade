namespace Quenta.Foundation;

/// <summary>Events to send with the next request. They are kept only while the program runs.</summary>
public static partial class VadPlayerPrefs
{
    private static List<string>? _events;

    /// <summary>Adds an event in JSON format.</summary>
    public static void AddUserEvent(string eventJson) => GetUserEvents().Add(eventJson);

    /// <summary>The list itself.</summary>
    public static List<string> GetUserEvents() => _events ??= [];
}
