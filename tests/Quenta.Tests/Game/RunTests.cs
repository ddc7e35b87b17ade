/*
 * Drives a Run through its phases and checks its offers, tempo, advice, score and end. Begin makes
 * a run for a small piece and collects what it reports in _ends and _advice. Play then judges the
 * notes of one pass directly, without any sound and without time going by. Where time matters, the
 * tests step the stage, which moves the notes, and where the run has to react to that, they call
 * run.Step right after it.
 */
using System.Collections;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Tests.Highway;

namespace Quenta.Tests.Game;

/// <summary>The rules of a run, on a highway without a screen.</summary>
public sealed class RunTests : IDisposable
{
    private readonly Sounding _sounding = new();
    private readonly NotesController _notes;
    private readonly List<RunEnd> _ends = [];
    private readonly List<RunAdvice> _advice = [];

    /// <summary>
    /// The controller joins the stage before any run exists, as Begin hands it to each run.
    /// </summary>
    public RunTests() => _notes = _sounding.Stage.Stage.Scenes.Add(new NotesController());

    public void Dispose() => _sounding.Dispose();

    /// <summary>What Go does while the piece is played to the player, during the run, and after it is passed; and how the run ends then.</summary>
    [Theory]
    [InlineData(PlayMode.Play, false, RunOffer.None, RunOffer.None, null)]
    [InlineData(PlayMode.Practice, true, RunOffer.Go, RunOffer.ListenAgain, RunOffer.Next)]
    [InlineData(PlayMode.Drill, true, RunOffer.Go, RunOffer.ListenAgain, RunOffer.Next)]
    [InlineData(PlayMode.Drill, false, RunOffer.Go, RunOffer.None, null)]
    public void Go_leads_through_all_parts_of_every_mode(PlayMode mode, bool isRiff, RunOffer first, RunOffer playing, RunOffer? passed)
    {
        // Practice and drills begin with the piece being played to the player, so Go is on offer.
        // A plain song offers nothing, and Go must then leave it playing.
        var run = Begin(new RunSetup { Mode = mode, IsRiff = isRiff });
        Assert.Equal(first, run.Offer);
        run.Go();
        Assert.Equal((RunPhase.Playing, playing), (run.Phase, run.Offer));
        if (passed is null) return;

        // Pass numbers select the notes by their seq. Four passes are the limit, so that a run
        // which never passes ends in a failed assertion and not in an endless loop.
        for (var pass = 0; pass < 4 && run.Phase == RunPhase.Playing; pass++) Play(run, pass, static _ => true);
        Assert.Equal((RunPhase.Passed, passed), (run.Phase, run.Offer));
        // Jumping back in a passed piece must not take away what was reached: the charge stays
        // full, and Go still finishes the run, once.
        run.JumpTo(0);
        Assert.True(run.Charge.IsFull);
        run.Go();
        Assert.Equal([RunEnd.Finished], _ends);
    }

    [Theory]
    [InlineData(0, .5f)]
    [InlineData(.25f, .75f)]
    [InlineData(.5f, 1)]
    public void A_selection_gets_faster_wherever_it_is(float from, float to)
    {
        var run = Begin(new RunSetup { Mode = PlayMode.Practice, IsRiff = true });
        run.Go();
        run.ChooseTempo(60);
        // The selection is set by its two ends, one call for each. All three cases select half of
        // the piece: its beginning, its middle and its end.
        run.Practice(from, isEnd: false);
        run.Practice(to, isEnd: true);
        // Twenty perfect passes are enough to get from 60 to 100 percent. Unlike the whole piece,
        // a selection isn't passed then, but goes on.
        for (var i = 0; i < 20; i++) Play(run, 0, static _ => true);
        Assert.Equal((100, RunPhase.Playing), (run.Tempo.Percentage, run.Phase));
    }

    /// <summary>
    /// Go leaves time to find the first note, on the on-screen guitar as well as on a real one. A player who joins in continues
    /// from there.
    /// </summary>
    [Theory]
    [InlineData(false, false, -5)]
    [InlineData(true, false, -5)]
    [InlineData(true, true, 1)]
    public void Go_starts_before_the_first_note(bool isOnScreen, bool joinsIn, double second)
    {
        var run = Begin(new RunSetup { Mode = PlayMode.Practice, IsRiff = true, Instrument = new PlayerInstrument(IsOnScreen: isOnScreen) });
        // The piece has been sounding for three seconds when the player acts. Go returns to five
        // seconds before the start, while joining in continues at a time after it.
        _sounding.Stage.Run(3);
        if (joinsIn) _notes.HandleVirtualGuitar(0);
        else run.Go();
        _sounding.Stage.Step();
        // Rounded, because the step above has already moved the time by a frame.
        Assert.Equal((RunPhase.Playing, second), (run.Phase, Math.Round(_notes.GetPrehearSongTime())));
    }

    /// <summary>
    /// A player who practices and hits too few notes gets a message, even without any hits; but not a player who has gone away, or who
    /// has just changed the tempo.
    /// </summary>
    [Theory]
    [InlineData(true, 1, null, true)]
    [InlineData(true, 0, null, true)]
    [InlineData(false, 0, null, false)]
    [InlineData(true, 99, 3, false)]
    public void Practice_helps_a_player_who_tries(bool tries, int hits, int? slowsDownAt, bool isAdvised)
    {
        var run = Begin(new RunSetup { Mode = PlayMode.Practice, IsRiff = true, Instrument = new PlayerInstrument(IsOnScreen: true) });
        run.Go();
        // This touch shows that somebody is there. Without it, a pass with no hits counts as a
        // player who has left, and brings no advice.
        if (tries) _notes.HandleVirtualGuitar(0);
        Play(run, 0, note =>
        {
            // Without a number for slowsDownAt, the comparison is false for all notes and the
            // tempo stays. With 3, it changes in the middle of the pass, which then gives no
            // advice despite the misses that may follow.
            if (note.noteNumber == slowsDownAt) run.ChooseTempo(60);
            return note.noteNumber <= hits;
        });
        Assert.Equal(isAdvised, _advice.Contains(RunAdvice.HitMore));
    }

    [Fact]
    public void A_mastered_piece_keeps_its_score_if_the_program_ends_before_the_results()
    {
        var run = Begin(new RunSetup { Mode = PlayMode.Practice, IsRiff = true });
        run.Go();
        for (var pass = 0; pass < 4 && run.Phase == RunPhase.Playing; pass++) Play(run, pass, static _ => true);
        // One step of the recorder has to be enough. The results never open here, so the score can
        // only come from what it wrote down, which KeepInterruptedRun turns into a record.
        new RunRecorder(run).Step();
        VadPlayerPrefs.KeepInterruptedRun();
        Assert.True(VadPlayerPrefs.GetAnnotationScoreNew("song.1.annotation.0", false) is { practice: 100, score: 20000, mst: 100 });
    }

    [Fact]
    public void Practice_with_visible_notes_does_not_count_as_memory_if_the_player_hides_them_for_the_next_pass()
    {
        var run = Begin(new RunSetup { Mode = PlayMode.Practice, IsRiff = true });
        run.Go();
        // Hits the first notes alone, for a share above zero that is recorded as practice.
        Play(run, 0, static note => note.noteNumber <= 2);
        // The setup changes after the notes were judged. The record must go by how they were
        // played, so memp stays at 0 although IsByHeart is now set.
        run.Setup = run.Setup with { IsByHeart = true };
        run.ChooseTempo(60);
        RunResult.Keep(run, isPassed: false);
        Assert.True(VadPlayerPrefs.GetAnnotationScoreNew("song.1.annotation.0", false) is { practice: > 0, memp: 0 });
    }

    /// <summary>Otherwise, a player who misses it would get a perfect score.</summary>
    [Fact]
    public void A_short_last_note_is_judged_before_the_run_ends()
    {
        // The note starts after 15 sixteenths and lasts one, so it ends after exactly four
        // quarters, together with the music. No time is left behind it in which a miss could still
        // be noticed.
        var run = Begin(new RunSetup(), TestSheet.Of(TestSheet.Bar(TestSheet.At(15 * TestSheet.Quarter / 4, TestSheet.Note(0, 0, TestSheet.Quarter / 4)))));
        for (var frame = 0; frame < 1000 && _ends.Count == 0; frame++)
        {
            _sounding.Stage.Step();
            run.Step();
        }
        // Single also makes sure that the run has ended, and no more than once.
        Assert.Equal((RunEnd.Finished, 1), (Assert.Single(_ends), run.Score.Counts.miss));
    }

    [Theory]
    [InlineData(PlayMode.Drill, 69)]
    [InlineData(PlayMode.Practice, 70)]
    public void A_drill_gets_slower_after_a_miss_but_practice_does_not(PlayMode mode, int expected)
    {
        var run = Begin(new RunSetup { Mode = mode, IsRiff = true });
        run.Go();
        run.ChooseTempo(60);
        // Stops at the first rise, from 60 to 70, as further perfect passes would raise the tempo
        // again.
        for (var pass = 0; pass < 4 && run.Tempo.Percentage == 60; pass++) Play(run, pass, static _ => true);
        Assert.Equal(70, run.Tempo.Percentage);
        _sounding.Stage.Run(10);
        // The first note is missed and the others are hit. This costs a drill one percent, 70 to
        // 69, and practice nothing.
        Play(run, 0, static note => note.noteNumber > 1);
        Assert.Equal(expected, run.Tempo.Percentage);
    }

    [Fact]
    public void Watching_first_and_listening_again_do_not_count_as_time_needed_for_a_riff()
    {
        var run = Begin(new RunSetup { Mode = PlayMode.Drill, IsRiff = true, StartTempo = 50 });
        run.Go();
        Watch();
        Master(60);
        // While a riff is being played, Go means to listen again; the second Go returns to
        // playing. The minute between them must not count.
        run.Go();
        _sounding.Stage.Run(60);
        run.Go();
        _sounding.Stage.Step();
        Watch();
        Master(70);

        void Watch()
        {
            // A player who watches hits nothing, and a minute goes by.
            Play(run, 0, static _ => false);
            _sounding.Stage.Run(60);
        }

        void Master(int faster)
        {
            // The tempo before is read once, at the start, and the loop ends when it has changed.
            // Both calls expect ten percent more, from 50 and from 60, whatever time was spent
            // watching or listening.
            for (var (pass, before) = (0, run.Tempo.Percentage); pass < 4 && run.Tempo.Percentage == before; pass++) Play(run, pass, static _ => true);
            Assert.Equal(faster, run.Tempo.Percentage);
        }
    }

    [Fact]
    public void Go_in_a_selection_forgives_the_note_that_has_just_passed()
    {
        var run = Begin(new RunSetup { Mode = PlayMode.Practice, IsRiff = true });
        run.Practice(.5f, isEnd: true);
        while (_notes.State.Line.VisibleCenter < .1f) Step();
        run.Go();
        for (var i = 0; i < 30; i++) Step();
        // Go came when the line had already gone past the first note. That note must not turn into
        // a miss, but the second one, which comes after Go, must.
        Assert.Equal((RunPhase.Playing, NoteView.NoteState.Normal), (run.Phase, _notes.State.Notes.All[0].state));
        for (var i = 0; i < 30; i++) Step();
        Assert.Equal(NoteView.NoteState.Miss, _notes.State.Notes.All[1].state);

        void Step()
        {
            _sounding.Stage.Step();
            run.Step();
        }
    }

    [Fact]
    public void Go_also_counts_while_a_selection_starts_over()
    {
        var run = Begin(new RunSetup { Mode = PlayMode.Practice, IsRiff = true });
        // Behind gets the jump as an action and decides when it happens. Here it comes after .2
        // seconds, with another .2 to follow, which leaves time to call Go in between.
        run.Behind = Slowly;
        run.Practice(.5f, isEnd: true);
        // CanPause is false while the selection starts over, and so tells when this begins and
        // when it is done.
        RunUntil(() => !run.CanPause);
        run.Go();
        RunUntil(() => run.CanPause);
        Assert.Equal((RunPhase.Playing, RunOffer.ListenAgain, true), (run.Phase, run.Offer, _notes.GetPrehearSongTime() <= 0));

        void RunUntil(Func<bool> isDone)
        {
            for (var frame = 0; frame < 1000 && !isDone(); frame++)
            {
                _sounding.Stage.Step();
                run.Step();
            }
            // Running out of frames is a failure, not a reason to go on.
            Assert.True(isDone());
        }

        static IEnumerator Slowly(Action jump)
        {
            yield return Wait.Seconds(.2);
            jump();
            yield return Wait.Seconds(.2);
        }
    }

    private Run Begin(RunSetup setup, MusicSheet? sheet = null)
    {
        // Replaces any piece of the given setup. The callbacks are set before Begin, so that
        // nothing it reports gets lost.
        var run = new Run(_notes, setup with { Piece = new Annotation { Id = "song.1.annotation.0", Inline = sheet ?? TestSheet.Small() } }) { Ended = _ends.Add, Advised = _advice.Add };
        run.Begin();
        return run;
    }

    private void Play(Run run, int pass, Predicate<NoteObject> hits)
    {
        // Unplayable notes are left out, as neither a hit nor a miss applies to them. If the pass
        // has no notes, nothing happens.
        foreach (var note in _notes.noteObjects.Where(note => note.noteIndex.seq == pass && note.isPlayable))
            if (hits(note)) run.NotesControllerNoteGotPlayed(note, NotePlayedTiming.Great, isRealHit: true);
            else run.NotesControllerNoteGotMissed(note);
    }
}
