/*
 * Plays songs and riffs from the choice of a piece to the results, and checks what the player sees
 * and what the store keeps. Each test chooses a piece, may set which notes are played or how late,
 * and then lets PlayUntil run until a condition holds or its limit is reached. The constructor of
 * Evening and Dispose frame each test, as xUnit makes a new instance for every one.
 */
using System.Text.RegularExpressions;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Tests.Game;

/// <summary>Complete runs, played by a guitar through microphone, detector, highway, charge and score into the store.</summary>
public sealed class WholeRunTests : IDisposable
{
    private const string Song = "song.2268.annotation.0";

    private readonly Evening _evening = new();

    public void Dispose() => _evening.Dispose();

    [Fact]
    public void Playing_every_note_earns_three_stars()
    {
        _evening.Choose(Song, PlayMode.Play);
        Assert.True(_evening.PlayUntil(() => Scenes.Find(nameof(VadScene.GameOver)) is not null, 60));

        var result = GameInfo.gameOverInfo!;
        Assert.True(result.totalScore >= GameScoreObject.PerfectedScoreLimit, $"{result}");
        // The score is kept for playing at full tempo, and practice stays at 0 because no drill
        // was played.
        var kept = VadPlayerPrefs.GetAnnotationScoreNew(Song, false);
        Assert.Equal((result.totalScore, 100, 0), (kept.score, kept.play, kept.practice));
        Assert.InRange(VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0), 4, 7);
    }

    [Fact]
    public void A_player_who_is_often_late_reads_that_in_the_results()
    {
        _evening.Choose(Song, PlayMode.Play);
        _evening.Hesitates = .2;
        Assert.True(_evening.PlayUntil(() => Scenes.Find(nameof(VadScene.GameOver)) is not null, 60));
        // Each child of HitCounts becomes one string of its labels, such as "- Early". The dash
        // stands where no hit was early, while late hits need two digits.
        var counts = _evening.Stage.Stage.Find<HitCounts>()!.Children.Select(count => string.Join(' ', count.All().OfType<Label>().Select(label => label.Text))).ToArray();
        Assert.Contains("- Early", counts);
        Assert.Contains(counts, count => Regex.IsMatch(count, @"^\d\d Late$"));
    }

    [Fact]
    public void A_riff_gets_faster_until_it_is_mastered()
    {
        _evening.Choose(Song, PlayMode.Drill, Song + ".drill.0");
        Assert.Equal(50, _evening.Tempo);
        _evening.Press(Key.Enter);

        var tempos = new List<int> { 50 };
        Assert.True(_evening.PlayUntil(() =>
        {
            // Only changes are added, so the list holds each tempo once in a row, beginning with
            // 50.
            if (_evening.Tempo != tempos[^1]) tempos.Add(_evening.Tempo);
            return _evening.Notes.State.IsPassed;
        }, 250));
        Assert.Equal(100, tempos[^1]);
        // Pairs each tempo with the next. A step of at least 2 also proves that the tempo never
        // falls on the way to 100.
        Assert.All(tempos.Zip(tempos.Skip(1)), step => Assert.InRange(step.Second - step.First, 2, 10));

        // A lower speed chosen after the riff is mastered must not lower the practice score of
        // 100.
        _evening.Stage.Stage.Find<GameController>()!.PauseMenuDidChangeGameSpeed(60);
        _evening.Press(Key.Enter);
        Assert.Equal(100, VadPlayerPrefs.GetPracticeScore(Song + ".drill.0"));
        // The next drill continues at the mastered tempo, and with Go as soon as it is loaded.
        Assert.True(_evening.Stage.RunUntil(() => _evening.Notes.Setup.Piece.Id == Song + ".drill.1"));
        Assert.Equal(100, _evening.Tempo);
        _evening.Press(Key.Enter);
        Assert.True(_evening.Stage.RunUntil(_evening.Notes.HasActiveHits, 2));
    }

    [Fact]
    public void Missing_one_note_in_ten_ends_the_run()
    {
        _evening.Choose(Song, PlayMode.Play);
        // Every third note stays silent.
        _evening.Plays = note => note.noteNumber % 3 != 0;
        var missed = 0;
        Assert.True(_evening.PlayUntil(() =>
        {
            // The highest count is kept, since a run that starts over would bring the number of
            // missed notes back down.
            missed = Math.Max(missed, _evening.Notes.State.Notes.All.ToArray().Count(note => note.state == NoteView.NoteState.Miss));
            return !_evening.Notes.HasActiveHits();
        }, 30));
        Assert.Equal(4, missed);

        // The run starts over, and nothing of it is saved.
        Assert.True(_evening.PlayUntil(_evening.Notes.HasActiveHits, 20));
        Assert.Equal(0, VadPlayerPrefs.GetPlayScore(Song));
        Assert.Null(GameInfo.gameOverInfo);
    }
}
