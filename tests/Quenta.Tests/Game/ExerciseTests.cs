/*
 * Plays exercises with the simulated player of Evening and checks when the highway stands still,
 * when a run passes and what is saved for it. Choices in GameInfo come before Choose, which loads
 * the scene; after it, a test usually steps until HasActiveHits before it acts. Stage.Run and
 * Stage.RunUntil let time pass with nobody playing, while PlayUntil also strikes the notes that
 * are due. Seconds are those of FrameTime, which the steps move on.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Tests.Game;

/// <summary>Exercises, whose notes wait for the player.</summary>
public sealed class ExerciseTests : IDisposable
{
    /// <summary>
    /// xUnit creates this class anew for each test case, so no case sees the scene or the struck
    /// notes of another.
    /// </summary>
    private readonly Evening _evening = new();

    /// <summary>
    /// The microphone and the speakers belong to the static Device, so without this the next test
    /// would start with those of this one.
    /// </summary>
    public void Dispose() => _evening.Dispose();

    /// <summary>
    /// Nobody strikes a note until PlayUntil, so up to there the line has no reason to move on.
    /// </summary>
    [Fact]
    public void The_notes_of_an_exercise_wait_for_the_player()
    {
        _evening.Choose("song.84.annotation.0", PlayMode.Drill, "song.84.annotation.0.drill.0", isExercise: true);
        // While they are played to the player, they already stand still.
        _evening.Stage.Run(4);
        Assert.Equal(0, _evening.Position, .01);
        // The place has moved on although the line hasn't: 1.5 seconds inside Choose and 4 here
        // bring it to about .57.
        Assert.Equal(.57, _evening.Notes.GetPlace().Share, .02);
        Assert.True(_evening.Stage.RunUntil(_evening.Notes.HasActiveHits, 60));
        // The line gets 5 seconds to arrive at the first note. The next 5 must not move it at all,
        // as the positions are compared without a tolerance.
        _evening.Stage.Run(5);
        var first = _evening.Position;
        _evening.Stage.Run(5);
        Assert.Equal(first, _evening.Position);
        Assert.True(_evening.PlayUntil(() => _evening.Notes.State.IsPassed, 60));

        // A player who starts again after passing keeps the result.
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Stage.Click("Restart");
        // Read before another frame runs, so the result must be stored by the pass or by the click
        // itself, not by the new run.
        Assert.Equal(100, VadPlayerPrefs.GetPracticeScore("song.84.annotation.0.drill.0"));
        Assert.True(_evening.Stage.RunUntil(() => !_evening.Notes.State.IsPassed));
    }

    /// <summary>The exercise was left while it waited.</summary>
    [Fact]
    public void In_a_song_after_an_exercise_a_note_far_ahead_does_not_count()
    {
        // Both runs share one Evening, so anything that the waiting exercise leaves behind would
        // show in the song.
        _evening.Choose("song.84.annotation.0", PlayMode.Drill, "song.84.annotation.0.drill.0", isExercise: true);
        Assert.True(_evening.Stage.RunUntil(_evening.Notes.HasActiveHits, 60));
        _evening.Stage.Run(2);
        _evening.Leave();
        _evening.Stage.Run(5);

        _evening.Choose("song.2744.annotation.0", PlayMode.Play);
        Assert.True(_evening.Stage.RunUntil(_evening.Notes.HasActiveHits, 60));
        var first = _evening.Notes.State.Notes.All[0];
        // Strikes 1.2 seconds before the note is due. After .6 more seconds the note is still
        // ahead of the line, so a changed state could only come from the early strike.
        Assert.True(_evening.Stage.RunUntil(() => _evening.Position > first.startPosition / _evening.Notes.gameSpeed - 1.2, 60));
        _evening.Guitar.Strike([first.noteObject.pitchNumber], .3);
        _evening.Stage.Run(.6);
        Assert.Equal(NoteView.NoteState.Normal, first.state);
    }

    /// <summary>
    /// Loads no scene. SetUp takes no argument, so it works from the choice that Find has left in
    /// shared state.
    /// </summary>
    [Theory]
    [InlineData("song.2117 drill", true)]
    [InlineData("song.2268 drill", false)]
    public void A_drill_named_on_the_command_line_waits_if_it_does_on_the_course(string name, bool waits)
    {
        GameInfo.instrument = new PlayerInstrument(Instrument.Piano);
        Assert.NotNull(DirectPlay.Find(name, out _));
        // A riff keeps moving and an exercise waits, hence the negation.
        Assert.Equal(waits, !ChosenRun.SetUp().IsRiff);
    }

    /// <summary>This exercise allows no other mistake.</summary>
    [Theory]
    [InlineData(.3)]
    [InlineData(1)]
    [InlineData(3)]
    public void Hitting_every_note_passes_however_long_it_takes(double hesitates)
    {
        // Strike counts this from the moment a note is due. At 3 seconds a note, the limit of 80
        // leaves room for at most 26 waits.
        _evening.Hesitates = hesitates;
        _evening.Choose("song.562.annotation.0", PlayMode.Drill, "song.562.annotation.0.drill.0", isExercise: true);
        Assert.True(_evening.PlayUntil(() => _evening.Notes.State.IsPassed, 80));
    }

    /// <summary>The player reads each note, because it returns while the highway waits.</summary>
    [Theory]
    [InlineData(GameMode.Normal, 30)]
    [InlineData(GameMode.Memory, 45)]
    public void Reading_the_notes_fills_the_charge_more_slowly_by_heart(GameMode mode, double seconds)
    {
        GameInfo.Choose(new Choice { Mode = mode });
        _evening.Hesitates = 1.5;
        _evening.Choose("song.562.annotation.0", PlayMode.Drill, "song.562.annotation.0.drill.0", isExercise: true);
        _evening.Press(Key.Enter);
        // The clock is read after Enter, so loading and whatever came before the key don't count
        // towards the 30 or 45 seconds.
        var start = FrameTime.Now;
        Assert.True(_evening.PlayUntil(() => _evening.Notes.State.IsPassed, 80));
        // The 3.0 has to be a double: it is a tolerance of 3 seconds, while the integer 3 would
        // mean three decimal places.
        Assert.Equal(seconds, FrameTime.Now - start, 3.0);
    }

    /// <summary>The line waits for the first note, then moves at the player's tempo.</summary>
    [Theory]
    [InlineData(Instrument.Guitar)]
    [InlineData(Instrument.Piano)]
    public void With_an_even_tempo_every_note_of_an_exercise_is_in_time(Instrument instrument)
    {
        GameInfo.instrument = new PlayerInstrument(instrument);
        _evening.Choose("song.2306.annotation.0", PlayMode.Drill, "song.2306.annotation.0.drill.0", isExercise: true);
        Assert.True(_evening.Stage.RunUntil(_evening.Notes.HasActiveHits, 60));
        // The line must already stand at the first note, because the beat below starts with an
        // immediate strike.
        _evening.Stage.Run(3);
        var notes = _evening.Notes.State.Notes.All.ToArray()[..12];
        var timings = new NotePlayedTiming[notes.Length];
        // Time zero of the beat. A note is due as many seconds later as it lies behind the first
        // one in the piece.
        var start = FrameTime.Now;
        for (var next = 0; FrameTime.Now < start + 20 && timings.Contains(NotePlayedTiming.None); _evening.Stage.Step(1 / 30.0))
        {
            // The bound comes first, because next goes past the last of the twelve notes while
            // their timings are still awaited. At most one note is struck in a frame.
            if (next < notes.Length && (notes[next].startPosition - notes[0].startPosition) / _evening.Notes.gameSpeed <= FrameTime.Now - start)
                _evening.Guitar.Strike([notes[next++].noteObject.pitchNumber], .2);
            // Keeps the first judgement of a note, so a later change of its timing can't replace
            // it.
            for (var i = 0; i < notes.Length; i++)
                if (timings[i] == NotePlayedTiming.None) timings[i] = notes[i].timing;
        }
        // A note that is still unjudged after 20 seconds fails here too, since None isn't Great.
        Assert.All(timings, timing => Assert.Equal(NotePlayedTiming.Great, timing));
    }

    /// <summary>An even beat, in shares of the sheet's tempo.</summary>
    [Theory]
    [InlineData(GameMode.Speed, 1.1, false)]
    [InlineData(GameMode.Speed, 1.25, true)]
    [InlineData(GameMode.SuperSpeed, 1.1, false)]
    [InlineData(GameMode.SuperSpeed, 1.5, true)]
    public void An_exercise_at_speed_is_passed_only_at_speed(GameMode mode, double tempo, bool passes)
    {
        GameInfo.Choose(new Choice { Mode = mode });
        _evening.Choose("song.502.annotation.0", PlayMode.Drill, "song.502.annotation.0.drill.0", isExercise: true);
        Assert.True(_evening.Stage.RunUntil(_evening.Notes.HasActiveHits, 60));
        _evening.Stage.Run(3);
        var notes = _evening.Notes.State.Notes.All.ToArray();
        var start = FrameTime.Now;
        var isAdvised = false;
        // Ends with a pass, with the advice or after 60 seconds, whichever is first.
        for (var next = 0; FrameTime.Now < start + 60 && !_evening.Notes.State.IsPassed && !isAdvised; _evening.Stage.Step(1 / 60.0))
        {
            isAdvised = _evening.Stage.Stage.FindWords("Every wait lowers the wave. Keep up with the tempo to move on.") is not null;
            // Dividing by the tempo brings the strikes closer together: at 1.1, a note 5.5 seconds
            // after the first is struck after 5.
            if ((notes[next].startPosition - notes[0].startPosition) / _evening.Notes.gameSpeed / tempo <= FrameTime.Now - start)
                _evening.Guitar.Strike([notes[next++].noteObject.pitchNumber], .2);
        }
        // Exactly one of the two must have happened, so a run that merely times out fails in both
        // cases.
        Assert.Equal((passes, !passes), (_evening.Notes.State.IsPassed, isAdvised));
    }

    /// <summary>The end comes after a quarter of an hour, so the player skips most of it.</summary>
    [Theory]
    [InlineData(Key.Enter, 100, "song.502.annotation.0.drill.1")]
    [InlineData(Key.Escape, 0, "song.502.annotation.0.drill.0")]
    public void A_player_who_is_too_slow_until_the_end_can_continue_or_start_over(Key answer, int saved, string next)
    {
        // With an on-screen instrument, Strike presses with Fingers instead of sending sound to
        // the microphone.
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: true);
        GameInfo.Choose(new Choice { Mode = GameMode.SuperSpeed });
        _evening.Choose("song.502.annotation.0", PlayMode.Drill, "song.502.annotation.0.drill.0", isExercise: true);
        Assert.True(_evening.Stage.RunUntil(_evening.Notes.HasActiveHits, 60));
        // The small delay at each note keeps the player below the tempo of this mode, so the next
        // 10 seconds must not bring a pass.
        _evening.Hesitates = .15;
        Assert.False(_evening.PlayUntil(() => _evening.Notes.State.IsPassed, 10));
        // Puts the twentieth note from the end under the line. The offset belongs to the left of
        // the view, so the distance of the line from there is subtracted.
        _evening.Notes.MovedToOffset(_evening.Notes.State.Notes.All[^20].startPosition - _evening.Notes.PlayLineXOffset());
        Assert.True(_evening.PlayUntil(() => _evening.Stage.Stage.FindWords("Continue") is not null, 30));

        _evening.Stage.Run(1);
        _evening.Press(answer);
        // The answer has taken effect only once notes can be hit again, in the next drill or in
        // the same one.
        Assert.True(_evening.Stage.RunUntil(_evening.Notes.HasActiveHits, 60));
        // Enter stores 100 and goes on to drill.1, while Escape leaves the score at 0 and stays at
        // drill.0.
        Assert.Equal((saved, next), (VadPlayerPrefs.GetAnnotationScoreNew("song.502.annotation.0.drill.0", false).ssdp, GameInfo.selectedDrillId));
    }

    /// <summary>On the piano, the notes stop before they are heard.</summary>
    [Fact]
    public void A_quick_exercise_can_be_passed_on_the_piano_too()
    {
        GameInfo.instrument = new PlayerInstrument(Instrument.Piano);
        _evening.Choose("song.2306.annotation.0", PlayMode.Drill, "song.2306.annotation.0.drill.0", isExercise: true);
        // There is no wait for HasActiveHits before, so the 30 seconds include all that happens
        // before the player may start.
        Assert.True(_evening.PlayUntil(() => _evening.Notes.State.IsPassed, 30));
    }

    /// <summary>
    /// Help has to come between 4 and 6 seconds after the notes can be hit, and the highway darkens
    /// with it.
    /// </summary>
    [Fact]
    public void Beginners_get_help_when_they_are_stuck()
    {
        _evening.Choose("song.84.annotation.0", PlayMode.Drill, "song.84.annotation.0.drill.0", isExercise: true, new Learn { isInstantPauseMode = true });
        Assert.True(_evening.Stage.RunUntil(_evening.Notes.HasActiveHits, 60));
        _evening.Stage.Run(4);
        Assert.Equal((false, 0), (_evening.Notes.Help.IsShowing, _evening.Notes.State.Darkness));
        _evening.Stage.Run(2);
        Assert.Equal((true, 1), (_evening.Notes.Help.IsShowing, _evening.Notes.State.Darkness));
        // The condition is never met, so this simply plays for a second. Hitting the awaited note
        // must remove both the help and the darkness.
        _evening.PlayUntil(() => false, 1);
        Assert.Equal((false, 0), (_evening.Notes.Help.IsShowing, _evening.Notes.State.Darkness));
    }
}
