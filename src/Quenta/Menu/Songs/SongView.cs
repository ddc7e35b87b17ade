/*
 * Shows a piece with its art, title, artist, length, icons, progress and achievements. A list
 * calls Configure whenever it gives the tile a piece, and sets highlighted and darkened as popups
 * open and close. Darkening is a tween that moves _darkness, which DrawOver paints on top of the
 * finished tile. While a preview plays, SongsController passes its time to ShowPreview at each
 * step.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Menu;

/// <summary>The tile of a piece, in all lists of the menu. Lists reuse it for other pieces.</summary>
public sealed class SongView : Tile
{
    private const float SmallestTitle = .8f;
    /// <summary>
    /// One surface serves all tiles, because the strength is passed with each call of Paint.
    /// </summary>
    private static readonly Surface Night = new(Look.GroundDeep) { Radius = Look.RadiusCard };

    private readonly SongArtView _art;
    private readonly PreviewClock _clock;
    private readonly Label _title = new("", Look.TypeHeading) { Grow = 1, MaxLines = 1, SmallestZoom = SmallestTitle };
    private readonly IconView _mode = new(null, Look.SizeIconSmall);
    private readonly Label _length = new("", Look.TypeLabel);
    private readonly IconView _style = new(null, Look.SizeIconSmall);
    private readonly Label _artist = new("", Look.TypeLabel) { MaxLines = 1 };
    private readonly Tail _progress = new() { Grow = 1 };
    private readonly Tail _rhythmProgress = new() { Grow = 1 };
    private readonly AchievementRow _achievements = new();
    /// <summary>
    /// Kept so that a new fade, or a new piece, can stop the one that is still running.
    /// </summary>
    private Tween? _darkening;
    private float _darkness;

    /// <summary>
    /// The art and the clock are needed both by the base constructor and by the fields, so they are
    /// created here and passed on; the base call can't read instance fields.
    /// </summary>
    public SongView() : this(new SongArtView(), new PreviewClock())
    {
    }

    private SongView(SongArtView art, PreviewClock clock) : base(new View { Width = Look.SizeArt, Children = [art, clock] })
    {
        _art = art;
        _clock = clock;
        Grow = 1;
        // The empty view that grows takes up the spare height, which pushes the progress row to
        // the bottom.
        Lines =
        [
            new Row
            {
                Gap = Look.SpaceNear, Align = Align.Center,
                Children = [_title, new Row { Gap = Look.SpaceTight, Align = Align.Center, Children = [_mode, _length, _style] }],
            },
            _artist,
            new View { Grow = 1 },
            new Row { Gap = Look.SpaceNear, Align = Align.Center, Children = [_progress, _rhythmProgress, _achievements] },
        ];
    }

    /// <summary>
    /// Null until the first call of Configure, which compares it with the new info to detect a
    /// change of piece.
    /// </summary>
    public SongViewInfo? songViewInfo { get; private set; }

    /// <summary>The popup of this tile is open.</summary>
    public bool highlighted
    {
        get => IsPicked;
        set
        {
            // There is no check for an unchanged value, so even setting false again deactivates
            // the clock. Configure uses this to clear the preview of the previous piece.
            IsPicked = value;
            _clock.Active = false;
            OnStateChanged();
        }
    }

    /// <summary>The tile is darkened, because the popup of another one is open.</summary>
    public bool darkened
    {
        get;
        set
        {
            // SongsController sets this on all visible tiles whenever the highlight moves. Without
            // this check, tiles that stay dark would restart their fade.
            if (field == value) return;
            field = value;
            _darkening?.Stop();
            // Start from the current darkness rather than from an end value, so that a fade
            // reversed halfway runs back from there without a jump.
            var (from, to) = (_darkness, value ? Look.Dimmed : 0);
            _darkening = Tween.Run(Look.TimeQuick, t => _darkness = from + (to - from) * t, Ease.SmoothStep, this);
        }
    }

    /// <summary>
    /// Call this before setting darkened, as SongsController does, because a new piece resets it.
    /// </summary>
    public void Configure(SongViewInfo info)
    {
        // If the piece is the same and only its progress is new, keep the state, because the tile may be open.
        if (info != songViewInfo)
        {
            highlighted = darkened = false;
            // Setting darkened to false has just started a fade if the tile was dark. Stop it and
            // clear the darkness at once, or the new piece would appear dark and fade in.
            _darkening?.Stop();
            _darkness = 0;
        }
        songViewInfo = info;
        var annotation = info.annotation;
        var (title, artist) = SongTitle.Of(annotation.Inline.DisplayName);
        _title.Text = RichText.Escape(title);
        // Empty words are dropped so that no separator stands alone: without an artist, a rhythm
        // tile shows just "Rhythm".
        _artist.Text = RichText.Escape(info.IsRhythm ? string.Join(" · ", new[] { artist, Localized.String("RHYTHM", "Rhythm") }.Where(word => word != "")) : artist);
        _length.Text = info.IsMelody || info.IsRhythm ? VadStringFormatter.TimeToMinutesAndSeconds(annotation.Duration) : "";
        Show(_mode, SongIcons.ModeOf(info.songDisplayType));
        Show(_style, SongIcons.StyleOf(info));
        Tone = _art.Tone = _clock.Tone = _progress.Tone = _rhythmProgress.Tone = _achievements.Tone = Look.Level(info.customLevel);
        _art.Id = SongArt.NameOf(annotation);

        var tracks = SongProgress.TracksOf(annotation, info.songDisplayType);
        _progress.Value = tracks[0].Progress.GetTrackProgress();
        // With a single track, the last one is also the first, so the second bar gets the same
        // value but stays hidden.
        _rhythmProgress.Active = tracks.Length > 1;
        _rhythmProgress.Value = tracks[^1].Progress.GetTrackProgress();
        // If the tile shows both tracks, the achievements are those of the melody, which TracksOf
        // puts first.
        _achievements.Achieved = [.. SongProgress.AchievementsOf(tracks[0].Score)];
    }

    public void ShowPreview(float seconds, float length) => _clock.Show(seconds, length);

    protected override void OnStateChanged()
    {
        // A picked tile gets the full second color, whatever the value of Light.
        _length.Color = _artist.Color = _mode.Tone = _style.Tone = Look.Blend(Look.TextSoft, Look.TextMuted, IsPicked ? 1 : Light);
        base.OnStateChanged();
    }

    protected override void DrawOver(SKCanvas canvas)
    {
        // On a dark background, this looks like a half-transparent tile, but is much faster to paint.
        if (_darkness > 0) Night.Paint(canvas, SKRect.Create(Size), _darkness);
        // The base class draws its own overlay only while the tile isn't picked.
        if (!IsPicked) base.DrawOver(canvas);
    }

    private static void Show(IconView view, Icon? icon)
    {
        view.Icon = icon;
        view.Active = icon is not null;
    }
}
