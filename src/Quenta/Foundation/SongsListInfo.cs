using Quenta.Content;

namespace Quenta.Foundation;

/// <summary>The state of the menu's song list.</summary>
public static class SongsListInfo
{
    private static PlayerInstrument? _instrument;

    public static Song[] songs { get; private set; } = [];

    /// <summary>The levels to list. It isn't saved, and each instrument begins with all its levels.</summary>
    public static SongDifficulty difficulty { get; set; }

    /// <summary>The song that was played last, until the list has scrolled to it.</summary>
    public static Annotation? lastSelectedAnnotation;

    /// <summary>Loads the songs with the player's latest progress.</summary>
    public static void Refresh()
    {
        songs = [.. APIClientSingleton.Instance.ListSongs().Songs];
        if (_instrument == GameInfo.instrument) return;
        _instrument = GameInfo.instrument;
        var highest = songs.SelectMany(static section => section.Annotations).Select(static song => song.Difficulty).DefaultIfEmpty().Max();
        difficulty = new SongDifficulty(1, highest, highest);
    }

    /// <summary>The next player begins with all levels.</summary>
    public static void Reset() => (_instrument, lastSelectedAnnotation) = (null, null);
}
