using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>
/// The upper row of the game: pause, spoken instructions, title and time, "Listen again", the speed, and Go. Enter presses Go, and L
/// presses "Listen again".
/// </summary>
public sealed class GamePreahearSongOverlay : View
{
    private const float VoiceDelay = .2f;
    private const float TimeToRead = 8;

    /// <summary>Seconds left at which a countdown turns red.</summary>
    private const int Soon = 20;

    /// <summary>The distance from the pause button to the end of the judgments, which reach up to this row above a staff.</summary>
    private const float RoomForWords = 160;

    private readonly IconButton _pause = new(Icon.Pause) { Name = "Pause", Shortcut = Key.Escape };
    private readonly View _words = new() { Width = RoomForWords, Active = false };
    private readonly IconButton _back = new(Icon.CaretLeft) { Name = "Back", Active = false };
    private readonly VoiceButton _voice = new();
    private readonly GameTunerWarning _outOfTune = new();
    private readonly Row _mode = new();
    private readonly Label _seconds = new("", Look.TypeTitle) { Wrap = false };
    private readonly Row _countdown;
    private readonly Label _title = new("", Look.TypeHeading with { LineHeight = 1 }) { TextAlign = Align.Center, MaxLines = 2, Balanced = true, SmallestZoom = .7f };
    private readonly Label _time = new("", Look.TypeLabel) { TextAlign = Align.Center, Color = Look.TextSoft, Wrap = false };
    private readonly QuietButton _listen = new(Localized.String("LISTEN_AGAIN", "Listen again"), Icon.Ear) { Shortcut = Key.L };
    private readonly SpeedButton _speed = new();
    private readonly StartButton _go = new(" ") { Height = Look.SizeControl, Width = Look.SizeGo, FocusRadius = Look.RadiusControl };
    private readonly Column _middle;
    private FrameTask? _advice;
    private bool _isOutOfTune;
    private int _currentSeconds = -1;
    private int _maxSeconds;
    private int? _left;

    public GamePreahearSongOverlay()
    {
        Anchor = Anchor.TopEdge;
        Height = Look.SizeControl;
        Margin = new Edges(Look.SpaceEdge, Look.SpaceTop, Look.SpaceEdge, 0);
        _voice.Ended = () => BounceGoButton(showHighlight: false);
        // The highway or a bright staff may start behind the text.
        _voice.Line.Background = new Surface(Look.GroundDeep) { Radius = Look.RadiusSmall };
        _pause.Clicked = () => PausePressed?.Invoke();
        _outOfTune.Clicked = () => TunerPressed?.Invoke();
        _speed.Clicked = () => SpeedPressed?.Invoke();
        _go.Clicked = _listen.Clicked = () => GoPressed?.Invoke();
        Children =
        [
            new Row
            {
                Anchor = Anchor.Fill, Gap = Look.SpacePart, Align = Align.Center,
                Children =
                [
                    new Row { Gap = Look.SpaceNear, Align = Align.Center, Children = [_pause, _words, _back, _voice, _outOfTune, _mode, _countdown = new Row { Gap = Look.SpaceTight, Align = Align.Center, Active = false, Children = [new IconView(Icon.Clock, Look.SizeIcon), _seconds] }] },
                    _middle = new Column { Grow = 1, Gap = Look.SpaceHair, Align = Align.Center, Children = [_title, _time] },
                    new Row { Gap = Look.SpaceNear, Children = [_listen, _speed, _go] },
                ],
            },
            _voice.Line,
        ];
        OfferGo(isOffered: true);
    }

    /// <summary>Called for Go, "NEXT" and "Listen again".</summary>
    public Action? GoPressed { get; set; }

    public Action? PausePressed { get; set; }

    public Action? TunerPressed { get; set; }

    /// <summary>Leads to the previous page of a lesson. Null hides the button.</summary>
    public Action? BackPressed
    {
        set
        {
            _back.Clicked = value;
            _back.Active = value is not null;
        }
    }

    /// <summary>Called when the player clicks the speed, which can be changed in the pause menu.</summary>
    public Action? SpeedPressed { get; set; }

    /// <summary>The mode in which the piece is played.</summary>
    public GameMode Mode
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            _mode.Children = value == GameMode.Normal ? [] : [new Chip(GameModes.NameOf(value), Icon.Of(value))];
        }
    }

    /// <summary>Shows a hint in place of the time, for games without a piece.</summary>
    public void SetHint(string hint) => (_time.Text, _currentSeconds, _maxSeconds) = (hint, -1, -1);

    /// <summary>Adapts to the instrument: letter keys play on-screen instruments, and above a staff, the moon may be behind the buttons.</summary>
    public void FitTo(PlayerInstrument instrument)
    {
        _listen.Shortcut = instrument.IsOnScreen ? Key.Other : Key.L;
        _words.Active = instrument.IsStandardNotation;
        _listen.Ground = instrument.IsStandardNotation ? Ground.Art : Ground.Night;
    }

    /// <summary>Resets everything before a new run.</summary>
    public void resetAllVariablesForReloadScene()
    {
        _advice?.Stop();
        _voice.Forget();
        BackPressed = null;
        _outOfTune.Active = _isOutOfTune = false;
        Mode = GameMode.Normal;
        SetTime(0, 0);
        SetCountdown(null);
    }

    /// <summary>Shows the name of the piece. <paramref name="tgActive"/> is true while the player listens to it.</summary>
    public void ShowWithTitle(string title, bool tgActive)
    {
        _title.Text = RichText.Escape(title);
        if (!tgActive) _voice.Stop();
        OfferGo(tgActive);
    }

    /// <summary>The piece is passed, so Go becomes "NEXT".</summary>
    public void SetActionButtonNext()
    {
        OfferGo(isOffered: true);
        _go.Tone = Look.Success;
        _go.Text = Localized.String("ACTION_NEXT", "NEXT");
        _go.Icon = null;
        _go.IconAfter = Icon.CaretRight;
        Fit();
        BounceGoButton(showHighlight: false);
    }

    /// <summary>Hides Go where it has no function, as in Play.</summary>
    public void SetActiceGoButton(bool active)
    {
        _go.Active = active;
        _listen.Active &= active;
        Fit();
    }

    /// <summary>Draws attention to Go, more so with <paramref name="showHighlight"/>.</summary>
    public void BounceGoButton(bool showHighlight)
    {
        _go.Bounce(showHighlight ? 1.3f : 1.08f);
    }

    /// <summary>Offers the tuner while the instrument sounds out of tune.</summary>
    public void WarnOfTuning(bool shouldTune)
    {
        if (_isOutOfTune == shouldTune) return;
        _isOutOfTune = shouldTune;
        if (shouldTune) _outOfTune.ShowAnimated();
        else _outOfTune.HideAnimated();
    }

    /// <summary>Shows the speed. A gain rises into it.</summary>
    public void SetSpeed(int percentage, int gain) => _speed.Show(percentage, gain);

    /// <summary>Hides the speed if the player can't change it.</summary>
    public void SetSpeedActive(bool active)
    {
        _speed.Active = active;
        Fit();
    }

    /// <summary>Can be called every frame, because it does nothing if the time is the same.</summary>
    public void SetTime(int currentSeconds, int maxSeconds)
    {
        if (_currentSeconds == currentSeconds && _maxSeconds == maxSeconds) return;
        (_currentSeconds, _maxSeconds) = (currentSeconds, maxSeconds);
        _time.Text = $"<b><color=white>{VadStringFormatter.TimeToMinutesAndSeconds(currentSeconds)}</color></b> / {VadStringFormatter.TimeToMinutesAndSeconds(maxSeconds)}";
    }

    /// <summary>Shows the seconds that the player has left, or hides the countdown.</summary>
    public void SetCountdown(int? seconds)
    {
        if (_left == seconds) return;
        _left = seconds;
        _countdown.Active = seconds is not null;
        _seconds.Text = seconds < Soon ? $"<color=red>{seconds}" : $"{seconds}";
    }

    /// <summary>Plays the spoken instruction, or none if the path is empty.</summary>
    public void SetPlayInstructionAudio(string path)
    {
        // The words of the voice replace the advice.
        _advice?.Stop();
        _voice.Say(path, this, VoiceDelay);
    }

    /// <summary>Shows short advice below the title.</summary>
    public void Advise(string words)
    {
        _advice?.Stop();
        _advice = StartTask(Show());

        IEnumerator Show()
        {
            _voice.Line.Text = words;
            // The pause menu covers it.
            var end = VadGameTime.TimeWithoutPause() + TimeToRead;
            yield return Wait.Until(() => VadGameTime.TimeWithoutPause() > end);
            _voice.Line.Text = "";
        }
    }

    /// <summary>Points to "Listen again", for players who have forgotten the notes or haven't found them by ear.</summary>
    public void AdviseToListen()
    {
        if (!_listen.IsActive) return;
        Advise(Localized.Format("LISTEN_AGAIN_ADVICE", "To hear the notes again, press “{0}”.", _listen.Text));
        _listen.Bounce(1.15f);
    }

    /// <summary>The spoken instruction pauses together with the game.</summary>
    public void SetPaused(bool isPaused) => _voice.SetPaused(isPaused);

    public bool VoiceIsPlaying() => _voice.IsSpeaking;

    /// <summary>There is a text below the title: advice, or the words of the voice.</summary>
    public bool HasWords => _voice.Line.Active;

    protected override bool OnKey(KeyPress key)
    {
        if (key.Key != Key.Space) return false;
        _pause.Click();
        return true;
    }

    /// <summary>Centers the title on the screen, as far as the buttons on both sides allow.</summary>
    protected override void LayoutChildren()
    {
        base.LayoutChildren();
        var free = Math.Max(0, _middle.Size.Width - Math.Max(_title.Size.Width, _time.Size.Width)) / 2;
        _middle.Offset = new(Math.Clamp(Size.Width / 2 - _middle.Bounds.MidX, -free, free), 0);
    }

    /// <summary>Highlights Go while the player listens. After that, it is inactive, and "Listen again" appears.</summary>
    private void OfferGo(bool isOffered)
    {
        _go.Tone = Look.Action;
        _go.Text = Localized.String("ACTION_GO", "Go");
        _go.Icon = Icon.Play;
        _go.IconAfter = null;
        _go.Shines = _go.Usable = isOffered;
        _listen.Active = !isOffered;
        Fit();
    }

    /// <summary>Makes Go wide enough for its text.</summary>
    private void Fit()
    {
        _go.Width = float.NaN;
        _go.Width = Math.Max(Look.SizeGo, _go.Measure(Stage.DesignSize.Width).Width);
    }
}
