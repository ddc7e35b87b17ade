using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>The first songs of the guitar course are shown without fingers: there is enough to look at.</summary>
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
