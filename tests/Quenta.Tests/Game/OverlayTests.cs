/*
 * Drives the song overlay on a headless stage with key presses, and searches the stage for the
 * words it shows. Each test gets a fresh overlay, whose GoPressed handler counts in _pressed.
 */
using Quenta.Game;
using Quenta.Platform;

namespace Quenta.Tests.Game;

public sealed class OverlayTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();
    private readonly GamePreahearSongOverlay _row;
    private int _pressed;

    public OverlayTests() => _row = _headless.Stage.Scenes.Add(new GamePreahearSongOverlay { GoPressed = () => _pressed++ });

    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
    }

    [Fact]
    public void Go_is_disabled_while_the_riff_is_played_and_the_other_button_repeats_it()
    {
        _row.ShowWithTitle("Tune", tgActive: true);
        _headless.Step();
        // This press must not count while tgActive is true; only the next Enter brings the total
        // to 1.
        Press(Key.Enter);
        _row.ShowWithTitle("Tune", tgActive: false);
        Press(Key.Enter);
        Assert.Equal(1, _pressed);
        // L ends in GoPressed too, the only place that raises the count.
        Press(Key.L);
        Assert.Equal(2, _pressed);
    }

    [Fact]
    public void Tags_in_a_title_are_shown_as_text()
    {
        _row.ShowWithTitle("Waltz <b>for Ann</b>", tgActive: false);
        Assert.NotNull(_headless.Stage.FindWords("Waltz <b>for Ann</b>"));
    }

    [Fact]
    public void Without_a_recording_there_is_no_voice_button()
    {
        _row.SetPlayInstructionAudio("common/voices/missing.mp3");
        _headless.Run(1);
        Assert.Null(_headless.Stage.FindWords("Voice"));
        Assert.False(_row.VoiceIsPlaying());
    }

    private void Press(Key key)
    {
        _headless.Press(key);
        // Lets the overlay act on the key before the test goes on.
        _headless.Run(.4);
    }
}
