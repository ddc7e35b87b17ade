/*
 * Draws one step of a day as a card with a picture, title, level, icons, a bar, and the values
 * before and after. The constructor builds the layout once, and Configure fills the same views
 * from a DayStep, so one cell can show different steps in turn. GrownTail paints the old part of
 * the bar over the whole.
 */
using Quenta.Content;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Friends;

/// <summary>A piece or a trainer with the player's progress on it.</summary>
internal sealed class ChallengeCell : View
{
    public const float CellHeight = 99;
    private const float PictureSize = 83;
    private static readonly SKColor Before = new(0xFF777777), Arrow = new(0xFF555555);

    /// <summary>
    /// Art, emblem, level badge and completion mark share one square; Configure decides which of
    /// them are active.
    /// </summary>
    private readonly SongArtView _art = new() { Width = PictureSize, Height = PictureSize };
    private readonly EmblemView _emblem = new() { Width = PictureSize, Height = PictureSize };
    private readonly BadgeView _levelUp = new(PictureSize * 3 / 4) { Kind = BadgeKind.Level, Anchor = Anchor.Middle };
    private readonly Mark _done = new();
    private readonly Label _title = new("", Look.TypeHeading) { MaxLines = 1, SmallestZoom = .7f };
    private readonly Label _about = new("", Look.TypeLabel) { Color = Look.TextMuted, MaxLines = 1 };
    private readonly Head _level = new("", Look.SizeHeadSmall) { Anchor = Anchor.Middle };
    private readonly View _kind = new() { Width = Look.SizeChip, Height = Look.SizeChip };
    private readonly IconView _kindIcon = new(null, Look.SizeIconSmall) { Anchor = Anchor.Middle };
    private readonly IconView _mode = new() { Anchor = Anchor.Middle };
    private readonly IconView _screen = new(Icon.HandPointing, Look.SizeIconSmall) { Tone = Look.TextMuted };
    private readonly GrownTail _tail = new() { Width = 300 };
    private readonly Label _before = new("", Look.TypeStrong) { Color = Before, Wrap = false };
    private readonly Label _arrow = new("→", Look.TypeStrong) { Color = Arrow, Wrap = false };
    private readonly Label _now = new("", Look.TypeStrong) { Wrap = false };

    public ChallengeCell()
    {
        _kind.Add(_kindIcon);
        Add(new Row
        {
            Anchor = Anchor.Fill, Background = Surface.Card, Gap = Look.SpacePart, Align = Align.Center, Padding = new Edges(Look.SpaceTight, 0, Look.SpaceGroup, 0),
            Children =
            [
                new View { Width = PictureSize, Height = PictureSize, Children = [_art, _emblem, _levelUp, _done] },
                new Column { Grow = 1, Children = [_title, _about] },
                _screen,
                new View { Width = Look.SizeHeadSmall, Height = PictureSize, Children = [_level] },
                _kind,
                new View { Width = Look.SizeChip, Height = Look.SizeChip, Children = [_mode] },
                _tail,
                new Row { Width = 176, Gap = Look.SpaceTight, Justify = Justify.End, Children = [_before, _arrow, _now] },
            ],
        });
    }

    /// <summary>
    /// Sets every property that depends on the step, even if its value is empty or zero, because
    /// the views would otherwise keep what the previous step left in them.
    /// </summary>
    public void Configure(DayStep step)
    {
        var tone = Look.Level(step.Level);
        // A piece shows its art and a trainer its emblem. A level-up hides the art but not the
        // emblem, so for a trainer both emblem and badge are active.
        _art.Active = !step.IsLevelUp && step.Kind.Trainer == LearnType.Default;
        _emblem.Active = step.Kind.Trainer != LearnType.Default;
        _levelUp.Active = step.IsLevelUp;
        (_art.Id, _art.Tone, _art.Motif) = (step.Art, tone, step.Kind.Icon == Icon.GraduationCap ? Motif.Strings : null);
        (_emblem.Trainer, _emblem.Tone) = (TrainerLook.Of(step.Kind.Trainer).Emblem, tone);
        _levelUp.Number = step.Level;
        _done.Active = step.IsCompleted;
        // Trainers name their exercises by notes and chords, with tags for what is raised.
        _title.Text = step.Kind.Trainer == LearnType.Default ? RichText.Escape(step.Title) : step.Title;
        // Unlike a trainer's title, this text is escaped for every kind of step, so tags in it
        // appear as plain characters.
        _about.Text = RichText.Escape(step.About);
        _about.Active = step.About != "";
        // At level 0 the number is hidden, and the bar further down takes the tone of the step's
        // kind instead of the level's.
        _level.Active = step.Level > 0;
        _level.Text = $"{step.Level}";
        _level.Tone = tone;
        _level.TextColor = Look.On(tone);
        _kind.Visible = step.Kind.Icon is not null;
        _kind.Background = Surface.Bright(step.Kind.Tone, Look.RadiusSmall) with { Edge = default };
        _kindIcon.Icon = step.Kind.Icon;
        _kindIcon.Tone = Look.On(step.Kind.Tone);
        _mode.Icon = step.Mode;
        _screen.Active = step.IsOnScreen;
        _tail.Tone = step.Level > 0 ? tone : step.Kind.Tone;
        (_tail.Value, _tail.From) = (step.To, step.From);
        _before.Text = step.Before;
        // Without an earlier value the arrow goes too, so only the new value remains.
        _before.Active = _arrow.Active = step.Before != "";
        _now.Text = step.Now;
    }

    /// <summary>The darker part is the progress before that day.</summary>
    private sealed class GrownTail : Tail
    {
        public float From { get; set => SetPainted(ref field, value); }

        protected override void Draw(SKCanvas canvas)
        {
            base.Draw(canvas);
            // Painted after the base, so it lies on top. From is a share of the width: .25 of 300
            // is 75. The width is never less than the height, so a tiny share still has room for
            // its round ends; at 0 nothing is added.
            if (From > 0) new Surface(Look.Blend(Look.GroundDeep, Tone, .58f)) { Radius = Look.RadiusRound }.Paint(canvas, SKRect.Create(Math.Max(Size.Height, Size.Width * From), Size.Height));
        }
    }
}
