using System.Text;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Platform;

namespace Quenta.Tests.Game;

public sealed class ScoreFileTests
{
    /// <summary>Files from notation programs: with tablature, without it, and compressed.</summary>
    [Theory]
    [InlineData("tablature.musicxml")]
    [InlineData("melody.xml")]
    [InlineData("repeats.mxl")]
    public void A_score_can_be_played_from_its_file(string file)
    {
        using var evening = new Evening();
        FrameTasks.Start(DirectPlay.Open(Path.Combine(AppContext.BaseDirectory, "MusicXML/Scores", file)));
        Assert.True(evening.PlayUntil(() => Scenes.Find(nameof(VadScene.GameOver)) is not null, 60));
        // Its time counts, but it belongs to no song.
        Assert.True(VadPlayerPrefs.GetDailyGoalProgress().XP > 0);
        Assert.False(VadPlayerPrefs.HasResults());
        Assert.InRange(GameInfo.gameOverInfo!.totalScore, GameScoreObject.PerfectedScoreLimit, 20000);
    }

    /// <summary>To export a file again helps only if it is broken.</summary>
    [Theory]
    [InlineData(10_000, "is too long. Export only one movement")]
    [InlineData(8_000_000, "is too long. Export only one movement")]
    [InlineData(0, "can't be read. Export it")]
    public void A_player_reads_what_helps_when_a_score_cannot_be_opened(int measures, string advice)
    {
        using var installation = new Installation();
        var file = Path.GetTempFileName();
        File.WriteAllText(file, $"<score-partwise><part>{new StringBuilder().Insert(0, "<measure/>", measures)}</part></score-partwise>");
        Assert.Null(DirectPlay.Find(file, out var trouble));
        Assert.StartsWith($"{Path.GetFileName(file)} {advice}", trouble);
        File.Delete(file);
    }

    /// <summary>The menu doesn't list it. Practice starts with the word after its name, or when the piece was too hard.</summary>
    [Theory]
    [InlineData(" practice")]
    [InlineData("")]
    public void A_score_can_be_practiced_before_it_was_played(string way)
    {
        using var evening = new Evening();
        evening.Plays = _ => false;
        FrameTasks.Start(DirectPlay.Open(Path.Combine(AppContext.BaseDirectory, "MusicXML/Scores/repeats.mxl") + way));
        if (way.Length == 0)
        {
            Assert.True(evening.PlayUntil(() => evening.Stage.Stage.FindWords("Practice") is not null, 60));
            evening.Stage.Run(.5);
            evening.Stage.Click("Practice");
        }
        Assert.True(evening.PlayUntil(() => evening.Stage.Stage.FindWords("Go") is not null, 10));
        Assert.Equal(PlayMode.Practice, evening.Notes.Setup.Mode);
    }
}
