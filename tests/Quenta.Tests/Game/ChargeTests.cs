/*
 * Checks the charges that decide whether a run goes on and whether a riff or a practice is passed.
 * They are driven directly with Hit, Miss, Move and Wait, without a stage, and read through Shown,
 * Percentage, Best, IsFull and IsLost. Some share a score object with the test, which must count a
 * note there before it tells the charge, because the charge judges by that score.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;

namespace Quenta.Tests.Game;

public sealed class ChargeTests
{
    /// <summary>
    /// Of 50 notes, five may be missed, so each miss costs 20. The fifth would bring the charge to
    /// 0 but shows 1, because the run isn't lost before the sixth. Of 30 notes, three may be
    /// missed: 66, 33, 1, then 0.
    /// </summary>
    [Theory]
    [InlineData(50, new[] { 80, 60, 40, 20, 1, 0 })]
    [InlineData(30, new[] { 66, 33, 1, 0 })]
    public void Play_continues_while_nine_notes_in_ten_are_hit(int notes, int[] expected)
    {
        var score = new GameScoreObject();
        var charge = new PlayCharge(score, notes);
        Assert.Equal(100, charge.Shown);
        // The misses happen while Equal walks through the sequence, one for each expected value,
        // so IsLost can be asked only afterwards.
        Assert.Equal(expected, expected.Select(_ =>
        {
            score.IncrementCount(GameScoreType.Miss);
            charge.Miss(new NoteObject());
            return charge.Shown;
        }));
        Assert.True(charge.IsLost);
    }

    [Fact]
    public void Missing_the_last_note_does_not_fail_the_run()
    {
        var score = new GameScoreObject();
        var charge = new PlayCharge(score, 3);
        (score.miss, score.total) = (2, 3);
        // All three notes are already counted in the total, so the charge can run down to 0 but no
        // longer ends the run.
        charge.Miss(new NoteObject());
        Assert.Equal((1, false), (charge.Shown, charge.IsLost));
        charge.Miss(new NoteObject());
        Assert.Equal((0, false), (charge.Shown, charge.IsLost));
    }

    /// <summary>
    /// With 40 notes a miss costs 50 and a late note 12.5, and the fraction is cut off when shown:
    /// 50, 37, 25, 12, 0. Only a charge below 0 is lost.
    /// </summary>
    [Fact]
    public void Mastery_ends_when_the_score_is_out_of_reach()
    {
        var score = new GameScoreObject();
        var charge = new SurvivalCharge(score, 40);
        // The second charge of 0 isn't lost yet: after a hit, the score is still possible.
        foreach (var (type, expected, isLost) in new[]
        {
            (GameScoreType.Great, 100, false), (GameScoreType.Miss, 50, false), (GameScoreType.Late, 37, false), (GameScoreType.Late, 25, false),
            (GameScoreType.Late, 12, false), (GameScoreType.Late, 0, false), (GameScoreType.Great, 0, false), (GameScoreType.Late, -12, true),
        })
        {
            score.IncrementCount(type);
            // Late and great notes both arrive as hits; the charge can tell them apart only by the
            // score.
            if (type == GameScoreType.Miss) charge.Miss(new NoteObject());
            else charge.Hit(new NoteObject());
            Assert.Equal((expected, isLost), (charge.Shown, charge.IsLost));
        }
    }

    /// <summary>
    /// At the costs of the test above, two misses use up the whole 100, so the late note after them
    /// isn't to blame. One miss leaves 50, which five late notes overdraw.
    /// </summary>
    [Theory]
    [InlineData(0, 9, true)]
    [InlineData(1, 5, true)]
    [InlineData(2, 1, false)]
    [InlineData(3, 0, false)]
    public void Late_notes_are_to_blame_unless_misses_alone_had_ended_the_run(int misses, int late, bool expected) =>
        Assert.Equal(expected, new SurvivalCharge(new GameScoreObject { miss = misses, late = late, total = misses + late }, 40).LacksTiming);

    /// <summary>
    /// Eight hits of 12.5125 come to just over 100, and a drill gains half as much per hit. The
    /// last number is what a miss leaves of a charge of 50. In a stroke of two notes each miss
    /// takes half as much: 22.233 instead of 44.467.
    /// </summary>
    [Theory]
    [InlineData(PlayMode.Play, 100, 8, 1, 12.5125, 5.533)]
    [InlineData(PlayMode.Drill, 100, 8, 1, 6.25625, 5.533)]
    [InlineData(PlayMode.Play, 125, 16, 1, 6.25625, 22.211)]
    [InlineData(PlayMode.Play, 100, 8, 2, 12.5125, 27.767)]
    public void A_riff_gains_with_hits_and_loses_a_share_of_its_charge(PlayMode mode, int tempo, int notes, int notesInStroke, float gain, float afterMiss)
    {
        var run = new RunState { Setup = new RunSetup { Mode = mode, TargetTempo = tempo } };
        var charge = new RiffCharge(run, new AdaptiveTempo(run.Setup), 4, notes) { NotesInStroke = notesInStroke };
        charge.Hit(new NoteObject());
        Assert.Equal(gain, charge.Percentage, .0001f);
        while (charge.Percentage < 50) charge.Hit(new NoteObject());
        // The hits stop at 50.05 rather than 50, so the expected rest is scaled to the charge that
        // was reached.
        var before = charge.Percentage;
        charge.Miss(new NoteObject());
        Assert.Equal(afterMiss / 50 * before, charge.Percentage, .01f);
    }

    /// <summary>
    /// The limit isn't simply 90 percent: 18 of 20 pass, but 19 of 21, which is slightly more,
    /// don't.
    /// </summary>
    [Theory]
    [InlineData(20, 17, false)]
    [InlineData(20, 18, true)]
    [InlineData(21, 19, false)]
    [InlineData(21, 20, true)]
    [InlineData(10, 9, true)]
    public void Practice_is_passed_with_nearly_all_notes_of_a_pass(int notes, int hits, bool isPassed)
    {
        var charge = Practice(notes);
        // Notes of the previous pass don't count, and the last note is missed.
        charge.Hit(new NoteObject());
        for (var i = 0; i < notes; i++)
        {
            var note = new NoteObject { noteIndex = NextPass, lastNoteInSequence = i == notes - 1 };
            if (i < hits) charge.Hit(note);
            else charge.Miss(note);
        }
        Assert.Equal(isPassed, charge.IsFull);
        Assert.Equal(100 * hits / notes, charge.Best);
    }

    /// <summary>
    /// In the order of the detector: the lowest note of the first chord comes last, and the highest note of the last chord comes
    /// first.
    /// </summary>
    [Fact]
    public void Practice_counts_the_notes_of_a_chord_in_any_order()
    {
        var charge = Practice(6);
        for (var pass = 0; pass < 2; pass++)
        {
            // Without this the charge would still be full from the first pass, and the second
            // would prove nothing.
            if (pass > 0) charge.Empty();
            foreach (var (x, isLast) in new[] { (0, false), (0, false), (0, false), (5, true), (5, false), (5, false) })
                charge.Hit(new NoteObject { position = new(10 * pass + x, 0), noteIndex = new NoteIndex("", 0, 0, 0, pass), lastNoteInSequence = isLast });
            Assert.True(charge.IsFull);
        }
    }

    /// <summary>A missed note costs a tenth of the score, except the last one, or one of the pass before.</summary>
    [Theory]
    [InlineData(9, true)]
    [InlineData(4, false)]
    public void Practice_at_speed_also_requires_a_score(int missed, bool isPassed)
    {
        var run = new RunState { Setup = new RunSetup { TargetTempo = 125, StartTempo = 125 } };
        var score = new PassScore(run);
        var charge = new PracticeCharge(run.Setup, score, new AdaptiveTempo(run.Setup), new PracticeRange(), 10);
        score.Count(new NoteObject(), GameScoreType.Miss);
        for (var i = 0; i < 10; i++)
        {
            var note = new NoteObject { noteIndex = NextPass, lastNoteInSequence = i == 9 };
            // The score comes first, because the last note completes the pass and the charge then
            // needs the score of all ten.
            score.Count(note, i == missed ? GameScoreType.Miss : GameScoreType.Great);
            if (i == missed) charge.Miss(note);
            else charge.Hit(note);
        }
        Assert.Equal(isPassed, charge.IsFull);
    }

    [Fact]
    public void Practicing_a_selection_counts_only_for_the_selection()
    {
        var range = new PracticeRange();
        range.Fill(NotesParser.InfoFromSong(Highway.TestSheet.Small(), new SheetOptions()), 1);
        range.Choose(.5f, 1);
        var charge = Practice(4, range);
        for (var i = 0; i < 2; i++) charge.Hit(new NoteObject());
        Assert.Equal(50, charge.Best);
        // Ten hits fill the charge, but Best stays at 50 instead of rising to 100, since only the
        // half from .5 to 1 is chosen.
        for (var i = 0; i < 8; i++) charge.Hit(new NoteObject());
        Assert.True(charge.IsFull);
        Assert.Equal(50, charge.Best);
    }

    /// <summary>Moves for four seconds before each of two notes, and is late for both.</summary>
    [Theory]
    [InlineData(1, 2, false, 40, 80)]
    [InlineData(1.25, 2, false, 28, 55)]
    [InlineData(1.25, 1, false, 34, 68)]
    [InlineData(1.25, 2, true, 20, 40)]
    [InlineData(60, 2, false, 20, 40)]
    public void A_late_player_has_a_second_per_note_and_keeps_half_the_charge(double seconds, int difficulty, bool isByHeart, int first, int second)
    {
        var charge = new WaitingCharge(new RunState { Setup = new RunSetup { Song = new Annotation { Difficulty = difficulty }, IsByHeart = isByHeart } });
        foreach (var expected in (int[])[first, second])
        {
            charge.Move(4, isAtEnd: false);
            // Quarters add up exactly in floating point, so one second is four waits and 1.25
            // seconds are five.
            for (var late = 0.0; late < seconds; late += .25) charge.Wait(.25f);
            Assert.Equal(expected, charge.Shown);
        }
    }

    /// <summary>A quarter of a second late for a note that is two seconds away.</summary>
    [Theory]
    [InlineData(100, 20)]
    [InlineData(125, 8)]
    public void At_speed_every_wait_costs(int tempo, int expected)
    {
        var charge = new WaitingCharge(new RunState { Setup = new RunSetup { Song = new Annotation { Difficulty = 2 }, TargetTempo = tempo } });
        charge.Move(2, isAtEnd: false);
        charge.Wait(.25f);
        Assert.Equal(expected, charge.Shown);
        charge.Wait(10);
        Assert.Equal(tempo > 100 ? 0 : 10, charge.Shown);
    }

    [Fact]
    public void Practicing_slowly_counts_by_the_tempo()
    {
        var setup = new RunSetup();
        var tempo = new AdaptiveTempo(setup);
        tempo.Choose(60);
        var charge = new PracticeCharge(setup, new PassScore(new RunState()), tempo, new PracticeRange(), 10);
        for (var i = 0; i < 10; i++) charge.Hit(new NoteObject { lastNoteInSequence = i == 9 });
        // Every note is hit, so the practice is passed, but at tempo 60 it counts as 60 and not as
        // 100.
        Assert.Equal((true, 60), (charge.IsFull, charge.Best));
    }

    /// <summary>
    /// Marks a note of the second pass; a note without an index counts for the pass before.
    /// </summary>
    private static NoteIndex NextPass => new("", 0, 0, 0, seq: 1);

    private static PracticeCharge Practice(int notes, PracticeRange? range = null) =>
        new(new RunSetup(), new PassScore(new RunState()), new AdaptiveTempo(new RunSetup()), range ?? new PracticeRange(), notes);
}
