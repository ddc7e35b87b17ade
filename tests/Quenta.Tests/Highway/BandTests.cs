/*
 * Checks when the recorded band can play and how it follows the song clock. Load puts a chosen set
 * of files behind Device.Assets and configures the band for a piece; the timing tests then call
 * KeepInStep before each frame and compare the band's time with the clock's. Device.Assets is
 * shared by the whole program, so Dispose puts back the assets found at the start.
 */
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Tests.Highway;

public sealed class BandTests : IDisposable
{
    private const string Piece = "song.2640.annotation.0";

    private readonly Sounding _sounding = new();
    private readonly IAssets _assets = Device.Assets;
    private readonly AnnotationBackgroundMusicPlayer _band = new();

    public void Dispose()
    {
        _band.Dispose();
        _sounding.Dispose();
        Device.Assets = _assets;
    }

    /// <summary>
    /// The last row has both files but another piece, so the files alone don't give it a band.
    /// </summary>
    [Theory]
    [InlineData(Piece, "easy_song_intro easy_song_bgm", true)]
    [InlineData(Piece, "easy_song_intro", false)]
    [InlineData(Piece, "", false)]
    [InlineData("song.1.annotation.0", "easy_song_intro easy_song_bgm", false)]
    public void Needs_both_of_its_files(string id, string files, bool expected)
    {
        Load(id, files);
        Assert.Equal(expected, _band.loaded);
    }

    [Theory]
    [InlineData(100, Instrument.Guitar, true)]
    [InlineData(125, Instrument.Guitar, false)]
    [InlineData(100, Instrument.Piano, false)]
    public void Plays_only_at_the_tempo_of_its_recording_and_with_guitars(int target, Instrument instrument, bool expected) =>
        Assert.Equal(expected, new RunSetup { TargetTempo = target, Instrument = new PlayerInstrument(instrument) }.HasBand);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Is_corrected_only_after_a_second_of_drift(bool isIntro)
    {
        Load(Piece, "easy_song_intro easy_song_bgm");
        var clock = new SongClock { Time = isIntro ? -_band.IntroLength : 0, Runs = true };
        if (isIntro) _band.PlayIntro();
        // The clock jumps by .05 after this half second. After .9 seconds the drift is still
        // there, and after 1.1 it is gone.
        Play(.5);
        clock.Time += .05;
        Play(.9);
        Assert.Equal(.05, Drift(), .01);
        Play(.2);
        Assert.Equal(0, Drift(), .01);

        // During the intro the clock counts up to 0 from minus the intro's length, while the band
        // counts from 0, so the length is added.
        double Drift() => clock.Time + (isIntro ? _band.IntroLength : 0) - _band.GetTime();

        void Play(double seconds)
        {
            // The small tolerance keeps rounding in the sum of frame times from adding one more
            // frame.
            for (var end = FrameTime.Now + seconds; FrameTime.Now < end - .001;)
            {
                _band.KeepInStep(clock, isHeard: true, repeats: true);
                _sounding.Stage.Step();
            }
        }
    }

    /// <summary>Otherwise, the next frame would be too late for its beginning.</summary>
    [Fact]
    public void Starts_its_loop_in_the_frame_before_the_first_note()
    {
        Load(Piece, "easy_song_intro easy_song_bgm");
        var clock = new SongClock { Time = -.01, Runs = true };
        _band.KeepInStep(clock, isHeard: true, repeats: true);
        // From -.01, a frame of .03 ends at .02, so the loop must already have been started before
        // the clock reached 0.
        _sounding.Stage.Step(.03);
        Assert.Equal(.02, _band.GetTime(), .001);
    }

    private void Load(string id, string files)
    {
        Device.Assets = new Recordings(_assets, [.. files.Split(' ').Select(file => $"guitar/bg_music/{file}.ogg")]);
        // Configure runs as a frame task. One step without any time must complete it, or the
        // assertion below fails.
        var task = FrameTasks.Start(_band.Configure(id));
        _sounding.Stage.Step(0);
        Assert.True(task.IsDone);
    }
}
