/*
 * Shows one result of a training and reports clicks on it. Configure fills the row and keeps its
 * info, and a click hands that info to onCheckBoxClicked. The cell doesn't change the selection
 * itself: the tick follows when its owner has updated the info and configures it again.
 */
using System.Numerics;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Game;

/// <summary>A row in the list of trained exercises. A click anywhere selects it.</summary>
public sealed class TrainingTableCell : LitButton
{
    public const float CellHeight = 63;

    private readonly Head _level = new("", Look.SizeHeadSmall);
    private readonly Label _name = new("", Look.TypeStrong) { Grow = 1, MaxLines = 1, SmallestZoom = .7f };
    private readonly Label _way = new("", Look.TypeBody) { Color = Look.TextMuted, Wrap = false };
    private readonly Mark _done = new();
    /// <summary>
    /// Takes neither pointer nor focus, so that a click on the box reaches the row and isn't
    /// handled twice.
    /// </summary>
    private readonly CheckBox _tick = new() { TakesPointer = false, Focusable = false };
    private TrainingTableCellInfo _info = new();

    public TrainingTableCell()
    {
        Yields = false;
        Rest = 0;
        FocusRadius = 0;
        // Reads _info and the handler at the time of the click, so this one action also fits rows
        // configured later.
        Clicked = () => onCheckBoxClicked?.Invoke(_info);
        Add(new Row { Anchor = Anchor.Fill, Padding = new Edges(Look.SpaceSection, 0), Gap = Look.SpaceRow, Align = Align.Center, Children = [_level, _name, _way, _done, _tick] });
    }

    public Action<TrainingTableCellInfo>? onCheckBoxClicked { get; set; }

    protected override SKRect FocusArea => SKRect.Inflate(SKRect.Create(Size), -2, -2);

    public void Configure(TrainingTableCellInfo info, bool isDone, string way)
    {
        _info = info;
        _level.Text = info.level.ToString();
        _level.Tone = Look.Level(info.level);
        // Derived from the tone, which has to be set first.
        _level.TextColor = Look.On(_level.Tone);
        _name.Text = info.challengeName;
        _way.Text = way;
        // An empty text takes its label out of the row.
        _way.Active = way.Length > 0;
        _done.Active = isDone;
        _name.Color = _done.Active ? Look.TimingGreat : Look.TextMain;
        _tick.IsChecked = info.isChecked;
    }

    /// <summary>The check mark of a completed exercise appears with a bounce.</summary>
    public void CheckOff(float delay)
    {
        // Hides the mark at once, because the tween waits for the delay. It then grows to 1.3 and
        // settles at 1. Whether there is a mark at all depends on Configure.
        _done.Scale = Vector2.Zero;
        Tween.Zoom(_done, (1.3f, Look.TimeQuick), (1, Look.TimeQuick)).After(delay);
    }

    protected override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { Color = Look.StringStill };
        // A line of height 1 at the top edge, which separates the row from what is above it.
        canvas.DrawRect(0, 0, Size.Width, 1, paint);
    }
}
