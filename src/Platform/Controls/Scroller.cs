using System.Numerics;
using SkiaSharp;

namespace Quenta.Platform;

/// <summary>
/// Shows a part of something longer, and scrolls it by wheel, finger or key. The content is in <see cref="Pane"/>; <see
/// cref="ScrollView"/> and <see cref="VirtualList"/> fill it.
/// </summary>
public abstract class Scroller : View
{
    /// <summary>How far a finger must move to drag rather than press.</summary>
    private const float DragStart = 8;
    private const float SlowestGlide = 20;
    private const float GlideBrake = 2.5f;
    private const float WheelPull = 22;
    private const float SnapSeconds = .3f;
    private const float BarSeconds = .8f;
    private const float BarWidth = 6;
    private const float BarAtRest = 34;
    private const float BarInUse = 110;
    private const float ShortestBar = 32;

    /// <summary>The mouse can grab the bar from this far away.</summary>
    private const float BarReach = 24;

    /// <summary>How far shadows reach.</summary>
    protected const float Reach = 48;

    private static readonly SKPaint BarPaint = new() { IsAntialias = true };

    private float _position;
    private float? _target;
    private Tween? _motion;
    private Pointer? _finger;
    private bool _holdsBar;
    private float _grabbedAt, _positionThen, _positionBefore;
    private float _speed;
    private double _movedAt = double.NegativeInfinity;
    private bool _barIsBright;

    protected Scroller()
    {
        TakesPointer = true;
        Clip = true;
        Pane = Add(new View { Name = "Pane", Overflow = 0 });
    }

    /// <summary>Set the content with <see cref="ScrollView.Content"/> or <see cref="VirtualList.Delegate"/>, not here.</summary>
    public new IReadOnlyList<View> Children => base.Children;

    /// <summary>Scrolls sideways instead of up and down.</summary>
    public bool Horizontal { get; init; }

    /// <summary>Pixels from the start of the content to the start of the visible part.</summary>
    public float Position
    {
        get => _position;
        set
        {
            Halt();
            Move(value);
        }
    }

    /// <summary>The highest <see cref="Position"/>; 0 when the whole content is visible.</summary>
    public float Range { get; private set; }

    /// <summary>Stops only at multiples of this, such as whole pages; 0: anywhere.</summary>
    public float Snap { get; set; }

    /// <summary>Shows a scroll bar, brighter while it moves or the mouse is near. The mouse can drag it.</summary>
    public bool ShowsBar { get; set; } = true;

    public Action? Scrolled { get; set; }

    /// <summary>Holds the content, and moves with it.</summary>
    protected View Pane { get; }

    /// <summary>Length of the visible part.</summary>
    protected float Length => Horizontal ? Size.Width : Size.Height;

    /// <summary>Scrolls there smoothly; a frame task can wait for it. A touch or the wheel stops it.</summary>
    public Tween ScrollTo(float position, float seconds)
    {
        Halt();
        var from = _position;
        return _motion = Tween.Run(seconds, t => Move(from + (Math.Clamp(position, 0, Range) - from) * t), Ease.InOutCubic, this);
    }

    // Shadows and the focus outline may extend past the sides along which nothing scrolls.
    private protected override SKRect ClipArea =>
        Horizontal ? SKRect.Inflate(SKRect.Create(Size), 0, Reach) : SKRect.Inflate(SKRect.Create(Size), Reach, 0);

    /// <summary>Length of the content when the view has this size.</summary>
    protected abstract float MeasureLength(SKSize size);

    /// <summary>Another part of the content is visible now.</summary>
    protected virtual void OnMoved()
    {
    }

    protected override void LayoutChildren()
    {
        var length = MeasureLength(Size);
        Range = Math.Max(0, length - Length);
        Pane.Place(Horizontal
            ? SKRect.Create(Math.Max(length, Size.Width), Size.Height)
            : SKRect.Create(Size.Width, Math.Max(length, Size.Height)));
        Move(_position);
        OnMoved();
    }

    protected override void DrawOver(SKCanvas canvas)
    {
        if (!ShowsBar || Range == 0) return;
        var fading = _barIsBright ? Math.Min(1, (float)((FrameTime.Now - _movedAt) / BarSeconds)) : 1;
        _barIsBright = fading < 1;
        // A horizontal list needs no bar at rest: cut-off content shows that it scrolls.
        var atRest = Horizontal ? 0 : BarAtRest;
        BarPaint.Color = SKColors.White.WithAlpha((byte)(atRest + (BarInUse - atRest) * (1 - fading * fading)));
        var bar = Horizontal
            ? SKRect.Create(BarStart, Size.Height - 2 * BarWidth, BarLength, BarWidth)
            : SKRect.Create(Size.Width - 2 * BarWidth, BarStart, BarWidth, BarLength);
        canvas.DrawRoundRect(bar, BarWidth / 2, BarWidth / 2, BarPaint);
    }

    protected internal override bool IsStill => true;

    protected internal override void OnStep()
    {
        var delta = FrameTime.Delta;
        if (delta <= 0) return;
        if (Stage!.Input.MousePosition is { } mouse && IsAtBar(mouse)) ShowBar();
        if (_finger is not null)
        {
            // The average speed of the last moments: if the finger rested before it was lifted, the content stays in place.
            _speed += ((_position - _positionBefore) / delta - _speed) * (1 - MathF.Exp(-delta * 30));
            _positionBefore = _position;
        }
        else if (_target is { } target)
        {
            Move(_position + (target - _position) * (1 - MathF.Exp(-delta * WheelPull)));
            if (Math.Abs(target - _position) > .5f) return;
            Move(target);
            _target = null;
        }
        else if (_speed != 0)
        {
            Move(_position + _speed * delta);
            _speed *= MathF.Exp(-delta * GlideBrake);
            if (Math.Abs(_speed) < SlowestGlide || _position <= 0 || _position >= Range) _speed = 0;
        }
    }

    protected internal override bool OnPointerDown(Pointer pointer)
    {
        if (_finger is not null) return true;
        Halt();
        if (pointer.Id != StageInput.Mouse || !IsAtBar(pointer.Position)) return true;
        Grab(pointer);
        _holdsBar = true;
        var onBar = _grabbedAt - BarStart;
        // A click next to the bar grabs it by its middle.
        _grabbedAt = onBar >= 0 && onBar <= BarLength ? onBar : BarLength / 2;
        OnPointerMove(pointer);
        return true;
    }

    protected internal override bool OnPointerSteal(Pointer pointer)
    {
        if (_finger is not null) return false;
        // A touch stops a gliding list, and presses nothing.
        if (Math.Abs(_speed) <= SlowestGlide && !IsDragged(pointer)) return false;
        Grab(pointer);
        return true;
    }

    protected internal override void OnPointerMove(Pointer pointer)
    {
        if (_finger is null && IsDragged(pointer)) Grab(pointer);
        if (_finger != pointer) return;
        var place = Along(FromStage(pointer.Position)) - _grabbedAt;
        Move(_holdsBar ? place / (Length - BarLength) * Range : _positionThen - place);
    }

    protected internal override void OnPointerUp(Pointer pointer)
    {
        if (_finger != pointer) return;
        _finger = null;
        if (pointer.IsCanceled || _holdsBar) _speed = 0;
        if (Snap <= 0) return;
        var step = _position / Snap;
        SnapTo(Math.Abs(_speed) < 10 * SlowestGlide ? MathF.Round(step) : _speed > 0 ? MathF.Ceiling(step) : MathF.Floor(step));
    }

    protected internal override bool OnWheel(Vector2 distance)
    {
        // A plain wheel turns only up and down. It scrolls a horizontal view, unless that lies inside another scroller.
        if (Horizontal && distance.X == 0 && !LiesInScroller) distance.X = distance.Y;
        var from = _target ?? _position;
        var to = Math.Clamp(from + Along(distance), 0, Range);
        if (from == to) return false;
        if (Snap <= 0) Pull(to);
        else if (_motion is null or { IsDone: true }) SnapTo(MathF.Round(_position / Snap) + Math.Sign(to - from));
        return true;
    }

    protected internal override bool OnKey(KeyPress key)
    {
        float? target = key.Key switch
        {
            Key.PageUp => _position - Length * .9f,
            Key.PageDown => _position + Length * .9f,
            Key.Home => 0,
            Key.End => Range,
            _ => null,
        };
        if (target is null || Range == 0) return false;
        Pull(target.Value);
        return true;
    }

    protected internal override void OnReveal(View inner)
    {
        const float air = 24;
        var start = Along(FromStage(inner.ToStage(Vector2.Zero))) - air;
        var end = Along(FromStage(inner.ToStage(new Vector2(inner.Size.Width, inner.Size.Height)))) + air;
        if (start < 0) Pull(_position + start);
        else if (end > Length) Pull(_position + Math.Min(end - Length, start));
    }

    protected internal override void OnDeactivate() => Halt();

    private float BarLength => Math.Max(ShortestBar, Length * Length / (Length + Range));

    private float BarStart => (Length - BarLength) * _position / Range;

    private bool IsAtBar(Vector2 place)
    {
        if (!ShowsBar || Range == 0) return false;
        place = FromStage(place);
        return Contains(place) && (Horizontal ? Size.Height - place.Y : Size.Width - place.X) < BarReach;
    }

    private bool LiesInScroller
    {
        get
        {
            for (var view = Parent; view is not null; view = view.Parent)
                if (view is Scroller { Horizontal: false, Range: > 0 })
                    return true;
            return false;
        }
    }

    private void Grab(Pointer pointer)
    {
        Halt();
        _finger = pointer;
        pointer.IsHeld = true;
        _grabbedAt = Along(FromStage(pointer.Position));
        _positionThen = _positionBefore = _position;
    }

    private bool IsDragged(Pointer pointer)
    {
        var way = FromStage(pointer.Position) - FromStage(pointer.Start);
        var (along, across) = Horizontal ? (way.X, way.Y) : (way.Y, way.X);
        return Range > 0 && Math.Abs(along) > DragStart && Math.Abs(along) > Math.Abs(across);
    }

    private void Pull(float target)
    {
        Halt();
        _target = Math.Clamp(target, 0, Range);
    }

    private void SnapTo(float step) => ScrollTo(step * Snap, SnapSeconds);

    private void Halt()
    {
        _motion?.Stop();
        _motion = null;
        _target = null;
        _finger = null;
        _holdsBar = false;
        _speed = 0;
    }

    private void Move(float position)
    {
        // Before the first layout the range is unknown; the layout clamps the position again.
        position = Math.Clamp(position, 0, Length > 0 ? Range : float.MaxValue);
        if (position == _position) return;
        _position = position;
        ShowBar();
        Pane.Offset = Horizontal ? new Vector2(-position, 0) : new Vector2(0, -position);
        Repaint();
        OnMoved();
        Scrolled?.Invoke();
    }

    private void ShowBar()
    {
        _movedAt = FrameTime.Now;
        if (!_barIsBright) Repaint();
        _barIsBright = true;
    }

    private float Along(Vector2 way) => Horizontal ? way.X : way.Y;
}
