/*
 * Checks how the star level is found from the plus challenges of a map, and that a guitarist keeps
 * it when changing between the real and the on-screen guitar. The first test draws small maps as
 * text, and the second scores pieces of the shipped courses and reads the level for both guitars.
 * Scores and the instrument are static state, so they are set before the level is read.
 */
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Tests.Content;

namespace Quenta.Tests.CourseMap;

public sealed class StarLevelTests : IDisposable
{
    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    // The plus challenges of each level: "x" is completed, "o" isn't.
    [Theory]
    [InlineData("oo oo", 0)]
    [InlineData("ox oo", 1)]
    [InlineData("xo ox oo", 0)]
    [InlineData("oo oo xxxx xxxo", 3)]
    [InlineData(" xx", 2)]
    public void The_highest_level_with_all_stars(string levels, int reached)
    {
        VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = "x", play = 100 }, AnnotationScoreType.None);
        var map = new HJ { levels = [.. levels.Split(' ').Select((plus, at) => new HJLevel { level = at + 1, plus = [.. plus.Select(Challenge)] })] };
        // A completed tutorial on the last level makes tutorialCompleted true in all rows.
        map.levels[^1].tutorial = [Challenge('x')];

        var level = StarLevel.On(map, byOtherMode: false);
        Assert.Equal((reached, reached, true), (level.total, level.melody, level.tutorialCompleted));
        // The other mode gives the same level, except for the shortcut on the first level.
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: true);
        Assert.Equal(reached == 1 ? 0 : reached, StarLevel.On(map, byOtherMode: true).total);
    }

    /// <summary>The on-screen guitar has its own course and its own results.</summary>
    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void A_guitarist_keeps_the_level_on_the_other_guitar(bool isOnScreen, int level)
    {
        APIClientSingleton.Instance.SetData(Items.Shipped);
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: isOnScreen);
        var levels = APIClientSingleton.Instance.HJList().levels;
        // Completes the tutorials of all levels, but the plus challenges of one level only, so
        // that the expected total is exactly that level.
        foreach (var part in levels.SelectMany(each => each.tutorial).Concat(levels[level - 1].plus).SelectMany(challenge => challenge.parts))
            foreach (var id in part.info.DrillIds().Concat([part.song.Annotations[0].Id, APIClient.RhythmTwinId(part.song.Annotations[0].Id)]))
                VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = id, play = 100 }, AnnotationScoreType.None);
        // The guitar that was played comes first, then the other one, which has no results under
        // its own course and must still show the same level.
        foreach (var onScreen in (bool[])[isOnScreen, !isOnScreen])
        {
            GameInfo.instrument = new PlayerInstrument(IsOnScreen: onScreen);
            Assert.True(VadPlayerPrefs.GetUserStarLevel() is { tutorialCompleted: true } reached && reached.total == level);
        }
    }

    /// <summary>
    /// The character is the annotation id, so one stored score for "x" completes all the challenges
    /// drawn as "x".
    /// </summary>
    private static HJChallenge Challenge(char id) => new()
    {
        parts = [new HJChallengePart { challengeType = ChallengeType.Song, song = new Song { Annotations = [new Annotation { Id = $"{id}" }] } }],
    };
}
