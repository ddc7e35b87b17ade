/*
 * Checks when the walks through a sheet accept a note or chord, report a wrong one, or call the
 * player late. One group of tests feeds made-up detections through Play, Listen and Hear, which
 * share the clock _now. The other records guitar sounds with GuitarSound and sends them through
 * the real detection with Hearing.Play, whose callback passes each result to the walk. Lateness
 * runs on a separate clock that moves only when a test calls Step, so playing alone never makes a
 * walk late. Walks that choose notes by chance get a seeded Random, so each run is the same.
 */
using Quenta.Audio;
using Quenta.Lessons;
using Quenta.Listen;

namespace Quenta.Tests.Lessons;

public class StepWalkTests
{
    /// <summary>
    /// Seconds between two detections.
    /// </summary>
    private const double Window = .032;

    /// <summary>
    /// Time of the last made-up detection. It only moves forward, and each test starts at 0, since
    /// xUnit creates a new instance for it.
    /// </summary>
    private double _now;

    /// <summary>
    /// In the last row the note still rings .128 seconds after the strike, four windows, which is
    /// short of the .15 required. With a ring time of 0, the strike alone is enough.
    /// </summary>
    [Theory]
    [InlineData("struck and held", 0, .3, true)]
    [InlineData("struck for a moment", 0, 0, true)]
    [InlineData("held as long as it takes", .15, .3, true)]
    [InlineData("muted too early", .15, .1, false)]
    public void A_note_counts_if_it_rings_long_enough(string _, double ringTime, double seconds, bool expected)
    {
        var walk = new StepWalk(Notes(64), ringTime);

        Play(walk, seconds, 64);
        Listen(walk, 1);

        Assert.Equal(expected, walk.IsDone);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_short_click_is_enough_on_the_screen(bool isOnScreen)
    {
        var walk = new NotesMemoryWalk(Notes(64, 65) with { IsOnScreen = isOnScreen }, new Random(1));

        // The note rings for three windows after its strike, about a tenth of a second. Off the
        // screen this walk wants more.
        Play(walk, .08, 64);

        Assert.Equal(isOnScreen ? 1 : 0, walk.Count);
    }

    /// <summary>There, a chord is several presses, and a quick player needs no half second between two of them.</summary>
    [Fact]
    public void A_chord_on_the_screen_may_be_pressed_quickly()
    {
        var walk = new ChordWalk(Notes(40, 47) with { IsOnScreen = true });

        Play(walk, .08, 40);
        Play(walk, .08, 47);

        Assert.True(walk.IsDone);
    }

    [Fact]
    public void Only_the_expected_note_counts()
    {
        var walk = new StepWalk(Notes(64, 65));

        // 65 is on the sheet, but as the second step, so it is as wrong now as 59.
        Play(walk, .2, 65);
        Play(walk, .2, 59);
        Assert.Equal(0, walk.Count);
        Play(walk, .2, 64);
        // The note is still ringing, and doesn't count as the next one.
        Assert.Equal((1, 1), (walk.Count, walk.Index));
        Play(walk, .2, 65);
        Assert.True(walk.IsDone);
    }

    /// <summary>
    /// From the first string to the last it takes about .6 seconds in the first row and over 1.6 in
    /// the second. The earlier strings are silent by then, so the walk has to remember them, but
    /// not for that long.
    /// </summary>
    [Theory]
    [InlineData(.25, true)]
    [InlineData(.8, false)]
    public void A_chord_may_be_played_string_by_string(double between, bool expected)
    {
        var walk = new StepWalk(new StepSheet([new PlayStep([InteractiveNote.At(2, 0), InteractiveNote.At(1, 0), InteractiveNote.At(0, 0)])]));

        foreach (var pitch in new[] { 55, 59, 64 })
        {
            Play(walk, 0, pitch);
            Listen(walk, between);
        }

        Assert.Equal(expected, walk.IsDone);
    }

    [Fact]
    public void A_scale_returns_to_its_first_note_at_the_end()
    {
        // The final drill adds the first note once more, so five notes leave the walk unfinished
        // and the sixth completes it.
        var walk = new ScaleWalk(Notes(60, 62, 64, 65, 67), isFinalDrill: true);

        foreach (var pitch in new[] { 60, 62, 64, 65, 67 }) Play(walk, .1, pitch);
        Assert.False(walk.IsDone);
        Play(walk, .1, 60);
        Assert.True(walk.IsDone);
    }

    [Fact]
    public void Names_are_learned_in_order_before_they_are_asked()
    {
        // The sheet repeats 60, so there are three different notes to learn. They are asked in
        // order, and the charge stays 0 until that is done.
        var walk = new NotesMemoryWalk(Notes(60, 62, 60, 64), new Random(1));

        for (var i = 0; i < 3; i++)
        {
            Assert.Equal(i, walk.Index);
            Play(walk, .3, walk.Current.FirstPitch);
        }
        Assert.Equal(0, walk.Charge);

        // Next has to be read before playing, because the right note makes it the current one.
        var next = walk.Next;
        Play(walk, .3, walk.Current.FirstPitch);
        Assert.Equal(next, walk.Index);
        Assert.Equal(.067f, walk.Charge);

        // A late player sees the note, but still has to play it.
        Assert.False(walk.Step(1.5));
        Assert.True(walk.Step(.6));
        Assert.True(walk.IsLate);
        Assert.Equal(.044f, walk.Charge, .001f);
        Play(walk, .3, walk.Current.FirstPitch);
        Assert.Equal(.044f, walk.Charge, .001f);
    }

    [Theory]
    [InlineData(1, 5)]
    [InlineData(2, 2)]
    [InlineData(6, 3)]
    public void Ear_training_never_asks_for_more_notes_than_there_are(int pitches, int asked)
    {
        var walk = new EarWalk(Notes([.. Enumerable.Range(60, pitches)]), asked, new Random(2));

        // The bound of 100 ends the loop if the walk never finishes. A question holds no note
        // twice, so with a single pitch it has one note even when five are wanted. The lesson
        // takes 15 notes in each case.
        for (var found = 0; !walk.IsDone && found < 100; found++)
        {
            Assert.Equal(walk.Asked.Count(), walk.Asked.Distinct().Count());
            Assert.InRange(walk.Asked.Count(), 1, asked);
            Play(walk, .3, walk.Current.FirstPitch);
        }

        Assert.True(walk.IsDone);
        Assert.Equal(15, walk.Count);
    }

    [Fact]
    public void With_two_notes_the_next_one_can_only_be_told_by_ear()
    {
        var walk = new EarWalk(Notes(60, 62), notes: 1, new Random(1));
        // Strict alternation would give 0 repeats in 14 rounds and a stuck choice 14. The range of
        // 3 to 11 excludes both.
        var repeats = 0;
        for (var round = 0; round < 14; round++)
        {
            Play(walk, .3, walk.Current.FirstPitch);
            if (walk.Current == walk.Previous) repeats++;
        }

        Assert.InRange(repeats, 3, 11);
    }

    [Fact]
    public void A_late_answer_does_not_shorten_the_time_for_the_next_note()
    {
        var walk = new EarWalk(Notes(60, 62, 64, 65), notes: 2, new Random(1));
        walk.GiveTime(4.5);
        // Five seconds exceed the 4.5 given, so the first note is late and earns no charge.
        Assert.True(walk.Step(5));
        Play(walk, .3, walk.Current.FirstPitch);

        // The second note of the question.
        Assert.False(walk.IsLate || walk.Step(1.5));
        Play(walk, .3, walk.Current.FirstPitch);
        Assert.Equal(.067f, walk.Charge);

        // The next question hasn't been heard yet.
        Assert.True(walk.IsNewRound);
        // The clock of a new round stands still until GiveTime is called, so even a minute passes
        // without effect.
        Assert.False(walk.Step(60));
    }

    [Theory]
    [InlineData(1.95, false)]
    [InlineData(2.2, true)]
    public void A_note_struck_in_time_is_not_late(double struck, bool expected)
    {
        var walk = new EarWalk(Notes(57, 59, 60, 62), notes: 1, new Random(1));
        walk.GiveTime(2);
        var wasLate = false;

        Hearing.Play(GuitarSound.Record([(struck, [walk.Current.FirstPitch])]), (now, heard) =>
        {
            // Skipping the first windows makes the walk's two seconds run out a little after 2
            // seconds of the recording, between the two strikes at 1.95 and 2.2.
            if (now < Window * 5) return;
            // Time moves before the walk hears the window, and only until the note has counted, so
            // that the next question can't appear as late.
            if (walk.Count == 0) wasLate |= walk.Step(Window);
            walk.Hear(heard, now);
        });

        Assert.Equal((1, expected), (walk.Count, wasLate));
    }

    [Fact]
    public void Two_notes_do_not_only_alternate()
    {
        var walk = new NotesMemoryWalk(Notes(40, 47), new Random(1));
        var repeats = 0;
        for (var note = 0; note < 14; note++)
        {
            // The pause lets the last note end, so that a repeated one is heard as a new strike.
            Listen(walk, .4);
            Play(walk, .3, walk.Current.FirstPitch);
            if (walk.Current == walk.Previous) repeats++;
        }

        Assert.InRange(repeats, 3, 11);
    }

    /// <summary>
    /// One step per pitch, placed on string 0, whose open pitch is 64. Lower pitches get negative
    /// frets, which does no harm here because the walks are fed pitches.
    /// </summary>
    private static StepSheet Notes(params int[] pitches) => new([.. pitches.Select(pitch => new PlayStep([new InteractiveNote(0, pitch - 64, pitch)]))]);

    /// <summary>Plays a note and lets it ring.</summary>
    private void Play(StepWalk walk, double seconds, int pitch)
    {
        // The strike takes a window of its own before the time starts, so a duration of 0 still
        // sounds for one window.
        Hear(walk, pitch, isStruck: true);
        for (var end = _now + seconds; _now < end;) Hear(walk, pitch, isStruck: false);
    }

    private void Listen(StepWalk walk, double seconds)
    {
        for (var end = _now + seconds; _now < end;) Hear(walk, 0, isStruck: false);
    }

    /// <summary>
    /// Pitch 0 means silence. The clock advances before the walk hears the detection, so no two
    /// detections have the same time.
    /// </summary>
    private void Hear(StepWalk walk, int pitch, bool isStruck)
    {
        var heard = DetectionOutput.Silence();
        if (pitch > 0)
        {
            heard.noteStrikes[pitch - DetectionOutput.LowestPitch] = isStruck;
            heard.noteRingings[pitch - DetectionOutput.LowestPitch] = true;
        }
        walk.Hear(heard, _now += Window);
    }

    [Theory]
    [InlineData(40)]
    [InlineData(45)]
    [InlineData(52)]
    [InlineData(59)]
    [InlineData(64)]
    [InlineData(69)]
    public void A_guitar_note_is_recognized_at_once_and_never_as_a_neighbor(int pitch)
    {
        const double struck = .5;
        // One walk for the right note and eight for wrong ones, all hearing the same sound. The
        // distances 12 and 19 are the octave and the twelfth, where a string has its first
        // overtones.
        var walks = new[] { 0, -2, -1, 1, 2, -5, 5, 12, 19 }.Select(away => new StepWalk(Notes(pitch + away))).ToArray();
        var answers = new double?[walks.Length];

        Hearing.Play(GuitarSound.Record([(struck, [pitch])]), (now, heard) =>
        {
            for (var i = 0; i < walks.Length; i++)
                if (walks[i].Hear(heard, now)) answers[i] = now - struck;
        });

        // A missing answer becomes 1 and thereby fails the range.
        Assert.InRange(answers[0] ?? 1, 0, .15);
        Assert.All(answers.Skip(1), answer => Assert.Null(answer));
    }

    /// <summary>The second time, the player must strike it again.</summary>
    [Theory]
    [InlineData(40)]
    [InlineData(45)]
    [InlineData(50)]
    [InlineData(55)]
    public void A_note_that_is_asked_twice_does_not_count_again_when_its_string_swells(int pitch)
    {
        const double first = .5;
        const double second = 3;
        // With one pitch on the sheet, each next note is the same as the last.
        var walk = new NotesMemoryWalk(Notes(pitch), new Random(1));
        var answers = new List<double>();
        var sound = GuitarSound.Record([(first, [pitch]), (second, [pitch])], ring: second - first);
        // Strings vibrate in two directions, with slightly different tones.
        GuitarSound.Pluck(sound.AsSpan((int)(first * AudioController.sampleRate), (int)((second - first) * AudioController.sampleRate)), pitch + .04, .17f, AudioController.sampleRate);

        Hearing.Play(sound, (now, heard) =>
        {
            if (walk.Hear(heard, now)) answers.Add(now);
        });

        Assert.Equal(2, answers.Count);
        // The second answer has to follow the second strike; an earlier one would come from the
        // swelling.
        Assert.InRange(answers[1], second, second + .4);
    }

    /// <summary>Loudspeakers beside the microphone can make the click as loud as the guitar, and wireless ones delay it.</summary>
    [Theory]
    [InlineData(55, 55, .03)]
    [InlineData(55, 55, .25)]
    [InlineData(64, 57, .03)]
    [InlineData(64, 57, .25)]
    public void The_click_after_a_right_note_is_neither_the_next_note_nor_a_wrong_one(int pitch, int next, double delay)
    {
        // If both pitches are equal, the sheet has one note and the walk asks for it again, so a
        // click taken for a strike would count.
        var walk = new NotesMemoryWalk(pitch == next ? Notes(pitch) : Notes(pitch, next), new Random(1));
        var sound = GuitarSound.Record([(.5, [pitch])], ring: 3);
        var wrong = 0;

        Hearing.Play(sound, (now, heard) =>
        {
            if (walk.Hear(heard, now))
                for (var i = 0; i < .03 * AudioController.sampleRate; i++) sound[(int)((now + delay) * AudioController.sampleRate) + i] += .3f * MathF.Sin(MathF.Tau * 2900 * i / AudioController.sampleRate);
            if (walk.HasHeardOther) wrong++;
        });

        Assert.Equal((1, 0), (walk.Count, wrong));
    }

    /// <summary>A continuous tune also contains the right note.</summary>
    [Theory]
    [InlineData(new[] { 55, 57, 59, 60, 64, 55, 57, 59 }, false)]
    [InlineData(new[] { 55, 57, 59, 60, 64 }, true)]
    [InlineData(new[] { 55, 64, 57 }, true)]
    public void A_quickly_played_note_must_be_held(int[] pitches, bool expected)
    {
        var walk = new StepWalk(Notes(64));

        Hearing.Play(GuitarSound.Record([.. pitches.Select((pitch, i) => (.5 + .3 * i, new[] { pitch }))]), (now, heard) => walk.Hear(heard, now));

        Assert.Equal(expected, walk.IsDone);
    }

    [Fact]
    public void After_a_right_note_the_next_one_may_be_quick()
    {
        // Here 55 is the first step and counts at once. The 64 then passes as quickly as in a
        // tune, yet completes the walk, because a right note came before.
        var walk = new StepWalk(Notes(55, 64));
        int[] pitches = [55, 57, 59, 60, 62, 64, 55, 57, 59];

        Hearing.Play(GuitarSound.Record([.. pitches.Select((pitch, i) => (.5 + .3 * i, new[] { pitch }))]), (now, heard) => walk.Hear(heard, now));

        Assert.True(walk.IsDone);
    }

    /// <summary>
    /// A shape lists the frets from the lowest string to the highest, with x for a string that
    /// isn't played. An extra low string is tolerated, but a missing or wrong note refuses the
    /// chord.
    /// </summary>
    [Theory]
    [InlineData("as asked for", "x32010", true)]
    [InlineData("with the string beside it", "032010", true)]
    [InlineData("one string a fret off", "x42010", false)]
    [InlineData("without its first finger", "x32000", false)]
    [InlineData("without its second finger", "x30010", false)]
    [InlineData("without its third finger", "x02010", false)]
    [InlineData("a string left out", "x3x010", false)]
    [InlineData("another chord", "320003", false)]
    [InlineData("one string of it", "x3xxxx", false)]
    public void A_chord_needs_all_its_strings_and_a_wrong_one_is_reported(string _, string played, bool expected)
    {
        var walk = new ChordWalk(new StepSheet([new PlayStep(Beginner.NotesOf("x32010"))]));
        var refused = 0;

        Hearing.Play(GuitarSound.Record([(.5, [.. Beginner.NotesOf(played).Select(note => note.pitchNumber)])]), (now, heard) =>
        {
            walk.Hear(heard, now);
            // Counted per detection, so the expected 1 also means that one strum is reported once
            // and not for as long as it rings.
            if (walk.HasHeardOther) refused++;
        });

        Assert.Equal((expected, expected ? 0 : 1), (walk.IsDone, refused));
    }

    /// <summary>The same wrong note may come again while it still rings, and a knock has no pitch.</summary>
    [Fact]
    public void A_wrong_note_is_told_from_a_noise()
    {
        const int rate = AudioController.sampleRate;
        var walk = new StepWalk(Notes(65));
        var samples = GuitarSound.Record([(.5, [64]), (2, [64]), (3.5, [62])]);
        var random = new Random(1);
        // Extends the recording with silence to eight seconds, so that the knock at six has room
        // and comes after the notes.
        Array.Resize(ref samples, 8 * rate);
        // A knock of a twentieth of a second: random samples that fade linearly to nothing.
        for (var i = 0; i < rate / 20; i++) samples[6 * rate + i] += .3f * (random.NextSingle() - .5f) * (1 - i * 20f / rate);
        var others = new List<int?>();

        Hearing.Play(samples, (now, heard) =>
        {
            walk.Hear(heard, now);
            if (walk.HasHeardOther) others.Add(walk.Other);
        });

        // The knock is reported as wrong too, but with null as its pitch.
        Assert.Equal([64, 64, 62, null], others);
    }

    /// <summary>The player strikes the last chord again by mistake, and then the right one.</summary>
    [Theory]
    [InlineData("02xxxx", "x02xxx")]
    [InlineData("x02xxx", "xx02xx")]
    [InlineData("35xxxx", "13xxxx")]
    [InlineData("x33xxx", "133xxx")]
    public void A_power_chord_does_not_count_as_the_next_one(string last, string due)
    {
        const double right = 4.5;
        var walk = new ChordWalk(new StepSheet([new PlayStep(Beginner.NotesOf(last)), new PlayStep(Beginner.NotesOf(due))]));
        var count = 0;

        Hearing.Play(GuitarSound.Record([(.5, PitchesOf(last)), (2.5, PitchesOf(last)), (right, PitchesOf(due))], ring: 2), (now, heard) =>
        {
            walk.Hear(heard, now);
            // Keeps the count from just before the right chord, which must still be 1 after the
            // mistaken repeat.
            if (now < right) count = walk.Count;
        });

        Assert.Equal((1, 2), (count, walk.Count));
    }

    /// <summary>The open string above a soft note has the same name, and hides it.</summary>
    [Theory]
    [InlineData(46, false)]
    [InlineData(47, true)]
    [InlineData(48, false)]
    public void A_note_may_be_much_softer_than_its_octave(int fifthString, bool expected)
    {
        const int rate = AudioController.sampleRate;
        var walk = new StepWalk(new StepSheet([new PlayStep(Beginner.NotesOf("320003"))]));
        // The chord 320003 without its fifth string. That string is plucked separately below, at
        // the same moment and very softly: 47 belongs to the chord, while 46 and 48 are a semitone
        // off.
        var samples = GuitarSound.Record([(.5, [43, 50, 55, 59, 67])]);
        GuitarSound.Pluck(samples.AsSpan(rate / 2, rate), fifthString, .01f, rate);

        Hearing.Play(samples, (now, heard) => walk.Hear(heard, now));

        Assert.Equal(expected, walk.IsDone);
    }

    /// <summary>
    /// The first row asks for the same chord twice. In the last, the chords differ by one semitone
    /// on the highest string. In each case the first chord rings up to the second strike without
    /// counting again.
    /// </summary>
    [Theory]
    [InlineData("x32010", "x32010")]
    [InlineData("320003", "022000")]
    [InlineData("xx0232", "xx0233")]
    public void A_ringing_chord_does_not_count_again(string played, string next)
    {
        const double struckAgain = 4;
        var walk = new StepWalk(new StepSheet([new PlayStep(Beginner.NotesOf(played)), new PlayStep(Beginner.NotesOf(next))]));
        var count = 0;

        Hearing.Play(GuitarSound.Record([(.5, PitchesOf(played)), (struckAgain, PitchesOf(next))], ring: struckAgain), (now, heard) =>
        {
            walk.Hear(heard, now);
            // What was counted before the second strike; the ringing alone must leave it at 1.
            if (now < struckAgain) count = walk.Count;
        });

        Assert.Equal((1, 2), (count, walk.Count));
    }

    private static int[] PitchesOf(string shape) => [.. Beginner.NotesOf(shape).Select(note => note.pitchNumber)];
}
