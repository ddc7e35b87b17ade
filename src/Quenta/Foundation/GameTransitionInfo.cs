using System.Collections;
using SkiaSharp;

namespace Quenta.Foundation;

/// <summary>The picture of the song being opened, for the overlay between two scenes.</summary>
public static class GameTransitionInfo
{
    public static SKImage? songArt;

    /// <summary>Leaves it empty when there is no such picture.</summary>
    public static IEnumerator LoadSongArt(string songArtUrl)
    {
        ClearSongArt();
        return ImageDownloader.Instance.DownloadImage(songArtUrl, LocalImageType.SongArt, (_, picture) => songArt = picture);
    }

    public static void ClearSongArt() => songArt = null;
}
