using Quenta.Game;

namespace Quenta.Tests.Game;

public sealed class AwardTests
{
    // Score now and before; then the number of stars, the spoken comment, and the points missing for the next star
    [Theory]
    [InlineData(14000, 0, 1, 1, 5000)]
    [InlineData(17000, 16000, 1, null, 2000)]
    [InlineData(18999, 0, 1, 1, 1)]
    [InlineData(19000, 18999, 2, 2, 500)]
    [InlineData(19499, 19000, 2, null, 1)]
    [InlineData(19500, 20000, 3, 3, 0)]
    public void Only_a_new_star_has_a_spoken_comment(int score, int before, int stars, int? voice, int toGo)
    {
        var awards = Award.OfScore(score, before).ToList();
        Assert.Equal((stars, voice is null ? "" : $"common/voices/game_over_stars_{voice}.mp3", toGo), (awards.Count, awards[^1].Voice, Award.ToGo(score)));
    }
}
