using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>Hides finger numbers in the first songs of the guitar course, because there is already enough to look at.</summary>
internal static class FingerHints
{
    private const int LevelsWithoutFingers = 2;

    public static bool AreHidden(RunSetup setup) =>
        setup is { Instrument.Kind: Instrument.Guitar, IsMastery: false, IsByHeart: false, TargetTempo: 100 }
        && FirstSongs().Any(challenge => challenge.parts.Any(part => part.song.Annotations[0].Id == setup.Song.Id));

    private static IEnumerable<HJChallenge> FirstSongs() =>
        from level in APIClientSingleton.Instance.HJListRG().levels.Take(LevelsWithoutFingers)
        from challenge in level.level == 1 ? [.. level.melody, .. level.rhythm] : level.melody.Concat(level.rhythm).Concat(level.plus)
        select challenge;
}
