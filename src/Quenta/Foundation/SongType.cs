namespace Quenta.Foundation;

/// <summary>The arrangement of a song to play.</summary>
public enum SongType
{
    Melody = 0,
    Rhythm = 1,
}
