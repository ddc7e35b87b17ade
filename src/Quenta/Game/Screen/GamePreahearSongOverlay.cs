using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>
/// The upper row of every game: pause, the spoken instruction, title and time, "Listen again", the speed, and Go. Enter presses
/// Go, and L "Listen again".
/// </summary>
public sealed class GamePreahearSongOverlay : View
{
    private const float VoiceDelay = .2f;
    private const float TimeToRead = 8;

    /// <summary>Seconds left at which a countdown turns red.</summary>
    private const int Soon = 20;

    /// <summary>From the pause button to where the play line's words end on a sheet, which reaches up to this row.</summary>
    private const float RoomForWords = 160;

    private readonly IconButton _pause = new(Icon.Pause) { Name = "Pause", Shortcut = Key.Escape };
    private readonly View _words = new() { Width = RoomForWords, Active = false };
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
        // The highway or a bright sheet may begin there.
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
                    new Row { Gap = Look.SpaceNear, Align = Align.Center, Children = [_pause, _words, _voice, _outOfTune, _mode, _countdown = new Row { Gap = Look.SpaceTight, Align = Align.Center, Active = false, Children = [new IconView(Icon.Clock, Look.SizeIcon), _seconds] }] },
                    _middle = new Column { Grow = 1, Gap = Look.SpaceHair, Align = Align.Center, Children = [_title, _time] },
                    new Row { Gap = Look.SpaceNear, Children = [_listen, _speed, _go] },
                ],
            },
            _voice.Line,
        ];
        OfferGo(isOffered: true);
    }

    /// <summary>Go, "NEXT" or "Listen again".</summary>
    public Action? GoPressed { get; set; }

    public Action? PausePressed { get; set; }

    public Action? TunerPressed { get; set; }

    /// <summary>The speed: it is chosen in the pause menu.</summary>
    public Action? SpeedPressed { get; set; }

    /// <summary>How the piece is to be mastered.</summary>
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

    /// <summary>Stands in place of the time until that is set, where there is no piece that could be over.</summary>
    public void SetHint(string hint) => (_time.Text, _currentSeconds, _maxSeconds) = (hint, -1, -1);

    /// <summary>Letters play the instruments on the screen, and a moon may stand behind the buttons of a piano's sheet.</summary>
    public void FitTo(PlayerInstrument instrument)
    {
        _listen.Shortcut = instrument.IsOnScreen ? Key.Other : Key.L;
        _words.Active = instrument.IsStandardNotation;
        _listen.Ground = instrument.IsStandardNotation ? Ground.Art : Ground.Night;
    }

    /// <summary>Before every run: nothing of the last one is left.</summary>
    public void resetAllVariablesForReloadScene()
    {
        _advice?.Stop();
        _voice.Forget();
        _outOfTune.Active = _isOutOfTune = false;
        Mode = GameMode.Normal;
        SetTime(0, 0);
        SetCountdown(null);
    }

    /// <summary>Names the piece; <paramref name="tgActive"/> says whether it is heard now.</summary>
    public void ShowWithTitle(string title, bool tgActive)
    {
        _title.Text = RichText.Escape(title);
        if (!tgActive) _voice.Stop();
        OfferGo(tgActive);
    }

    /// <summary>The piece is passed: Go becomes "NEXT".</summary>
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

    /// <summary>Off where there is nothing to go for, as in Play.</summary>
    public void SetActiceGoButton(bool active)
    {
        _go.Active = active;
        _listen.Active &= active;
        Fit();
    }

    /// <summary>Asks to be pressed, the more so with <paramref name="showHighlight"/>.</summary>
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

    /// <summary>Shows the speed; a gain rises into it.</summary>
    public void SetSpeed(int percentage, int gain) => _speed.Show(percentage, gain);

    /// <summary>Off where the speed can't be chosen.</summary>
    public void SetSpeedActive(bool active)
    {
        _speed.Active = active;
        Fit();
    }

    /// <summary>Asked for every frame; costs nothing while it stays the same.</summary>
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

    /// <summary>The voice that says how to play, or none when the path is empty.</summary>
    public void SetPlayInstructionAudio(string path)
    {
        // Its words stand where the advice does.
        _advice?.Stop();
        _voice.Say(path, this, VoiceDelay);
    }

    /// <summary>Says something in passing, below the title.</summary>
    public void Advise(string words)
    {
        _advice?.Stop();
        _advice = StartTask(Show());

        IEnumerator Show()
        {
            _voice.Line.Text = words;
            yield return Wait.Seconds(TimeToRead);
            _voice.Line.Text = "";
        }
    }

    /// <summary>Points to the way out for who has forgotten what to play, or hasn't found it by ear.</summary>
    public void AdviseToListen()
    {
        if (!_listen.IsActive) return;
        Advise(_listen.Text);
        _listen.Bounce(1.15f);
    }

    public bool VoiceIsPlaying() => _voice.IsSpeaking;

    /// <summary>Below the title stands an advice, or what the voice says.</summary>
    public bool HasWords => _voice.Line.Active;

    protected override bool OnKey(KeyPress key)
    {
        if (key.Key != Key.Space) return false;
        _pause.Click();
        return true;
    }

    /// <summary>The title stands in the middle of the screen; a long one goes as far as the buttons at both sides let it.</summary>
    protected override void LayoutChildren()
    {
        base.LayoutChildren();
        var free = Math.Max(0, _middle.Size.Width - Math.Max(_title.Size.Width, _time.Size.Width)) / 2;
        _middle.Offset = new(Math.Clamp(Size.Width / 2 - _middle.Bounds.MidX, -free, free), 0);
    }

    /// <summary>Go is the light of the screen while the piece is heard. Pressed, it rests, and the piece can be heard again.</summary>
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

    /// <summary>Go is as wide as its word asks for.</summary>
    private void Fit()
    {
        _go.Width = float.NaN;
        _go.Width = Math.Max(Look.SizeGo, _go.Measure(Stage.DesignSize.Width).Width);
    }
}
