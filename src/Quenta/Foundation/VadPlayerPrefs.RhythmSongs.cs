namespace Quenta.Foundation;

public static partial class VadPlayerPrefs
{
    /// <summary>Songs whose melody is played and shown as a rhythm part.</summary>
    public static readonly IReadOnlySet<string> spacialRhythmAnnotationIds = new HashSet<string>
    {
        "song.482.annotation.0", "song.480.annotation.0", "song.483.annotation.0", "song.300.annotation.0",
        "song.476.annotation.0", "song.302.annotation.0", "song.170.annotation.0", "song.496.annotation.0",
        "song.1962.annotation.0", "song.2447.annotation.0", "song.2448.annotation.0", "song.2584.annotation.0",
        "song.2548.annotation.0",
    };
}
