/*
 * Checks the demonstration that plays a sheet to the player: its notes, count-ins, clicks, drums
 * and intro, and how judging waits for it. Tests adjust _setup, tempo or catalogue first, then
 * call Play, which lays out the sheet and loads the samples. After that they run the stage
 * directly, or through Follow when the highway must move along. Sounding records what was played
 * and when, and GameLog what was missed or finished. Times are in seconds, but positions given to
 * SetNewSongPosition are shares of the song.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Tests.Content;
using static Quenta.Tests.Highway.TestSheet;

namespace Quenta.Tests.Highway;

public sealed class PrehearTests : IDisposable
{
    private const float Speed = 2.5f;

    /// <summary>The demonstration starts after two seconds.</summary>
    private const double FirstNote = 2;

    private readonly Sounding _sounding = new();
    private readonly GameLog _game = new();
    private readonly NotesController _notes;
    /// <summary>
    /// A drill would otherwise be laid out twice. With one pass the small sheet lasts 4 seconds, so
    /// position .5 is second 2. Play hands this setup to the layout, so changes must come before
    /// it.
    /// </summary>
    private RunSetup _setup = new() { Mode = PlayMode.Drill, Layout = new RunLayout { Repeats = 1 } };

    public PrehearTests()
    {
        _notes = _sounding.Stage.Stage.Scenes.Add(new NotesController { Delegate = _game });
        _notes.UpdateGameSpeed(Speed);
    }

    public void Dispose() => _sounding.Dispose();

    /// <summary>
    /// The wait before the first note is 2 real seconds at any tempo; only what follows is
    /// stretched. At 50 percent the chord at song second 2 sounds at 2 + 2 / .5 = 6.
    /// </summary>
    [Theory]
    [InlineData(100, 2.5, 4)]
    [InlineData(50, 3, 6)]
    [InlineData(50, 3, 6, Instrument.Piano, "piano")]
    public void Plays_the_notes_in_time(int tempo, double second, double chord, Instrument instrument = Instrument.Guitar, string samples = "guitar-melody")
    {
        _setup = _setup with { Instrument = new PlayerInstrument(instrument) };
        _notes.RunState.actualGameSpeedPercentage = tempo;
        Play();
        _sounding.Stage.Run(12);

        Assert.Equal([(55, 2), (57, second), (60, chord), (64, chord)], _sounding.Notes(samples));
        Assert.Equal(1, _game.PrehearsFinished);
        Assert.True(_notes.Prehear.cancelPlayNotes);
    }

    [Fact]
    public void Stops_during_a_pause()
    {
        Play();
        _sounding.Stage.Run(1);
        _notes.Prehear.pausePrehear = true;
        _sounding.Stage.Run(3);
        _notes.Prehear.pausePrehear = false;
        _sounding.Stage.Run(1.2);
        // One second passed before the pause and one is still to go after it: 1 + 3 + 1 = 5. The
        // run ends at 5.2, before the second note at 5.5.
        Assert.Equal(5, Assert.Single(_sounding.Notes("guitar-melody")).Time, .02);
    }

    [Fact]
    public void Counts_in_after_a_jump()
    {
        Play();
        _sounding.Stage.Run(.5);
        // The second bar of two, which begins with the chord.
        _notes.SetNewSongPosition(.5f, 0, 1, countsAloud: true);
        // The song time stands at the target from the moment of the jump, while the count is still
        // to come.
        Assert.Equal(2, _notes.GetPrehearSongTime(), .01);
        _sounding.Stage.Run(3);

        // The count takes four beats, and the last two are heard.
        Assert.Equal([1.5, 2], _sounding.Times("metronome"));
        Assert.Equal([2.5], _sounding.Times("ClosedHiHat"));
        Assert.Equal([60, 64], _sounding.Notes("guitar-melody").Select(note => note.Pitch));
    }

    /// <summary>
    /// A share of -1.25 is 5 song seconds before the start. At 50 percent -.625 is 2.5 song
    /// seconds, which also take 5 real ones. The last case asks for only .08 seconds and still gets
    /// five.
    /// </summary>
    [Theory]
    [InlineData(100, -1.25f)]
    [InlineData(50, -.625f)]
    [InlineData(100, -.02f)]
    public void Leaves_five_seconds_to_get_ready_for_a_riff(int tempo, float position)
    {
        _setup = _setup with { IsRiff = true };
        _notes.RunState.actualGameSpeedPercentage = tempo;
        Play();
        _sounding.Stage.Run(3);
        _sounding.Stage.Run(.5);
        _sounding.Played.Clear();

        _notes.SetNewSongPosition(position, 0, 1, countsAloud: false);
        _notes.RestartPlayNotePrehear(listenActive: false);
        _sounding.Stage.Run(5.2);
        Assert.Equal(3.5 + 5, _sounding.Notes("guitar-melody").First().Time, .03);
        // Of the 5.2 seconds .2 are past the start, which is .1 song seconds at half tempo.
        Assert.Equal(.2 * tempo / 100, _notes.GetPrehearSongTime(), .03);
    }

    [Fact]
    public void Keeps_notes_drums_and_clicks_together_at_any_frame_rate()
    {
        _setup = _setup with { IsRiff = true, HasMetronome = true };
        // The band finds its drums in the catalogue as annotation 2 of the same song, so the ids
        // of both sheets must match.
        Items.Catalogue([new() { Id = "song.1.annotation.2", Inline = Of(Bar(At(0, Note(0, 0)), At(960, Note(0, 0)))) }]);
        Sounding.Load(Samples.DrumOf(64), Samples.MetronomeFirst);
        var sheet = Small();
        sheet.Id = "song.1.annotation.0";
        Play(sheet);
        Follow(5);
        // From the third beat, with a count-in.
        _notes.SetNewSongPosition(.25f, 0, 1, countsAloud: true);
        var jump = FrameTime.Now;
        Follow(4);

        // IEEERemainder gives the signed distance to the nearest half second, so a sound slightly
        // early yields a small negative number rather than almost .5. The limit of .002 is far
        // below the frame lengths in Follow.
        Assert.All(_sounding.Played.Where(sound => sound.Time < jump), sound => Assert.Equal(0, Math.IEEERemainder(sound.Time - FirstNote, .5), .002));
        var counted = _sounding.Played.Where(sound => sound.Time > jump).ToList();
        // The jump happens at any point of a beat, so the grid after it is measured from the first
        // sound that follows.
        Assert.All(counted, sound => Assert.Equal(0, Math.IEEERemainder(sound.Time - counted[0].Time, .5), .002));
        // Proves that drums, notes and clicks were really heard; the checks above would also pass
        // without them.
        Assert.Equal(["drums", "guitar-melody", "sounds"], _sounding.Played.Select(sound => Path.GetFileName(Path.GetDirectoryName(sound.Clip.Name))!).Distinct().Order());
    }

    [Fact]
    public void Counts_in_only_after_the_pause()
    {
        Play();
        _notes.Prehear.pausePrehear = true;
        _notes.SetNewSongPosition(.5f, 0, 1, countsAloud: true);
        _sounding.Stage.Run(3);
        Assert.Empty(_sounding.Played);
        _notes.Prehear.pausePrehear = false;
        _sounding.Stage.Run(2.5);
        // The count starts when the pause ends at 3, and its beats fall on 3, 3.5, 4 and 4.5. Only
        // the last two are heard.
        Assert.Equal([4, 4.5], _sounding.Times("metronome"));
    }

    [Theory]
    [InlineData(.2, false)]
    [InlineData(.05, true)]
    public void Counts_the_first_note_after_a_count_in_even_if_it_comes_slightly_early(double early, bool counts)
    {
        _setup = _setup with { IsRiff = true, Instrument = new PlayerInstrument(IsOnScreen: true) };
        Play();
        _notes.SetNewSongPosition(.5f, 0, 1, countsAloud: true);
        // Four beats.
        Follow(2 - early);
        // The argument counts semitones from pitch 40, so this is 20 for the lower note of the
        // chord, the third note of the sheet.
        _notes.HandleVirtualGuitar(60 - 40);
        Assert.Equal(counts, _notes.State.Notes.All[2].state == NoteView.NoteState.Playing);
    }

    [Fact]
    public void Plays_the_intro_only_at_the_beginning()
    {
        Items.Catalogue([]);
        var sheet = Small();
        sheet.Id = "song.2640.annotation.0";
        // Set before Play, so that the demonstration is paused from its first frame and the intro
        // cannot start while things load.
        _notes.Prehear.pausePrehear = true;
        _setup = _setup with { IsRiff = true };
        Play(sheet);
        Assert.True(_sounding.Stage.RunUntil(() => _notes.Prehear.IsReady));
        _sounding.Stage.Run(1);
        Assert.Empty(_sounding.Played);

        var start = FrameTime.Now;
        _notes.Prehear.pausePrehear = false;
        _sounding.Stage.Run(1);
        Assert.Equal(start, Assert.Single(_sounding.Played).Time, .02);
        // The song time begins at minus the intro's length and reaches 0 when the intro ends.
        Assert.Equal(1 - _notes.Prehear.Band.IntroLength, _notes.GetPrehearSongTime(), .02);
    }

    [Fact]
    public void Leaves_out_the_intro_at_another_tempo()
    {
        Items.Catalogue([]);
        var sheet = Small();
        sheet.Id = "song.2640.annotation.0";
        _notes.RunState.actualGameSpeedPercentage = 60;
        Play(sheet);
        Assert.True(_sounding.Stage.RunUntil(() => _notes.Prehear.IsReady));
        _sounding.Stage.Run(1);
        Assert.Empty(_sounding.Played);
        // The usual two seconds of waiting are 1.2 song seconds at 60 percent. After one second .6
        // of them are left.
        Assert.Equal(-.6, _notes.GetPrehearSongTime(), .03);
    }

    [Fact]
    public void Shows_the_notes_even_when_muted()
    {
        _notes.Prehear.mutePrehearNotes = true;
        Play();
        _sounding.Stage.Run(8);
        Assert.Empty(_sounding.Played);
        // The visible part and the end of the demonstration must not depend on sound.
        Assert.True(_notes.State.Notes.All[0].HasFlashed);
        Assert.Equal(1, _game.PrehearsFinished);
    }

    [Fact]
    public void Judges_nothing_while_a_riff_is_demonstrated()
    {
        _setup = _setup with { IsRiff = true };
        Play();
        _sounding.Stage.Run(1);
        _notes.MovedToOffset(-_notes.PlayLineXOffset() + .3f);
        _sounding.Stage.Step();
        Assert.Empty(_game.Missed);

        // Judging starts once this is set: the first note, already passed, is missed on the next
        // step.
        _notes.Prehear.cancelOtherTrack = true;
        _sounding.Stage.Step();
        Assert.Equal([55], _game.Missed);
    }

    [Fact]
    public void Forgives_notes_before_the_target_of_a_jump()
    {
        _setup = _setup with { IsRiff = true };
        Play();
        // Ends the demonstration first. While it runs nothing is judged, and the test would pass
        // for the wrong reason.
        _notes.Prehear.cancelOtherTrack = _notes.Prehear.cancelPlayTrack = true;
        // To the third beat; the second note is on the second beat.
        _notes.SetNewSongPosition(.25f, 0, 1, countsAloud: false);
        Follow(1);
        Assert.Empty(_game.Missed);
    }

    // The drums keep time themselves after the count-in.
    [Theory]
    [InlineData(true, false, "metronome metronome metronome-first metronome metronome metronome metronome-first")]
    [InlineData(false, true, "metronome metronome")]
    [InlineData(false, false, "")]
    public void Clicks_on_the_beat_but_not_at_once(bool hasMetronome, bool hasDrums, string clicks)
    {
        Items.Catalogue(hasDrums ? [new() { Id = "song.1.annotation.2", Inline = Small() }] : []);
        var sheet = Small();
        sheet.Id = "song.1.annotation.0";
        _notes.LayoutGuitar(sheet, new RunSetup { HasMetronome = hasMetronome });
        Sounding.Load(Samples.Metronome, Samples.MetronomeFirst);
        // From two beats before the first one through the first bar.
        for (var x = -30; x < 55; x++) _notes.MovedToOffset(x * .1f - _notes.PlayLineXOffset() - PlayLine.Width / 2 - Speed * _notes.Setup.DetectionDelay);
        Assert.Equal(clicks, string.Join(' ', _sounding.Played.Select(sound => Path.GetFileNameWithoutExtension(sound.Clip.Name))));
        Assert.Equal(1, _game.Loops);

        // A leap in a single call must not set off clicks for beats it passes.
        _sounding.Played.Clear();
        _notes.MovedToOffset(-5);
        Assert.Empty(_sounding.Played);
    }

    [Fact]
    public void Clicks_once_a_beat_even_if_a_frame_is_slow()
    {
        _setup = _setup with { IsRiff = true, HasMetronome = true };
        Sounding.Load(Samples.MetronomeFirst);
        Play();
        Follow(FirstNote + .15);
        _sounding.Played.Clear();
        // This frame lasts until shortly before the beat.
        _sounding.Stage.Step(.25);
        // The slow frame ends near 2.4 and this runs to about 2.8, so only the beat at 2.5 falls
        // in between. It must be clicked neither twice nor not at all.
        Follow(.4);
        Assert.Single(_sounding.Times("metronome"));
    }

    /// <summary>
    /// Volume grows in proportion to ownGain. Accent 1 multiplies it by 1.6, as .1907 becomes
    /// .3051, and velocity 100 is twice as loud as velocity 0.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1.3f, .1907f)]
    [InlineData(0, 0, 1.1f, .1613f)]
    [InlineData(0, 1, 1.3f, .3051f)]
    [InlineData(100, 0, 1.3f, .3813f)]
    public void Is_as_loud_as_the_sheet_says(int velocity, int accent, float ownGain, float expected)
    {
        using var player = new NotePlayer(ownGain);
        Assert.Equal(expected, player.VolumeOf(new NoteObject { velocity = velocity, accent = accent }, isOwn: true), .0001f);
    }

    /// <summary>The camera follows the song, on a machine that is sometimes busy.</summary>
    private void Follow(double seconds)
    {
        for (var end = FrameTime.Now + seconds; FrameTime.Now < end;)
        {
            // Turns song time into an offset, less the detection delay and the place of the play
            // line. It is read anew in each round, so the highway also follows jumps and waits.
            _notes.MovedToOffset((_notes.GetPrehearSongTime() - _notes.Setup.DetectionDelay) * Speed - _notes.PlayLineXOffset() - PlayLine.Width / 2);
            _sounding.Stage.Step(FrameTime.Count % 3 == 0 ? .036 : .011);
        }
    }

    private void Play(MusicSheet? sheet = null)
    {
        _notes.LayoutGuitar(sheet ?? Small(), _setup);
        // Must come after the layout, because the samples to load are taken from the notes it
        // creates.
        Sounding.Load([Samples.Metronome, Samples.ClosedHiHat, .. _notes.noteObjects.Select(note => Samples.NoteOf(note, _setup.Instrument.Kind, isMelody: true)!)]);
    }
}
