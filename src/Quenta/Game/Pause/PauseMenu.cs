using System.Collections;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>The pause menu. It pauses nothing itself: its delegate does, and knows whether the game is paused.</summary>
public sealed class PauseMenu : VadPopup
{
    internal const int Strings = 6;
    private const float BetweenChoices = .04f;

    // The play line stands at a tenth of the width, and a little further; the neck's foot has its share of the height.
    private const float LineShare = .1f;
    private static readonly Anchor Neck = new(LineShare, 1 - GuitarNeck.Foot, LineShare, 1 - GuitarNeck.Foot);
    private static readonly Anchor RightOfNeck = Neck with { MinX = 1, MaxX = 1 };
    private static readonly float ChoiceX = Look.PlayLineX - LineShare * Stage.DesignSize.Width - Look.NoteWidth / 2;

    private readonly DelayChoice _delay = new();
    private readonly Label _place = new("", Look.TypeBody) { Color = Look.TextSoft, Wrap = false };
    private readonly PauseStrings _strings = new() { Anchor = Anchor.Fill, Overflow = 0, SwingsFrom = Look.PlayLineX - Look.NoteWidth / 2 + PauseChoice.Length };
    private readonly View _notes = new() { Anchor = Anchor.Fill, Overflow = 0, Active = false };
    private readonly PauseChoice[] _choices;
    private readonly PauseChoice _restart;
    private readonly PauseChoice _tuner;
    private readonly PauseChoice _optionsChoice;
    private readonly PauseChoice _latencyTest;
    private readonly PauseSetting _speed = OnString(1, new PauseSetting(
        Localized.String("PAUSE_SPEED", "Speed"), Localized.String("PAUSE_SPEED_HELP", "Goes up while you play well."), VadStringFormatter.Percent, new StringSlider { Min = 25, Max = 100, Step = 5 }));
    private readonly PauseSetting _delaySetting = OnString(4, new PauseSetting(
        Localized.String("PAUSE_DELAY", "Delay"), Localized.String("PAUSE_DELAY_HELP", "Raise it if your hits count as late."), delay => $"{delay:0}\u00A0ms", new StringSlider { Max = DelayChoice.Longest, Step = 10 }));
    private readonly GameOptionsPopup _options = new();

    public PauseMenu()
    {
        Backdrop = new OutOfFocus();
        onHidden = () =>
        {
            _notes.Active = false;
            Tween.Fade(Display, 1, Look.TimeQuick);
        };
        _choices =
        [
            Choice(0, Localized.String("PAUSE_RESUME", "Resume"), Icon.Play, Resume),
            _restart = Choice(1, Localized.String("PAUSE_RESTART", "Restart"), Icon.Restart, Restart),
            _tuner = Choice(2, Localized.String("TUNER_TITLE", "Tuner"), Icon.TuningFork, OpenTuner),
            _optionsChoice = Choice(3, Localized.String("GAME_OPTIONS_TITLE", "Options"), Icon.Sliders, OpenOptions),
            _latencyTest = Choice(4, Localized.String("LATENCY_TEST", "Latency test"), Icon.Waveform, StartTimingTest),
            Choice(5, Localized.String("PAUSE_EXIT", "Exit"), Icon.SignOut, Exit),
        ];
        _notes.Children = _choices;
        _speed.Changed = percentage => Delegate?.PauseMenuDidChangeGameSpeed(percentage);
        _delaySetting.Changed = _delay.Pick;
        _options.TimingTest = () =>
        {
            _options.Hide();
            StartTimingTest();
        };
        ContentView = new View
        {
            Anchor = Anchor.Fill, Overflow = 0,
            Children =
            [
                new PauseStrings.Shade(),
                _strings,
                new Column
                {
                    Anchor = Neck, Pivot = new(0, 1), X = ChoiceX, Y = Look.NeckTop - Look.NeckFoot - Look.SpaceSection,
                    Children = [new Label(Localized.String("PAUSE_TITLE", "Paused"), Look.TypeTitle), _place],
                },
                _speed,
                _delaySetting,
            ],
        };
        Add(_notes);
        Add(_options);
    }

    public IPauseMenuDelegate? Delegate { get; set; }

    /// <summary>The player has switched an option: the run goes on with this.</summary>
    public Action<RunSetup>? OptionsChanged { get => _options.Changed; set => _options.Changed = value; }

    /// <summary>The player has set another delay.</summary>
    public Action? DelayChanged { get; set; }

    /// <summary>The options lie over the menu.</summary>
    public bool HasOptions => _options.isShowing;

    /// <summary>What gives way to the menu, while the rest of the page stays in sight out of focus.</summary>
    public View Display { get; init; } = new();

    /// <summary>What is played; asked when the menu opens.</summary>
    public Func<RunSetup> Setup { get; init; } = static () => new RunSetup();

    /// <summary>Second of the piece at which the run stands, if there is one; asked when the menu opens.</summary>
    public Func<int?>? Second { get; set; }

    private bool CanPause => Delegate?.PauseMenuCanTogglePause() ?? true;

    /// <summary>The game begins, with the delay in force.</summary>
    public void DidBecomeActive()
    {
        // The last game may have ended before it was gone.
        Hide();
        GameInfo.LoadInputDelay("drills");
        _delay.Begin();
        SetDetectionDelaySliderValue();
    }

    /// <summary>Pauses if the game can be paused now, as the player's wish.</summary>
    public void OnPauseButtonPresed()
    {
        if (CanPause) Pause();
    }

    /// <summary>Pauses the game, and shows the menu.</summary>
    public void Pause()
    {
        ShowMenu();
        if (Delegate?.PauseMenuGameIsPaused() == true) return;
        ScreenSleepManager.Instance.SetSleepTimeoutToSystem(0);
        Log("game_pause_game");
        Delegate?.PauseMenuDidPause();
    }

    public void Resume()
    {
        ScreenSleepManager.Instance.SetSleepTimeoutToNever();
        Delegate?.PauseMenuDidResume();
        if (!isShowing) return;
        Hide();
        LeaveNotes();
    }

    /// <summary>The player leaves: the menu is seen to go, before a page that stays out of focus.</summary>
    public void Leave()
    {
        LeaveNotes();
        ContentView!.Active = true;
        Tween.FadeOut(ContentView, Look.TimeMove);
    }

    /// <summary>Whether the speed can be chosen: in riffs only.</summary>
    public void SetSpeedSliderActive(bool active) => _speed.Active = active;

    /// <summary>Takes over a speed that the game has chosen, without telling the game of it.</summary>
    public void SetGameSpeedBarPercentage(int percentage) => _speed.Show(percentage);

    /// <summary>Shows the delay in force, as after a latency test.</summary>
    public void SetDetectionDelaySliderValue()
    {
        _delaySetting.Show(DelayChoice.InForce);
        _delay.Pick(DelayChoice.InForce);
    }

    public override void OnCloseButtonPressed() => Resume();

    protected override void OnStep()
    {
        if (!_delaySetting.IsHeld && _delay.Keep()) DelayChanged?.Invoke();
    }

    protected override bool OnKey(KeyPress key)
    {
        if (!isShowing) return false;
        switch (key.Key)
        {
            case Key.Space:
                Resume();
                return true;
            case Key.Enter:
                // A slider took the focus, and the lit choice still looks as if Enter pressed it.
                if (!key.IsRepeat) Array.Find(_choices, choice => choice.IsOpen)!.Click();
                return true;
            case Key.Up or Key.Down:
                var usable = _choices.Where(choice => choice.Active).ToList();
                var next = usable.FindIndex(choice => choice.IsOpen) + (key.Key == Key.Down ? 1 : -1);
                Stage!.Focus(usable[(next + usable.Count) % usable.Count]);
                return true;
            default:
                return base.OnKey(key);
        }
    }

    /// <summary>Height of a string in design pixels, from the foot of the neck.</summary>
    internal static float YOfString(int line) => -GuitarNeck.HeightOf(line) * World.Unit;

    private PauseChoice Choice(int line, string name, Icon icon, Action chosen) => new(name, icon)
    {
        Anchor = Neck, Pivot = new(0, .5f), X = ChoiceX, Y = YOfString(line), Opened = () => Open(line),
        // On their way out they do nothing.
        Clicked = () =>
        {
            if (isShowing) chosen();
        },
    };

    private static PauseSetting OnString(int line, PauseSetting setting)
    {
        setting.Anchor = RightOfNeck;
        setting.Pivot = new(1, .5f);
        setting.X = -Look.SpaceEdge;
        setting.Y = YOfString(line);
        return setting;
    }

    private void ShowMenu()
    {
        var setup = Setup();
        _place.Text = RichText.Escape(SongTitle.Of(setup.Song.DisplyName).Alone) + (Second?.Invoke() is { } second ? ", " + VadStringFormatter.TimeToMinutesAndSeconds(second) : "");
        if (isShowing) return;
        _speed.Max = setup.TargetTempo;
        // A choice that can't be used leaves its string empty.
        _restart.Active = Delegate?.PauseMenuCanRestart() ?? true;
        _tuner.Active = setup.Instrument is { Kind: Instrument.Guitar, IsOnScreen: false };
        // What is touched on the screen is known at once.
        _latencyTest.Active = _delaySetting.Active = !setup.Instrument.IsOnScreen;
        _optionsChoice.Active = !setup.Instrument.IsVirtualGuitar;
        FadeIn();
        _notes.Active = true;
        Stage!.Focus(_choices[0]);
        for (var i = 0; i < _choices.Length; i++) RunIn(_choices[i], i * BetweenChoices);
    }

    /// <summary>The page goes dark and out of focus, without its display.</summary>
    private void FadeIn()
    {
        Display.Visible = false;
        Show();
        Display.Visible = true;
        Tween.Fade(Display, 0, Look.TimeQuick);
        Backdrop!.Alpha = ContentView!.Alpha = 0;
        Tween.Fade(Backdrop, 1, Look.TimeMove);
        Tween.Fade(ContentView, 1, Look.TimeQuick);
    }

    private void Open(int line)
    {
        foreach (var choice in _choices) choice.IsOpen = choice == _choices[line];
        _strings.Pluck(line);
    }

    /// <summary>In from the right edge, along the string.</summary>
    private void RunIn(PauseChoice choice, float delay)
    {
        Tween.StopAll(choice);
        choice.Offset = new(Size.Width, 0);
        Tween.Move(choice, default, Look.TimeMove).After(delay);
    }

    private void LeaveNotes()
    {
        _notes.Active = true;
        foreach (var choice in _choices) Tween.Move(choice, new(-Size.Width / 2, 0), Look.TimeMove).Then(() => _notes.Active = isShowing);
    }

    private void Restart()
    {
        Log("game_restart_game");
        if (Delegate?.PauseMenuGameIsPaused() == true) Resume();
        Delegate?.PauseMenuDidRestart();
    }

    private void OpenTuner()
    {
        if (CanPause) Delegate?.PauseMenuDidPressTunerButton();
    }

    private void OpenOptions()
    {
        if (!CanPause) return;
        VadFirebase.LogEvent("game_show_options");
        _options.Setup = Setup();
        _options.ShowAnimated();
    }

    private void StartTimingTest()
    {
        ScreenSleepManager.Instance.SetSleepTimeoutToNever();
        VadFirebase.LogEvent("start_timing_test");
        Delegate?.PauseMenuDidStartTimingTest();
    }

    private void Exit()
    {
        if (!CanPause) return;
        Log("game_exit_game");
        Delegate?.PauseMenuDidExit();
    }

    private void Log(string what) => VadFirebase.LogEvent(what, "annotation_id", Setup().Song.Id);
}
