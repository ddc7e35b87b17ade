using System.Numerics;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Game;

/// <summary>
/// A miniature of the whole piece below the neck, with the results of this pass. If the instrument needs that room, it is only a line at
/// the instrument's edge. It follows the highway on its own. Depending on the mode, the player can move the ball, or both ends of the
/// practiced part. All positions are shares of a pass.
/// </summary>
public sealed class GameTimeline : Control
{
    private const float PictureHeight = 40;
    private const float Foot = 37;
    private const float PictureInset = 12;

    // The line is thin, but the player can also grab the area above it.
    private const float LineHeight = 6;
    private const float LineGrip = 28;
    private const float BallRadius = 6;
    private const float Overhang = 4;
    // The ends enclose the practiced part, and the player can also grab the area next to them.
    private const float EndWidth = PictureInset;
    private const float EndHeightOnLine = 26;
    private const float EndReach = 16;

    private static readonly Surface Plate = new(Look.SurfaceCardFoot) { Radius = Look.RadiusHead };
    private static readonly Surface Shade = new(Look.SurfaceFar) { Radius = Look.RadiusHead };
    private static readonly Surface End = new(Look.String) { Radius = Look.RadiusSmall / 2 };
    private static readonly Surface EndInHand = new(Look.LightCold) { Radius = Look.RadiusSmall / 2 };
    private static readonly Surface Groove = new(Look.GroundDeep) { Radius = Look.RadiusRound };
    private static readonly Surface Line = new(Look.LightCold) { Radius = Look.RadiusRound };

    private readonly NotesController _notes;
    private readonly TimelineNotes _picture;
    private readonly Chip _help = new(Localized.String("PRACTICE_STRETCH_HELP", "Drag to practice only a part")) { Pivot = new(.5f, 1), Y = -Look.SpaceTight, Active = false, Background = Surface.Card with { Radius = Look.RadiusSmall } };
    private Action<float>? _moved;
    private float _held;

    /// <summary>The position of the end that is under the mouse or being dragged.</summary>
    private float? _endInHand;

    public GameTimeline(NotesController notes)
    {
        _notes = notes;
        Anchor = Anchor.BottomEdge;
        Yields = false;
        Focusable = false;
        Add(_picture = new TimelineNotes(notes) { Anchor = Anchor.Fill, Margin = new Edges(PictureInset, 0) });
        Add(_help);
        IsLine = false;
    }

    /// <summary>The player wants to continue at this position.</summary>
    public Action<float>? Moved { get; set; }

    /// <summary>The player has moved the start of the practiced part. The receiver must set <see cref="From"/>.</summary>
    public Action<float>? FromMoved { get; set; }

    /// <summary>The player has moved the end of the practiced part. The receiver must set <see cref="To"/>.</summary>
    public Action<float>? ToMoved { get; set; }

    public Action? Grabbed { get; set; }

    public Action? Released { get; set; }

    public bool CanMove { get; set; }

    public bool CanChooseRange { get; set; }

    public float From { get; set; }

    public float To { get; set; } = 1;

    private bool IsLine
    {
        get;
        set
        {
            field = value;
            Background = value ? null : Plate;
            Margin = value ? default : new Edges(Look.SpaceEdge, 0, Look.SpaceEdge, Foot);
            Height = value ? LineGrip : PictureHeight;
            _picture.Alpha = value ? 0 : 1;
        }
    }

    private float Inset => IsLine && !CanChooseRange ? 0 : PictureInset;

    private float LeftEnd => PlaceOf(From) - EndWidth / 2;

    private float RightEnd => PlaceOf(To) + EndWidth / 2;

    private float Position => IsPressed && _moved == Moved ? _held : _picture.Position;

    /// <summary>On the on-screen guitar, the line is on top of the last string, whose notes must stay playable.</summary>
    protected override bool TakesPointerAt(Vector2 local) =>
        CanMove && (_notes.Area.WayPlace != 0 || local.Y >= Size.Height - LineHeight || (CanChooseRange && EndAt(local.X) is not null));

    protected override bool OnPointerDown(Pointer pointer)
    {
        var x = FromStage(pointer.Position).X;
        _moved = !CanChooseRange ? Moved
            : EndAt(x) is not { } end ? Moved
            : end == LeftEnd ? FromMoved : ToMoved;
        base.OnPointerDown(pointer);
        Grabbed?.Invoke();
        Follow(pointer);
        return true;
    }

    protected override void OnPointerMove(Pointer pointer)
    {
        if (IsPressed) Follow(pointer);
    }

    protected override void OnPointerUp(Pointer pointer)
    {
        if (!IsPressed) return;
        base.OnPointerUp(pointer);
        Released?.Invoke();
    }

    protected override void OnStep()
    {
        var place = _notes.Area.WayPlace;
        if (IsLine != place is not null) IsLine = place is not null;
        Y = -(place ?? 0) * Parent!.Size.Height;

        _endInHand = !CanChooseRange ? null
            : IsPressed ? _moved == FromMoved ? LeftEnd : _moved == ToMoved ? RightEnd : null
            : IsOver && Stage!.Input.MousePosition is { } mouse ? EndAt(FromStage(mouse).X) : null;
        _help.Active = _endInHand is not null;
        if (_endInHand is { } x) _help.X = Math.Clamp(x, _help.Size.Width / 2, Math.Max(_help.Size.Width / 2, Size.Width - _help.Size.Width / 2));
    }

    protected override void DrawOver(SKCanvas canvas)
    {
        if (IsLine)
        {
            DrawLine(canvas);
            return;
        }
        if (From > 0) PaintShade(canvas, 0, PlaceOf(From));
        if (To < 1) PaintShade(canvas, PlaceOf(To), Size.Width);
        if (CanChooseRange) DrawEnds(canvas, Size.Height);

        var now = PlaceOf(Position);
        Line.Paint(canvas, SKRect.Create(now - Look.SizeString / 2, -Overhang, Look.SizeString, Size.Height + 2 * Overhang));
        Ball.PaintShining(canvas, now, -Overhang, BallRadius);
    }

    /// <summary>Draws the progress, dimmed outside the practiced part.</summary>
    private void DrawLine(SKCanvas canvas)
    {
        var y = Size.Height - LineHeight;
        var now = PlaceOf(Position);
        using var paint = new SKPaint { Color = Look.Success };
        canvas.DrawRect(0, y, now, LineHeight, paint);
        paint.Color = Look.SurfaceFar;
        canvas.DrawRect(0, y, PlaceOf(From), LineHeight, paint);
        canvas.DrawRect(PlaceOf(To), y, Size.Width, LineHeight, paint);
        if (CanChooseRange) DrawEnds(canvas, EndHeightOnLine);
        // On the on-screen guitar, the line is at the edge of the window, which must not cut the ball.
        Ball.PaintShining(canvas, Math.Clamp(now, BallRadius, Size.Width - BallRadius), Math.Min(y + LineHeight / 2, Size.Height - Y - BallRadius), BallRadius);
    }

    private void DrawEnds(SKCanvas canvas, float height)
    {
        const float groove = 2;
        foreach (var x in (ReadOnlySpan<float>)[LeftEnd, RightEnd])
        {
            (_endInHand == x ? EndInHand : End).Paint(canvas, SKRect.Create(x - EndWidth / 2, Size.Height - height, EndWidth, height));
            Groove.Paint(canvas, SKRect.Create(x - groove / 2, Size.Height - height * .7f, groove, height * .4f));
        }
    }

    private float? EndAt(float x) => Math.Abs(x - LeftEnd) < EndReach ? LeftEnd : Math.Abs(x - RightEnd) < EndReach ? RightEnd : null;

    private void PaintShade(SKCanvas canvas, float from, float to)
    {
        canvas.Save();
        canvas.ClipRect(new SKRect(from, 0, to, Size.Height));
        Shade.Paint(canvas, Size);
        canvas.Restore();
    }

    private float PlaceOf(float share) => Inset + share * (Size.Width - 2 * Inset);

    private void Follow(Pointer pointer)
    {
        _held = Math.Clamp((FromStage(pointer.Position).X - Inset) / (Size.Width - 2 * Inset), 0, 1);
        // Dragging the ball out of the practiced part extends that part.
        var moved = _moved != Moved || !CanChooseRange ? _moved : _held < From ? FromMoved : _held > To ? ToMoved : Moved;
        moved?.Invoke(_held);
    }
}
