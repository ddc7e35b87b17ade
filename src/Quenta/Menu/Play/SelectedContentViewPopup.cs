using System.Collections;
using System.Numerics;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Menu;

/// <summary>
/// Opens a piece, lesson or exercise beside its card, plays its preview, and lets the player choose how to start it. The latest
/// request wins, even while the popup is still moving.
/// </summary>
public sealed class SelectedContentViewPopup : DetailPopup
{
    private const float SmallestTitle = .6f;
    private const float Bounce = 1.06f;
    private const float TimeToBounce = .2f;
    private const float RoomOfModes = 116;

    /// <summary>The button is almost as wide as the popup, so it can't grow by much.</summary>
    private const float BounceOfStart = 1.03f;

    private readonly PlayFlow _flow;
    private readonly ContentPreview _preview;
    private readonly Spotlight _light;
    private readonly SongArtView _art;
    private readonly EmblemView _emblem;
    private readonly Head _level = new("");
    private readonly Label _title = new("", Look.TypeTitle) { SmallestZoom = SmallestTitle };
    private readonly Label _about = new("", Look.TypeLabel) { Color = Look.TextSoft, MaxLines = 1 };
    private readonly PlayChoices _choices = new();
    private readonly TrainerChoices _training = new();
    private readonly QuietButton _results = new(Localized.String("TRAINING_SHOW_RESULTS", "Results"), Icon.ListChecks) { Ground = Ground.Panel, IsTall = true, Rest = 1 };
    private readonly StartButton _start = new(Localized.String("ACTION_GO", "Go"), Icon.Play) { Rest = 1 };
    private ContentOffer? _offer;
    private IContentOpener? _opener;
    private bool _isAside;
    private bool _isOnLeft;
    private SKSize _stoodIn;
    private FrameTask? _moving;

    public SelectedContentViewPopup(PlayFlow flow, ContentPreview preview, Spotlight light) : this(flow, preview, light, new SongArtView { Anchor = Anchor.Fill, ClipRadius = 0 }, new EmblemView { Anchor = Anchor.Fill, ClipRadius = 0 })
    {
    }

    private SelectedContentViewPopup(PlayFlow flow, ContentPreview preview, Spotlight light, SongArtView art, EmblemView emblem) : base(new View { Children = [art, emblem] })
    {
        (_flow, _preview, _light, _art, _emblem) = (flow, preview, light, art, emblem);
        // The spotlight darkens the page instead, and keeps it usable.
        Backdrop = new View();
        ContentView!.Cached = true;
        ContentView.Overflow = Look.Shadow.Reach;
        _choices.WayChanged = way => _start.Tone = VadColorUtility.GetPlayModeColor(way);
        _start.Clicked = Start;
        Heading = [_level, new Column { Grow = 1, Children = [_title, _about] }];
        _training.LevelChanged = ShowLevel;
        _results.Clicked = () => _flow.TrainingResults(_training.Trainer, _training.Mode);
        _start.Grow = 1;
        Body = [_choices, _training, new Row { Gap = Look.SpaceNear, Children = [_results, _start] }];
    }

    /// <summary>Hides the popup to make room for something that belongs to the piece, such as its drills, and brings it back.</summary>
    public bool IsAside
    {
        set
        {
            if (value == _isAside) return;
            _isAside = value;
            if (value) _preview.Stop();
            else Preview();
            Follow();
        }
    }

    /// <summary>Shows a trainer from the trainers' page, not one from the course.</summary>
    public bool HasTrainer => _offer is { Trainer: not null, Challenge: null };

    private bool IsWanted => _offer is not null && !_isAside;

    /// <param name="card">The card stays lit, and the popup opens beside it.</param>
    /// <param name="opener">The page to notify, for example when the piece is closed.</param>
    public void Open(ContentOffer offer, View? card = null, IContentOpener? opener = null)
    {
        if (_opener != opener) _opener?.ContentClosed();
        (_offer, _opener) = (offer, opener);
        _light.PointAt(card);
        _isAside = false;
        var (title, about) = offer.Title;
        _title.Text = RichText.Escape(title);
        // The name of a trainer is below its picture, where a second line has no room.
        _title.MaxLines = offer.Trainer is null ? 2 : 1;
        _about.Text = RichText.Escape(about);
        _art.Id = SongArt.NameOf(offer.Annotation);
        _art.Motif = offer.Song is null ? Motif.Strings : null;
        _art.Active = offer.Trainer is null;
        if (offer.Trainer is null) ShowPicture(Look.SizeBanner, nameIsBelow: false);
        _emblem.Active = _training.Active = offer.Trainer is not null;
        _results.Active = offer.Trainer is not null && offer.Challenge is null;
        _choices.Show(offer);
        if (offer.Trainer is { } trainer)
        {
            _emblem.Trainer = TrainerLook.Of(trainer.Type).Emblem;
            _start.Tone = Look.Action;
            _training.Show(trainer, offer.Challenge is null ? null : offer.Mode);
            // Without modes there is room for a larger picture.
            ShowPicture(_choices.Active || _training.HasModes ? Look.SizeEmblem : Look.SizeEmblem + RoomOfModes, nameIsBelow: true);
        }
        if (offer.Level > 0 || offer.Trainer is null) ShowLevel(offer.Level);
        Preview();
        if (isShowing) TrapsFocus = true;
        if (isShowing && !isAnimating) ContentView!.BounceUp(Bounce, TimeToBounce);
        Follow();
    }

    public override void OnCloseButtonPressed() => CloseButtonPressed();

    public void CloseButtonPressed()
    {
        if (_offer is null || !IsActive) return;
        Forget();
        TrapsFocus = false;
        Follow();
    }

    /// <summary>Closes at once, without an animation.</summary>
    public void Reset()
    {
        Forget();
        _isAside = false;
        Hide();
    }

    protected override bool IsStill => true;

    /// <summary>Adapts the position when the window's size changes.</summary>
    protected override void OnLateStep()
    {
        if (isShowing && !isAnimating && Size != _stoodIn) StandAside();
    }

    protected override bool OnKey(KeyPress key)
    {
        if (_offer is null) return false;
        if (key.Key != Key.Escape || !ContentViewIsActive()) return base.OnKey(key) || _opener?.KeyPassedOn(key) == true;
        // Works during the opening animation too: the popup then turns back.
        if (!key.IsRepeat) CloseButtonPressed();
        return true;
    }

    private void Preview()
    {
        if (_offer is not null) _preview.Play(_offer.Heard, _offer.Choice, looped: () => _start.BounceUp(BounceOfStart, TimeToBounce));
    }

    private void ShowLevel(int level)
    {
        _level.Active = level > 0;
        _art.Tone = _emblem.Tone = _level.Tone = Look.Level(Math.Max(1, level));
        _level.Text = level.ToString();
        _level.TextColor = Look.On(_level.Tone);
    }

    private void Forget()
    {
        var opener = _opener;
        (_offer, _opener) = (null, null);
        _preview.Stop();
        _light.PointAt(null);
        opener?.ContentClosed();
    }

    private void Start()
    {
        if (_offer is not { } offer) return;
        if (offer.Trainer is not null) _flow.Training(_training.Trainer, offer.Challenge, offer.Choice with { Mode = _training.Mode });
        else if (offer.Challenge is { } challenge) _flow.Challenge(challenge, offer.Choice);
        else _flow.Play(offer.Choice with { Mode = _choices.Mode, PlayMode = _choices.Way, Item = offer.Annotation, SongType = offer.SongType });
    }

    /// <summary>Moves the popup until it is where the latest request wants it.</summary>
    private void Follow()
    {
        if (_moving is null or { IsDone: true }) _moving = StartTask(Move());
    }

    private IEnumerator Move()
    {
        while (isShowing != IsWanted || (isShowing && (_isOnLeft != _light.IsOnRight || Math.Abs(ContentView!.Y - HeightOfFoot()) > Look.SpaceEdge)))
        {
            if (!IsWanted) yield return HideAnimatedCoroutine();
            else if (isShowing) yield return CrossOver();
            else
            {
                StandAside();
                yield return ShowAnimatedCoroutine();
            }
        }
    }

    /// <summary>Places the popup in the half of the page without the card, and lets it come in from that side.</summary>
    private void StandAside()
    {
        (_isOnLeft, _stoodIn) = (_light.IsOnRight, Size);
        animationMode = _isOnLeft ? VadPopupAnimationMode.LeftToRight : VadPopupAnimationMode.RightToLeft;
        ContentView!.Anchor = _isOnLeft ? Anchor.BottomLeft : Anchor.BottomRight;
        ContentView.X = _isOnLeft ? Look.SpaceEdge : -Look.SpaceEdge;
        ContentView.Width = Math.Min(Look.SizePopup, _light.Room - Look.SpaceEdge - Look.SpaceNear);
        Stage!.Arrange();
        ContentView.Y = HeightOfFoot();
        Stage.Arrange();
    }

    /// <summary>The popup's lower edge. In a tall window, it stays beside the card rather than at the far end of the page.</summary>
    private float HeightOfFoot()
    {
        var height = ContentView!.Measure(ContentView.Width).Height;
        var foot = Math.Max(Look.SizeBar + Look.SpaceGroup + height, _light.MiddleOfCard + height / 2);
        return Math.Min(foot, Size.Height - Look.SpaceGroup) - Size.Height;
    }

    private Tween CrossOver()
    {
        var content = ContentView!;
        var before = content.Bounds.Location;
        StandAside();
        content.Offset = new Vector2(before.X - content.Bounds.Left, before.Y - content.Bounds.Top);
        return Tween.Move(content, Vector2.Zero, Look.TimeMove);
    }
}
