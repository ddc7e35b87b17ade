namespace Quenta.Foundation;

/// <summary>Which arrangement of a song is played.</summary>
public enum SongType
{
    Melody = 0,
    Rhythm = 1,
}
