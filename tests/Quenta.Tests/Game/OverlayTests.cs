using Quenta.Game;
using Quenta.Platform;

namespace Quenta.Tests.Game;

public sealed class OverlayTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();
    private readonly IAssets _assets = Device.Assets;
    private readonly Recordings _recordings = new(Device.Assets);
    private readonly GamePreahearSongOverlay _row;
    private int _pressed;

    public OverlayTests()
    {
        Device.Assets = _recordings;
        _row = _headless.Stage.Scenes.Add(new GamePreahearSongOverlay { GoPressed = () => _pressed++ });
    }

    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
        Device.Assets = _assets;
    }

    [Fact]
    public void A_recording_is_heard_to_its_end_however_long_it_takes_to_load()
    {
        _recordings.Gate.Reset();
        _row.StartTask(_row.PlayPrehear("SongPrehear/tune.ogg"));
        _headless.Run(1, frame: .5);
        Assert.False(_row.finished);
        _recordings.Gate.Set();
        Assert.True(Hears("0:01 / 0:05"));
        Assert.False(_row.finished);
        _headless.Run(5);
        Assert.True(_row.finished);
        Assert.NotNull(_headless.Stage.FindWords("0:05 / 0:05"));
    }

    [Fact]
    public void Without_a_recording_nothing_of_the_last_piece_is_heard()
    {
        _row.StartTask(_row.PlayPrehear("SongPrehear/tune.ogg"));
        Assert.True(Hears("0:01 / 0:05"));
        _row.StartTask(_row.PlayPrehear("SongPrehear/missing.ogg"));
        _headless.Run(.1);
        Assert.True(_row.finished);
        Assert.NotNull(_headless.Stage.FindWords("0:00 / 0:00"));
    }

    [Fact]
    public void Go_rests_while_the_riff_is_played_and_the_other_button_leads_back()
    {
        _row.ShowWithTitle("Tune", tgActive: true);
        _headless.Step();
        Press(Key.Enter);
        Assert.False(_row.ToggleInteractice(forceActive: false));
        Press(Key.Enter);
        Assert.Equal(1, _pressed);
        Press(Key.L);
        Assert.True(_row.ToggleInteractice(forceActive: true));
        Assert.Equal(2, _pressed);
    }

    [Fact]
    public void A_voice_that_is_missing_leaves_no_button()
    {
        _row.SetPlayInstructionAudio("common/voices/missing.mp3");
        _headless.Run(1);
        Assert.Null(_headless.Stage.FindWords("Voice"));
        Assert.False(_row.VoiceIsPlaying());
    }

    private bool Hears(string time) => _headless.RunUntil(() => _headless.Stage.FindWords(time) is not null);

    private void Press(Key key)
    {
        _headless.Press(key);
        _headless.Run(.4);
    }

    /// <summary>One recording of five seconds, read as slowly as a test wants.</summary>
    private sealed class Recordings(IAssets shipped) : IAssets
    {
        public ManualResetEventSlim Gate { get; } = new(true);

        public bool Exists(string path) => path == "guitar/SongPrehear/tune.ogg";

        public Stream Open(string path)
        {
            Gate.Wait();
            return shipped.Open("guitar/bg_music/easy_song_intro.ogg");
        }

        public IEnumerable<string> List(string folder) => [];
    }
}
