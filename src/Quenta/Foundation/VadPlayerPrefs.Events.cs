namespace Quenta.Foundation;

/// <summary>Events that wait to be sent with the next request. They live as long as the program runs.</summary>
public static partial class VadPlayerPrefs
{
    private static List<string>? _events;

    /// <summary>Takes an event as JSON.</summary>
    public static void AddUserEvent(string eventJson) => GetUserEvents().Add(eventJson);

    /// <summary>The list itself.</summary>
    public static List<string> GetUserEvents() => _events ??= [];
}
