using Quenta.Content;

namespace Quenta.Foundation;

/// <summary>The state of the menu's song list.</summary>
public static class SongsListInfo
{
    public static Song[] songs { get; private set; } = [];

    /// <summary>The song that was played last, until the list has scrolled to it.</summary>
    public static Annotation? lastSelectedAnnotation;

    /// <summary>Loads the songs with the player's latest progress.</summary>
    public static void Refresh() => songs = [.. APIClientSingleton.Instance.ListSongs().Songs];
}
