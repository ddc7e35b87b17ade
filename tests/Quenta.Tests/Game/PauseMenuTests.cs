/*
 * Tests PauseMenu without a game, with the test class itself as its delegate. Each notification
 * from the menu ends in Tell, which adds a word to _told and keeps _isPaused up to date. The tests
 * can therefore compare the exact order of notifications, while the menu gets a consistent answer
 * when it asks whether the game is paused.
 */
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tests.Game;

public sealed class PauseMenuTests : IDisposable, IPauseMenuDelegate
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();
    private readonly List<string> _told = [];
    private readonly PauseMenu _menu;
    private bool _canPause = true;
    private bool _isPaused;

    public PauseMenuTests()
    {
        _menu = _headless.Stage.Scenes.Add(new PauseMenu { Delegate = this });
        _menu.DidBecomeActive();
    }

    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
    }

    [Fact]
    public void Restart_resumes_first()
    {
        _menu.OnPauseButtonPresed();
        // The menu is already open here, and the list below must still hold only one "pause".
        _menu.Pause();
        _headless.Run(1);
        _headless.Click("Restart");
        Assert.Equal(["pause", "resume", "restart"], _told);
        Assert.False(_menu.isShowing);
    }

    [Fact]
    public void The_menu_stays_closed_while_the_game_cannot_be_paused()
    {
        _canPause = false;
        _menu.OnPauseButtonPresed();
        Assert.False(_menu.isShowing);
    }

    [Theory]
    [InlineData("resume", Key.Enter)]
    [InlineData("exit", Key.Up, Key.Enter)] // From the first choice to the last
    [InlineData("resume", Key.Up, Key.Escape)]
    [InlineData("resume", Key.Up, Key.Space)]
    [InlineData("tuner", Key.Tab, Key.Tab, Key.Space)] // The focus outline is visible there
    public void Keys_choose(string told, params Key[] keys)
    {
        _menu.Pause();
        _headless.Run(1);
        // Escape and Space resume even though Up has moved the choice to the exit. After two Tabs
        // the focus decides instead, and Space presses the tuner button.
        foreach (var key in keys) _headless.Press(key);
        Assert.Equal(["pause", told], _told);
    }

    [Fact]
    public void Enter_presses_the_lit_choice_after_a_slider_was_moved()
    {
        _menu.Pause();
        _headless.Run(1);
        // The slider now has the focus, but Enter must still go to the lit choice, which is the
        // first one.
        _headless.Stage.Focus(_menu.Find<StringSlider>()!);
        _headless.Press(Key.Enter);
        Assert.Equal(["pause", "resume"], _told);
    }

    [Fact]
    public void Only_a_speed_chosen_by_the_player_is_reported()
    {
        // A speed set by code changes the label but must not come back as a notification. Only the
        // slider value below is reported, with 40.4 rounded to 40.
        _menu.SetGameSpeedBarPercentage(85);
        _menu.Pause();
        _headless.Run(1);
        Assert.Equal("85%", _headless.Stage.FindWords("85%")?.Words);
        Assert.Equal(["pause"], _told);
        var slider = _menu.Find<StringSlider>()!;
        slider.Value = 40.4f;
        Assert.Equal(["pause", "speed 40"], _told);
    }

    // Where the ball was released, and the value that is kept
    [Theory]
    [InlineData(300, 300)]
    [InlineData(450, 400)]
    [InlineData(30, -1)]
    public void The_delay_is_saved_when_the_ball_is_released(int picked, int kept)
    {
        _menu.Pause();
        _headless.Run(1);
        var delay = _menu.All().OfType<StringSlider>().Last();
        // The track lies between two insets, so a value sits at its share of the remaining width.
        // With Max 500, an inset of 10 and a width of 220, the value 300 is at 10 + .6 * 200 =
        // 130.
        var place = delay.ToStage(new(delay.Inset + picked / delay.Max * (delay.Size.Width - 2 * delay.Inset), delay.Size.Height / 2));
        _headless.Stage.Input.Down(place);
        _headless.Run(.5);
        // While the ball is held, the label follows it but the stored delay is still -1. Releasing
        // at 450 stores 400, and releasing at 30 leaves -1.
        Assert.Equal(-1, VadPlayerPrefs.GetInputDelay(""));
        Assert.NotNull(_headless.Stage.FindWords(picked + "\u00A0ms"));
        _headless.Stage.Input.Up(place);
        _headless.Step();
        Assert.Equal(kept, VadPlayerPrefs.GetInputDelay(""));
    }

    bool IPauseMenuDelegate.PauseMenuCanTogglePause() => _canPause;

    bool IPauseMenuDelegate.PauseMenuCanRestart() => true;

    bool IPauseMenuDelegate.PauseMenuGameIsPaused() => _isPaused;

    void IPauseMenuDelegate.PauseMenuDidPause() => Tell("pause", isPaused: true);

    void IPauseMenuDelegate.PauseMenuDidResume() => Tell("resume", isPaused: false);

    void IPauseMenuDelegate.PauseMenuDidRestart() => Tell("restart", _isPaused);

    void IPauseMenuDelegate.PauseMenuDidExit() => Tell("exit", _isPaused);

    void IPauseMenuDelegate.PauseMenuDidStartTimingTest() => Tell("latency", _isPaused);

    void IPauseMenuDelegate.PauseMenuDidPressTunerButton() => Tell("tuner", _isPaused);

    void IPauseMenuDelegate.PauseMenuDidChangeGameSpeed(int percentage) => Tell("speed " + percentage, _isPaused);

    /// <summary>
    /// Callers other than pause and resume pass the present _isPaused, so they leave the state as
    /// it is.
    /// </summary>
    private void Tell(string what, bool isPaused)
    {
        _told.Add(what);
        _isPaused = isPaused;
    }
}
