using SkiaSharp;

namespace Quenta.Foundation;

/// <summary>The picture of the song being opened, for the overlay between two scenes.</summary>
public static partial class GameTransitionInfo
{
    public static SKImage? songArt;

    public static void ClearSongArt() => songArt = null;
}
