using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>The pause menu. It doesn't pause anything itself: its delegate does, and knows whether the game is paused.</summary>
public sealed class PauseMenu : VadPopup
{
    internal const int Strings = 6;
    private const float BetweenChoices = .04f;

    /// <summary>Leaves room for the time in the narrowest window.</summary>
    private const float LongestTitle = 960;

    // The play line is slightly right of a tenth of the width. The foot of the neck takes its share of the height.
    private const float LineShare = .1f;
    private static readonly Anchor Neck = new(LineShare, 1 - GuitarNeck.Foot, LineShare, 1 - GuitarNeck.Foot);
    private static readonly Anchor RightOfNeck = Neck with { MinX = 1, MaxX = 1 };
    private static readonly float ChoiceX = Look.PlayLineX - LineShare * Stage.DesignSize.Width - Look.NoteWidth / 2;

    private readonly DelayChoice _delay = new();
    private readonly Label _song = new("", Look.TypeBody) { Color = Look.TextSoft, MaxLines = 1, MaxWidth = LongestTitle };
    private readonly Label _second = new("", Look.TypeBody) { Color = Look.TextSoft, Wrap = false };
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
        Localized.String("PAUSE_DELAY", "Delay"), Localized.String("PAUSE_DELAY_HELP", "Raise it if your hits count as late."), delay => Localized.Format("MILLISECONDS", "{0}\u00A0ms", $"{delay:0}"), new StringSlider { Max = DelayChoice.Longest, Step = 10 }));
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
                    Children = [new Label(Localized.String("PAUSE_TITLE", "Paused"), Look.TypeTitle), new Row { Children = [_song, _second] }],
                },
                _speed,
                _delaySetting,
            ],
        };
        Add(_notes);
        Add(_options);
    }

    public IPauseMenuDelegate? Delegate { get; set; }

    /// <summary>The player has changed an option. The run continues with this setup.</summary>
    public Action<RunSetup>? OptionsChanged { get => _options.Changed; set => _options.Changed = value; }

    /// <summary>The player has changed the delay.</summary>
    public Action? DelayChanged { get; set; }

    /// <summary>The options are open on top of the menu.</summary>
    public bool HasOptions => _options.isShowing;

    /// <summary>The view to hide while the menu is open. The rest of the page stays visible, but out of focus.</summary>
    public View Display { get; init; } = new();

    /// <summary>Returns the current setup. Called when the menu opens.</summary>
    public Func<RunSetup> Setup { get; init; } = static () => new RunSetup();

    /// <summary>Returns the current second of the piece, if there is a run. Called when the menu opens.</summary>
    public Func<int?>? Second { get; set; }

    private bool CanPause => Delegate?.PauseMenuCanTogglePause() ?? true;

    /// <summary>Call it when the game starts. Shows the current delay.</summary>
    public void DidBecomeActive()
    {
        // The last game may have ended while the menu was still closing.
        Hide();
        GameInfo.LoadInputDelay("drills");
        _delay.Begin();
        SetDetectionDelaySliderValue();
    }

    /// <summary>The player wants to pause. Does so if the game allows it.</summary>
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

    /// <summary>The player leaves the game. Fades out the menu, while the page stays out of focus.</summary>
    public void Leave()
    {
        LeaveNotes();
        ContentView!.Active = true;
        Tween.FadeOut(ContentView, Look.TimeMove);
    }

    /// <summary>Whether the player can choose the speed, which is only possible in riffs.</summary>
    public void SetSpeedSliderActive(bool active) => _speed.Active = active;

    /// <summary>Shows a speed set by the game, without reporting it back.</summary>
    public void SetGameSpeedBarPercentage(int percentage) => _speed.Show(percentage);

    /// <summary>Shows the current delay, for example after a latency test.</summary>
    public void SetDetectionDelaySliderValue()
    {
        _delaySetting.Show(DelayChoice.InForce);
        _delay.Pick(DelayChoice.InForce);
    }

    public override void OnCloseButtonPressed() => Resume();

    protected override bool IsStill => true;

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
                if (!key.IsRepeat) Resume();
                return true;
            case Key.Enter:
                // After moving a slider, the lit entry has lost the focus, but still looks as if Enter would choose it.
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

    /// <summary>The y position of a string in design pixels, from the foot of the neck.</summary>
    internal static float YOfString(int line) => -GuitarNeck.HeightOf(line) * World.Unit;

    private PauseChoice Choice(int line, string name, Icon icon, Action chosen) => new(name, icon)
    {
        Anchor = Neck, Pivot = new(0, .5f), X = ChoiceX, Y = YOfString(line), Opened = () => Open(line),
        // Ignore clicks while the menu is closing.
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
        var second = Second?.Invoke();
        _song.Text = RichText.Escape(SongTitle.Of(setup.Song.DisplyName).Alone);
        _second.Text = second is null ? "" : ", " + VadStringFormatter.TimeToMinutesAndSeconds(second.Value);
        if (isShowing) return;
        _speed.Max = setup.TargetTempo;
        // An entry that can't be used leaves its string empty.
        _restart.Active = Delegate?.PauseMenuCanRestart() ?? true;
        _tuner.Active = setup.Instrument is { Kind: Instrument.Guitar, IsOnScreen: false };
        // Notes on an on-screen instrument have no delay.
        _latencyTest.Active = _delaySetting.Active = !setup.Instrument.IsOnScreen;
        // All options are about the highway, which most pages of a lesson don't have.
        _optionsChoice.Active = second is not null && !setup.Instrument.IsVirtualGuitar;
        FadeIn();
        _notes.Active = true;
        Stage!.Focus(_choices[0]);
        for (var i = 0; i < _choices.Length; i++) RunIn(_choices[i], i * BetweenChoices);
    }

    /// <summary>Darkens and blurs the page, without its display.</summary>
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

    /// <summary>Slides an entry in from the right edge, along its string.</summary>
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
