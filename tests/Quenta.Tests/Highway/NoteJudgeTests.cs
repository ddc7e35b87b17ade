/*
 * Checks how NoteJudge matches what is heard or touched with the notes on the highway. Lay places
 * notes at distances from the line, and Touch, Hear, Strike or Play deliver input, from single
 * detection windows up to real sound. MoveLine moves the line and lets the judge step. Results are
 * read from the state of the notes, from the GameLog or from OnWrongNote. All of it shares one
 * HighwayState, so the run's setup is put there before any input, and stepping the headless stage
 * lets time pass between strokes.
 */
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Listen;
using Quenta.Platform;

namespace Quenta.Tests.Highway;

public sealed class NoteJudgeTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();
    private readonly HighwayState _state = new();
    private readonly GameLog _game = new();
    private readonly NoteJudge _judge;

    /// <summary>
    /// A field initializer can't refer to other fields of the instance, so the judge is made here,
    /// once the state and the log exist.
    /// </summary>
    public NoteJudgeTests() => _judge = new NoteJudge(_state) { Delegate = _game, Speed = 2.5f };

    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
    }

    /// <summary>
    /// The line is at 0 when the note is heard. Great ends between 1.04 and 1.06, where Early
    /// begins; at 1.5 the note is too far away to be hit, and at -.1 it has passed.
    /// </summary>
    [Theory]
    [InlineData(.5f, "Great")]
    [InlineData(1.2f, "Early")]
    [InlineData(.2f, "Late")]
    [InlineData(1.04f, "Great")]
    [InlineData(1.06f, "Early")]
    [InlineData(1.5f, "")]
    [InlineData(-.1f, "")]
    public void Judges_the_timing_of_a_note_by_its_distance(float x, string expected)
    {
        Lay((x, 64));
        Hear([64]);
        // A timing can still improve while its note is near, so it is read only after the line has
        // moved well past.
        MoveLine(3);
        Assert.Equal(expected, string.Join(' ', _game.Timings));
    }

    /// <summary>
    /// Only 62 is left to miss: -.6 is too far behind, 61 isn't playable, and .1 hasn't been
    /// reached. The second step must not report it again.
    /// </summary>
    [Fact]
    public void Misses_a_note_just_after_the_line_has_passed_it()
    {
        Lay((-.6f, 60), (-.2f, 61), (-.1f, 62), (.1f, 64));
        // This one is outside of the practiced part.
        _state.Notes.All[1].noteObject.isPlayable = false;
        _judge.Step(canMiss: true);
        Assert.Equal([62], _game.Missed);
        _judge.Step(canMiss: true);
        Assert.Single(_game.Missed);
    }

    [Fact]
    public void Reports_a_wrong_key_on_a_waiting_piano()
    {
        var wrong = new List<int>();
        _judge.OnWrongNote = wrong.Add;
        _state.RunState.Setup = new RunSetup { Instrument = new PlayerInstrument(Instrument.Piano, IsOnScreen: true), Mode = PlayMode.Drill, IsInstantPause = true };
        Lay((.7f, 60), (2, 62));
        // 60 is due and 62 is still 2 away, so 62 is wrong now and leaves both notes unplayed.
        _judge.Touch(62);
        _judge.Touch(60);
        Assert.Equal([62], wrong);
        Assert.Equal(1, Played);
    }

    /// <summary>The first string rings on, and is still loud when the next one is due.</summary>
    [Theory]
    [InlineData(64, new[] { 64 })]
    [InlineData(62, new int[0])]
    public void Reports_a_wrong_string_but_none_that_rings_on(int second, int[] expected)
    {
        // One wrong stroke may be reported in several windows, and the set keeps it once.
        var wrong = new HashSet<int>();
        _judge.OnWrongNote = pitch => wrong.Add(pitch);
        _state.RunState.Setup = new RunSetup { Mode = PlayMode.Drill, IsInstantPause = true, HearsSingleNotes = true };
        Lay((.7f, 60), (2, 62));
        _state.RunState.isMoving = false;
        // The line doesn't move here, so once 60 is played, 62 must count even at a distance of 2.
        // With 64 instead, only the first note is played.
        Play((.5, [60]), (2.5, [second]));
        Assert.Equal(expected, wrong);
        Assert.Equal(2 - expected.Length, Played);
    }

    /// <summary>The microphone sometimes loses a moment. The string that comes back sounds like a new stroke.</summary>
    [Theory]
    [InlineData(.02)]
    [InlineData(.4)]
    public void Reports_no_ringing_string_after_a_gap_in_the_sound(double seconds)
    {
        var wrong = new HashSet<int>();
        _judge.OnWrongNote = pitch => wrong.Add(pitch);
        _state.RunState.Setup = new RunSetup { Mode = PlayMode.Drill, IsInstantPause = true, HearsSingleNotes = true };
        Lay((.7f, 60), (2, 62));
        _state.RunState.isMoving = false;
        var samples = GuitarSound.Record([(.5, [60])], ring: 3);
        // Silences the recording from second 2 on, one and a half seconds after the stroke, while
        // the string still rings.
        samples.AsSpan(2 * AudioController.sampleRate, (int)(seconds * AudioController.sampleRate)).Clear();
        Play(samples);
        Assert.Equal(1, Played);
        Assert.Empty(wrong);
    }

    /// <summary>A voice glides, and a string doesn't.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(2, false)]
    public void Reports_no_voice_as_a_wrong_string(double halfStepsInSecond, bool expected)
    {
        var wrong = new HashSet<int>();
        _judge.OnWrongNote = pitch => wrong.Add(pitch);
        _state.RunState.Setup = new RunSetup { Mode = PlayMode.Drill, IsInstantPause = true, HearsSingleNotes = true };
        Lay((.7f, 60));
        _state.RunState.isMoving = false;
        var samples = new float[2 * AudioController.sampleRate];
        var phase = 0.0;
        // Begins after half a second of silence, so that the sound has a clear beginning.
        for (var i = AudioController.sampleRate / 2; i < samples.Length; i++)
        {
            var seconds = (double)i / AudioController.sampleRate - .5;
            // Adding up the phase keeps the wave unbroken while its frequency changes. The pitch
            // passes 220 Hz, which is 57, after .2 seconds; at 2 half steps in a second it begins
            // .4 below and ends about 2.6 above.
            phase += 2 * Math.PI * 220 * Math.Pow(2, halfStepsInSecond * (seconds - .2) / 12) / AudioController.sampleRate;
            // Seven partials, each weaker than the last, fade to about a twentieth in one second,
            // like a plucked string.
            for (var overtone = 1; overtone < 8; overtone++) samples[i] += (float)(.1 / overtone * Math.Exp(-3 * seconds) * Math.Sin(overtone * phase));
        }
        Play(samples);
        // The steady sound is a wrong string, as 60 is due. The gliding one must be ignored.
        Assert.Equal(expected, wrong.Count > 0);
    }

    /// <summary>
    /// 48 is due for one hand and 67 for the other. When one of them is replaced by 68 or 50, that
    /// key is reported, the other hand's note still counts, and nothing is marked as missed.
    /// </summary>
    [Theory]
    [InlineData(67, 48, null)]
    [InlineData(68, 48, 68)]
    [InlineData(67, 50, 50)]
    public void Reports_a_wrong_key_of_one_hand_without_counting_it(int right, int left, int? expected)
    {
        var wrong = new List<int?>();
        _judge.OnWrongNote = pitch => wrong.Add(pitch);
        _state.RunState.Setup = new RunSetup { Instrument = new PlayerInstrument(Instrument.Piano), Mode = PlayMode.Drill };
        Lay((.5f, 60), (.7f, 48), (.7f, 67));
        // This note is already playing, so Played begins at 1 and reaches 3 when both hands are
        // right.
        _state.Notes.All[0].StartedPlaying(NotePlayedTiming.Great, 0, wasLate: false, isFirstNote: true);
        _state.Notes.All[1].noteObject.handNumber = 2;
        Play((.5, [left, right]));
        Assert.Equal(expected is null ? [] : [expected], wrong);
        Assert.Equal(expected is null ? 3 : 2, Played);
        Assert.DoesNotContain(_state.Notes.All.ToArray(), note => note.hasMissed);
    }

    /// <summary>Keys that are held beat. When they become a little louder again, it looks like a stroke.</summary>
    [Fact]
    public void Counts_no_wrong_key_that_is_held()
    {
        _state.RunState.Setup = new RunSetup { Instrument = new PlayerInstrument(Instrument.Piano), Mode = PlayMode.Drill };
        Lay((.7f, 55), (.7f, 67));
        _state.Notes.All[0].noteObject.handNumber = 2;
        _state.RunState.isMoving = false;
        var samples = GuitarSound.Record([(.5, [55, 62])], ring: 3);
        // Raises the samples in place from second 1.5 on, one second after the stroke. The wrong
        // key 62 must not be taken for 67 then.
        foreach (ref var sample in samples.AsSpan(3 * AudioController.sampleRate / 2)) sample *= 1.2f;
        Play(samples);
        Assert.Equal([NoteView.NoteState.Playing, NoteView.NoteState.Normal], _state.Notes.All.ToArray().Select(note => note.state));
    }

    /// <summary>In this noise, a moment looks like a stroke.</summary>
    [Fact]
    public void Reports_no_wrong_key_while_nobody_plays()
    {
        var wrong = new List<int>();
        _judge.OnWrongNote = wrong.Add;
        _state.RunState.Setup = new RunSetup { Instrument = new PlayerInstrument(Instrument.Piano), Mode = PlayMode.Drill };
        Lay((.7f, 48), (.7f, 60));
        _state.Notes.All[0].noteObject.handNumber = 2;
        _state.RunState.isMoving = false;
        // The fixed seed gives the same noise in each run, including the moment that looks like a
        // stroke.
        var random = new Random(44);
        Play([.. Enumerable.Range(0, AudioController.sampleRate).Select(_ => .001f * (random.NextSingle() - .5f))]);
        Assert.Empty(wrong);
    }

    /// <summary>
    /// Three of six notes aren't enough for the others to count by ringing alone. After the fourth,
    /// 59 and 64 count in the next window although neither is struck.
    /// </summary>
    [Fact]
    public void Ignores_the_remaining_notes_of_a_big_chord()
    {
        Lay((.7f, 40), (.7f, 47), (.7f, 52), (.7f, 56), (.7f, 59), (.7f, 64));
        Hear([40, 47, 52], ringing: [56, 59, 64]);
        Assert.Equal(3, Played);
        Hear([56], ringing: [59, 64]);
        Assert.Equal(4, Played);
        Hear([], ringing: [59, 64]);
        Assert.Equal(6, Played);
    }

    [Fact]
    public void Requires_both_notes_of_a_small_chord()
    {
        Lay((.7f, 60), (.7f, 64));
        // One hit of two doesn't excuse the other, however long 64 rings.
        Hear([60], ringing: [64]);
        Hear([], ringing: [64]);
        Assert.Equal(1, Played);
    }

    [Theory]
    [InlineData(1, 1, 1)]
    [InlineData(.4, 1, 0)] // an overtone of a stronger note
    [InlineData(1, .1, 0)] // a string that is still ringing
    public void Distinguishes_a_stroke_from_similar_sounds(double strength, double growth, int expected)
    {
        Lay((.7f, 60));
        // Strength and growth are both needed; a low value in either one is enough to reject the
        // note.
        Hear([60], isStroke: true, strength, growth);
        Assert.Equal(expected, Played);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(60, 64, 67)]
    public void Ignores_a_note_that_is_weak_among_many_others(params int[] due)
    {
        Lay([.. due.Select(pitch => (.7f, pitch))]);
        var sound = new double[AudioController.WindowLength / 2];
        // Every frequency is equally loud, so the due notes are struck but don't stand out. With
        // only their own tones in the spectrum, the same strikes count.
        Array.Fill(sound, 1);
        Hear(due, isStroke: true, sound: sound);
        Assert.Equal(0, Played);
        Hear(due, isStroke: true, sound: Tones(due));
        Assert.Equal(due.Length, Played);
    }

    [Fact]
    public void Hears_a_soft_chord_above_loud_notes_that_ring_on()
    {
        Lay((.7f, 73), (.7f, 76));
        // The six lower notes fill the whole spectrum but not the new sound, and that difference
        // lets the soft chord count.
        Hear([73, 76], isStroke: true, sound: Tones(32, 39, 44, 48, 51, 56), newSound: Tones(73, 76));
        Assert.Equal(2, Played);
    }

    /// <summary>
    /// With three notes due, a lone 60 counts for nothing, not even for itself.
    /// </summary>
    [Theory]
    [InlineData(1, 60)]
    [InlineData(0, 60, 64, 67)]
    public void Does_not_take_a_single_note_for_a_chord(int expected, params int[] due)
    {
        Lay([.. due.Select(pitch => (.7f, pitch))]);
        Hear([60], isStroke: true);
        Assert.Equal(expected, Played);
    }

    [Theory]
    [InlineData(PlayMode.Play, 60)]
    [InlineData(PlayMode.Play, 60, 64, 67)]
    [InlineData(PlayMode.Drill, 60)]
    [InlineData(PlayMode.Drill, 60, 64, 67)]
    public void Counts_one_stroke_for_only_one_chord(PlayMode mode, params int[] pitches)
    {
        _state.RunState.Setup = new RunSetup { Mode = mode };
        Lay([.. from x in new[] { .7f, 1.2f } from pitch in pitches select (x, pitch)]);
        Hear(pitches, isStroke: false);
        Assert.Equal(0, Played);
        Strike(pitches);
        Assert.Equal(pitches.Length, Played);
        // The second chord moves from 1.2 to .9, where it could be hit. The next window still
        // belongs to the first strum, because no time has passed.
        MoveLine(.3f);
        // The last strings of a strum sound a little later.
        Hear(pitches, isStroke: true);
        _headless.Step(.2);
        Hear(pitches, isStroke: false);
        Assert.Equal(pitches.Length, Played);
        // After .2 seconds a new stroke is free to count for the second chord.
        Strike(pitches);
        Assert.Equal(2 * pitches.Length, Played);
    }

    [Theory]
    [InlineData(PlayMode.Play, 108)]
    [InlineData(PlayMode.Drill, 108)]
    [InlineData(PlayMode.Play, 24, 36)]
    [InlineData(PlayMode.Drill, 24, 36)]
    public void Counts_a_note_that_cannot_be_heard_with_the_rest_of_its_chord(PlayMode mode, params int[] due)
    {
        _state.RunState.Setup = new RunSetup { Mode = mode };
        Lay([.. due.Select(pitch => (.7f, pitch))]);
        Hear([], isStroke: false);
        Assert.Equal(0, Played);
        // A stroke without any pitch is enough for 108 alone. The chord has a note that can be
        // heard, so it has to wait for that one.
        Strike([]);
        Assert.Equal(due.Length == 1 ? 1 : 0, Played);
        _headless.Step(.2);
        // Strikes only what the detector reaches, and the remaining note must count along with it.
        Strike([.. due.Where(DetectionOutput.Reaches)]);
        Assert.Equal(due.Length, Played);
    }

    [Theory]
    [InlineData(100)]
    [InlineData(30)]
    public void Counts_a_very_high_or_low_key_with_the_other_hand(int key)
    {
        _state.RunState.Setup = new RunSetup { Mode = PlayMode.Drill };
        Lay((.7f, 48), (.7f, key));
        _state.Notes.All[0].noteObject.handNumber = 2;
        // The extreme key alone counts nothing, even when it is heard, as long as 48 of the other
        // hand is missing. Once 48 has been struck, a stroke without pitches completes both.
        Strike([key]);
        Assert.Equal(0, Played);
        Hear([48]);
        Strike([]);
        Assert.Equal(2, Played);
    }

    /// <summary>The fifth's overtones are partly those of the root.</summary>
    [Theory]
    [InlineData(2, 45, 52)]
    [InlineData(0, 45)]
    public void Does_not_take_the_root_for_a_power_chord(int expected, params int[] played)
    {
        Lay((.7f, 45), (.7f, 52));
        // Real sound of 45 alone contains some of what 52 would add, yet neither note may count.
        // Both count when both are played.
        Hearing.Play(GuitarSound.Record([(.5, played)]), (_, heard) => _judge.Hear(heard));
        Assert.Equal(expected, Played);
    }

    /// <summary>The lower hand's notes can hide the same notes an octave higher.</summary>
    [Theory]
    [InlineData(60, 2)]
    [InlineData(67, 1)]
    public void Counts_octaves_with_the_lower_hand(int upper, int expected)
    {
        Lay((.7f, 48), (.7f, upper));
        _state.Notes.All[0].noteObject.handNumber = 2;
        // Only 48 is played. 60 lies an octave above and is counted with it, but 67 is not, so it
        // stays open.
        Hearing.Play(GuitarSound.Record([(.5, [48])]), (_, heard) => _judge.Hear(heard));
        Assert.Equal(expected, Played);
    }

    [Fact]
    public void Waits_until_the_last_chord_has_faded_from_a_new_one()
    {
        Lay((.7f, 45), (.7f, 52), (.7f, 57));
        Hear([45, 52, 57], isStroke: false);
        // The old strings still sound in the window of the stroke, so it would match the due
        // chord. The windows after it show that 40, 47 and 52 were struck, and nothing may count.
        Hear([45, 52, 57], isStroke: true);
        Hear([40, 47, 52], isStroke: false);
        Hear([40, 47, 52], isStroke: false);
        Hear([40, 47, 52], isStroke: false);
        Assert.Equal(0, Played);
    }

    [Fact]
    public void Does_not_count_a_chord_that_only_rings_on()
    {
        Lay((.7f, 45), (.7f, 52), (.7f, 57));
        Hear([45, 52, 57], isStroke: false);
        // Strings that beat, and then a noise that is too late to belong to them.
        for (var window = 0; window < 12; window++) Hear([45, 52, 57], isStroke: window == 0, newShare: window < 8 ? .03 : .5);
        Assert.Equal(0, Played);
        // Time passes so that the next stroke is judged on its own and not as a part of the last
        // one.
        _headless.Step(.2);
        // Other notes above it.
        for (var window = 0; window < 4; window++) Hear([45, 52, 57], isStroke: window == 0, sound: Tones(45, 52, 57), newSound: Tones(66, 78));
        Assert.Equal(0, Played);
        _headless.Step(.2);
        // All of the sound is new here, as newShare is 1 by default, so the same three pitches now
        // count.
        Strike([45, 52, 57]);
        Assert.Equal(3, Played);
    }

    [Fact]
    public void Counts_quick_notes_as_separate_strokes()
    {
        Lay((.7f, 60), (.8f, 62));
        Hear([60], isStroke: true);
        // .08 seconds are enough to separate two strokes, much less than the .2 used between
        // strokes elsewhere.
        _headless.Step(.08);
        MoveLine(.1f);
        Hear([62], isStroke: true);
        Assert.Equal(2, Played);
    }

    [Theory]
    [InlineData(PlayMode.Play)]
    [InlineData(PlayMode.Drill)]
    public void Accepts_the_last_string_of_a_strummed_chord_without_a_stroke(PlayMode mode)
    {
        _state.RunState.Setup = new RunSetup { Mode = mode };
        Lay((.7f, 60), (.7f, 64), (.7f, 67));
        Hear([60, 64], isStroke: true);
        Assert.Equal(2, Played);
        // With two of three notes hit, the last one is accepted without a stroke and with no
        // strength or growth, which would rule out a note on its own.
        Hear([67], isStroke: false, strength: 0, growth: 0);
        Assert.Equal(3, Played);
    }

    [Fact]
    public void Counts_early_strokes_for_the_next_notes()
    {
        // The line goes to -.3, .2 and .7, so each stroke comes 1.0 before its own note and only
        // .5 before the previous one. That one is already played, so the stroke must go to the
        // next.
        Lay((.7f, 60), (1.2f, 60), (1.7f, 60));
        for (var i = 0; i < 3; i++)
        {
            _headless.Step(.2);
            // Closer to the previous note than to its own.
            MoveLine(.5f * i - .3f);
            Hear([60], isStroke: true);
            Assert.Equal(i + 1, Played);
        }
    }

    [Fact]
    public void Improves_the_whole_chord_once_one_note_is_great()
    {
        // At 1.2 the hit on 60 is early. The line then moves to .3, which leaves .9 for 64, and
        // its great hit lifts 60 as well.
        Lay((1.2f, 60), (1.2f, 64));
        Hear([60]);
        MoveLine(.3f);
        Hear([64]);
        Hear([]);
        MoveLine(3);
        Assert.Equal([NotePlayedTiming.Great, NotePlayedTiming.Great], _game.Timings);
    }

    [Fact]
    public void Assigns_each_touch_to_the_note_with_its_pitch()
    {
        _state.RunState.Setup = new RunSetup { Instrument = new PlayerInstrument(IsOnScreen: true) };
        // 60 is touched at 1.2 and stays early, although 64 is great later at .8: touches don't
        // improve the rest of a chord.
        Lay((1.2f, 60), (1.2f, 64), (1.35f, 67));
        _judge.Touch(60);
        MoveLine(.4f);
        // The first note is in the window now, but the touches are for the others.
        _judge.Touch(64);
        _judge.Touch(67);
        MoveLine(3);
        Assert.Equal([NotePlayedTiming.Early, NotePlayedTiming.Great, NotePlayedTiming.Great], _game.Timings);
    }

    [Fact]
    public void Waits_for_the_first_unplayed_note_when_the_highway_stops()
    {
        _state.RunState.Setup = new RunSetup { Mode = PlayMode.Drill };
        Lay((.7f, 60), (1.1f, 62));
        // 62 is near enough to be hit, but in a drill it has to wait until 60 is played.
        Hear([62]);
        Assert.Equal(0, Played);
        Hear([60]);
        Hear([62]);
        Assert.Equal(2, Played);
    }

    [Fact]
    public void A_hit_that_needed_help_is_late_but_not_wrong()
    {
        // While this flag is set, hits are marked as missed in the notes, except for the first
        // chord. They still get their timings and aren't reported as played wrong.
        _state.RunState.isLateWithInstantPauseMode = true;
        Lay((.5f, 60), (.5f, 67), (.7f, 62));
        Hear([60, 67]);
        Hear([62]);
        MoveLine(3);
        // The first note on the highway is forgiven, and so is the rest of its chord.
        Assert.Equal([false, false, true], _state.Notes.All.ToArray().Select(note => note.hasMissed));
        Assert.Equal(0, _game.PlayedWrong);
        Assert.Equal(3, _game.Timings.Count);
    }

    [Fact]
    public void Notices_a_guitar_that_is_out_of_tune()
    {
        Lay((.7f, 64));
        // A half step too high is heard 17 times without a warning, and the next one brings it.
        for (var i = 0; i < 17; i++) Hear([65]);
        Assert.Empty(_game.Warnings);
        Hear([65]);
        // After a hit, the note couldn't be heard again.
        for (var i = 0; i < 3; i++)
        {
            Assert.Equal([true], _game.Warnings);
            Lay((.7f, 64));
            // The warning stays through two right notes and goes with the third, so one lucky hit
            // doesn't clear it.
            Hear([64]);
        }
        Assert.Equal([true, false], _game.Warnings);

        // On a piano that is the next key.
        _state.RunState.Setup = new RunSetup { Instrument = new PlayerInstrument(Instrument.Piano) };
        Lay((.7f, 64));
        // Far more than the 18 windows that were enough on a guitar, and the log still has only
        // its two entries.
        for (var i = 0; i < 30; i++) Hear([65]);
        Assert.Equal(2, _game.Warnings.Count);
    }

    /// <summary>
    /// Counts by state, so a hit shows at once, before its timing is reported.
    /// </summary>
    private int Played => _state.Notes.All.ToArray().Count(note => note.state == NoteView.NoteState.Playing);

    /// <summary>
    /// Replaces all notes, which makes them playable again. Tests address them by index, so they
    /// are given in order of their distance. LookAt covers a range wide enough for each distance
    /// used here.
    /// </summary>
    private void Lay(params (float X, int Pitch)[] notes)
    {
        _state.Notes.Fill(notes.Select(note => new NoteView(new NoteObject { position = new(note.X, 0), size = new(1, 1), pitchNumber = note.Pitch })));
        _state.Notes.LookAt(-10, 10);
    }

    /// <summary>
    /// The position is absolute, not a step from the last one. Notes that are passed here can't be
    /// missed, so only the hits are reported.
    /// </summary>
    private void MoveLine(float position)
    {
        _state.Line.Offset = position;
        _judge.Step(canMiss: false);
    }

    /// <summary>Plays real sound to the detector.</summary>
    private void Play(params (double At, int[] Pitches)[] strokes) => Play(GuitarSound.Record(strokes, ring: 2));

    private void Play(float[] samples)
    {
        Hearing.Play(samples, (_, heard) =>
        {
            // Time advances by as much as one detector window brings in new sound, before that
            // window is judged. Otherwise the judge would see all strokes at the same moment.
            _headless.Step((double)AudioController.StepLength / AudioController.sampleRate);
            _judge.Hear(heard);
        }, hearsSingleNotes: _state.Setup.HearsSingleNotes);
    }

    /// <summary>A spectrum with only the fundamentals of these notes.</summary>
    private static double[] Tones(params int[] pitches)
    {
        var sound = new double[AudioController.WindowLength / 2];
        // Pitch 69 is 440 Hz, and 12 pitches double it. Multiplying by the window's length in
        // seconds turns the frequency into an index, and the spectrum has half as many entries as
        // the window has samples.
        foreach (var pitch in pitches) sound[(int)Math.Round(440 * Math.Pow(2, (pitch - 69) / 12.0) * AudioController.WindowLength / AudioController.sampleRate)] = 1;
        return sound;
    }

    /// <summary>As heard by a microphone, which isn't always right.</summary>
    private void Hear(int[] pitches, bool isStroke, double strength = 1, double growth = 1, double[]? sound = null, double[]? newSound = null, double newShare = 1)
    {
        // New sound falls back to the whole sound, so a test that gives only one spectrum
        // describes a note without older sound around it. Without either, both stay empty.
        var heard = DetectionOutput.Silence() with { isStroke = isStroke, newShare = newShare, noteAttacks = new double[DetectionOutput.NoteCount], noteGrowths = new double[DetectionOutput.NoteCount], newSound = newSound ?? sound ?? [], noteSpectrum = sound ?? [] };
        foreach (var note in pitches.Select(pitch => pitch - DetectionOutput.LowestPitch))
        {
            // A struck note also rings, unlike in the shorter overload, where the two are given
            // separately.
            heard.noteStrikes[note] = heard.noteRingings[note] = true;
            (heard.noteAttacks[note], heard.noteGrowths[note]) = (strength, growth);
        }
        _judge.Hear(heard);
    }

    /// <summary>A stroke, and the windows until no older sound is left.</summary>
    private void Strike(int[] pitches)
    {
        // Only the first of the four windows is a stroke; the others repeat the pitches, so that
        // the judge can tell them from strings that fade.
        for (var window = 0; window < 4; window++) Hear(pitches, isStroke: window == 0);
    }

    /// <summary>
    /// Chosen when isStroke is left out. It sets strikes and ringings only, and everything else
    /// stays as in silence.
    /// </summary>
    private void Hear(int[] struck, int[]? ringing = null)
    {
        var heard = DetectionOutput.Silence();
        foreach (var pitch in struck) heard.noteStrikes[pitch - DetectionOutput.LowestPitch] = true;
        foreach (var pitch in ringing ?? []) heard.noteRingings[pitch - DetectionOutput.LowestPitch] = true;
        _judge.Hear(heard);
    }
}
