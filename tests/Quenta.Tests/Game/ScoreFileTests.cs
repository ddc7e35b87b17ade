using Quenta.Foundation;
using Quenta.Game;
using Quenta.Platform;

namespace Quenta.Tests.Game;

public sealed class ScoreFileTests
{
    /// <summary>As notation programs write them: with tablature, without it, and compressed.</summary>
    [Theory]
    [InlineData("tablature.musicxml")]
    [InlineData("melody.xml")]
    [InlineData("repeats.mxl")]
    public void A_score_is_played_from_its_file(string file)
    {
        using var evening = new Evening();
        FrameTasks.Start(DirectPlay.Open(Path.Combine(AppContext.BaseDirectory, "MusicXML/Scores", file)));
        Assert.True(evening.PlayUntil(() => Scenes.Find(nameof(VadScene.GameOver)) is not null, 60));
        // It counts as time played, but belongs to no song.
        Assert.True(VadPlayerPrefs.GetDailyGoalProgress().XP > 0);
        Assert.False(VadPlayerPrefs.HasResults());
        Assert.InRange(GameInfo.gameOverInfo!.totalScore, GameScoreObject.PerfectedScoreLimit, 20000);
    }
}
