using System.Collections;
using System.Numerics;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Menu;

/// <summary>
/// Opens a piece, a lesson or an exercise beside its card: it is heard at once, and starts in the way that the player chooses. Of
/// several requests the last one holds, also while the popup still moves.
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
    private readonly Label _title = new("", Look.TypeTitle) { MaxLines = 1, SmallestZoom = SmallestTitle };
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
        // The spotlight brings the night, and leaves the page in use.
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

    /// <summary>Makes room for something that belongs to the piece, such as its drills, and comes back.</summary>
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

    /// <summary>It shows a trainer that was picked among all of them.</summary>
    public bool HasTrainer => _offer is { Trainer: not null, Challenge: null };

    private bool IsWanted => _offer is not null && !_isAside;

    /// <param name="card">Stays in the light, and the popup stands beside it.</param>
    /// <param name="opener">Hears of what becomes of the piece.</param>
    public void Open(ContentOffer offer, View? card = null, IContentOpener? opener = null)
    {
        if (_opener != opener) _opener?.ContentClosed();
        (_offer, _opener) = (offer, opener);
        _light.PointAt(card);
        _isAside = false;
        var (title, about) = offer.Title;
        _title.Text = RichText.Escape(title);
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
            // A trainer without modes has room for a larger picture.
            ShowPicture(_choices.Active || _training.HasModes ? Look.SizeEmblem : Look.SizeEmblem + RoomOfModes, nameIsBelow: true);
        }
        if (offer.Level > 0 || offer.Trainer is null) ShowLevel(offer.Level);
        Preview();
        if (isShowing && !isAnimating) ContentView!.BounceUp(Bounce, TimeToBounce);
        Follow();
    }

    public override void OnCloseButtonPressed() => CloseButtonPressed();

    public void CloseButtonPressed()
    {
        if (_offer is null || !IsActive) return;
        Forget();
        Follow();
    }

    /// <summary>Is gone at once, and forgets what it showed.</summary>
    public void Reset()
    {
        Forget();
        _isAside = false;
        Hide();
    }

    protected override bool IsStill => true;

    /// <summary>In a window of another size there is another place.</summary>
    protected override void OnLateStep()
    {
        if (isShowing && !isAnimating && Size != _stoodIn) StandAside();
    }

    protected override bool OnKey(KeyPress key)
    {
        if (key.Key != Key.Escape || !ContentViewIsActive()) return base.OnKey(key) || _opener?.KeyPassedOn(key) == true;
        // Also on its way: it turns back by itself.
        CloseButtonPressed();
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

    /// <summary>Moves until the popup is where it is wanted.</summary>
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

    /// <summary>Leaves the picked card in sight: stands in the other half of the page, and comes from there.</summary>
    private void StandAside()
    {
        (_isOnLeft, _stoodIn) = (_light.IsOnRight, Size);
        animationMode = _isOnLeft ? VadPopupAnimationMode.LeftToRight : VadPopupAnimationMode.RightToLeft;
        ContentView!.Anchor = _isOnLeft ? Anchor.BottomLeft : Anchor.BottomRight;
        ContentView.X = _isOnLeft ? Look.SpaceEdge : -Look.SpaceEdge;
        ContentView.Width = Math.Min(Look.SizePopup, _light.Room - Look.SpaceEdge - Look.SpaceGroup);
        Stage!.Arrange();
        ContentView.Y = HeightOfFoot();
        Stage.Arrange();
    }

    /// <summary>In a tall window the popup stands beside the card, not at the far end. From the lower edge.</summary>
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
