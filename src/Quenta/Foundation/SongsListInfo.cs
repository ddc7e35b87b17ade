using Quenta.Content;

namespace Quenta.Foundation;

/// <summary>The menu's song list as it was last left.</summary>
public static class SongsListInfo
{
    public static Song[] songs { get; private set; } = [];

    /// <summary>What was played of it, until the list has shown it again.</summary>
    public static Annotation? lastSelectedAnnotation;

    /// <summary>Lists the songs with the player's latest progress.</summary>
    public static void Refresh() => songs = [.. APIClientSingleton.Instance.ListSongs().Songs];
}
