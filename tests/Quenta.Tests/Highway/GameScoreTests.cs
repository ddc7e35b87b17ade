/*
 * Checks how counts of hits and misses become a score of at most 20000, and which score can still
 * be reached during a run.
 */
using Quenta.Foundation;

namespace Quenta.Tests.Highway;

public class GameScoreTests
{
    /// <summary>
    /// Ten great notes and three misses give 20000 * 10 / 13, cut to 15384. One late note among 25
    /// counts three quarters: 20000 * 24.75 / 25 = 19800.
    /// </summary>
    [Theory]
    [InlineData(10, 0, 0, 0, 100, 20000)]
    [InlineData(10, 0, 0, 0, 99, 0)]
    [InlineData(10, 0, 0, 3, 100, 15384)]
    [InlineData(24, 0, 1, 0, 100, 19800)]
    [InlineData(19, 0, 0, 1, 100, GameScoreObject.MasteredScoreLimit)]
    [InlineData(0, 0, 1, 0, 100, GameScoreObject.PerfectedScoreLimit)]
    [InlineData(1, 0, 1, 1, 100, 17500)]
    [InlineData(0, 0, 0, 0, 100, 0)]
    public void Scores_by_counts(int great, int early, int late, int miss, int speed, int expected)
    {
        var score = new GameScoreObject();
        foreach (var (type, count) in new[] { (GameScoreType.Great, great), (GameScoreType.Early, early), (GameScoreType.Late, late), (GameScoreType.Miss, miss) })
            for (var i = 0; i < count; i++)
                score.IncrementCount(type);
        Assert.Equal(expected, score.GetTotalScore(speed));
    }

    [Fact]
    public void Knows_the_score_that_is_still_possible()
    {
        var score = new GameScoreObject();
        foreach (var type in new[] { GameScoreType.Great, GameScoreType.Great, GameScoreType.Late, GameScoreType.Miss }) score.IncrementCount(type);
        // The 16 notes to come are taken as great: 20000 * (18 + .75) / 20 = 18750.
        Assert.Equal(18750, score.MaxAchievableScore(20));
        Assert.Equal(0, score.MaxAchievableScore(0));
    }
}
