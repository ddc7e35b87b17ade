using SkiaSharp;

namespace Quenta.Platform;

/// <summary>
/// Common base of buttons, switches and sliders: whether it can be used, and whether it is under the mouse, pressed or in focus.
/// Derived classes, or the views inside, read these states and decide how it looks.
/// </summary>
public abstract class Control : View
{
    /// <summary>A pointer that slips off this far still counts as on the control.</summary>
    private const float Slack = 12;
    private const float PressedSize = .97f;
    private const float PressSeconds = .09f;
    private const float HoverSeconds = .18f;

    private static readonly SKPaint FocusPaint = new() { IsAntialias = true, IsStroke = true, StrokeWidth = 2, Color = SKColors.White };

    private Tween? _hovering;
    private Tween? _pressing;

    protected Control()
    {
        TakesPointer = true;
        Focusable = true;
    }

    /// <summary>Off: ignores presses, and can't get the focus.</summary>
    public bool Usable
    {
        get;
        set
        {
            if (field == value) return;
            field = Focusable = value;
            if (!value && HasFocus) Stage!.Focus(null);
            LightUp();
            OnStateChanged();
        }
    } = true;

    public bool IsOver { get; private set; }

    /// <summary>How bright the light under the mouse is, from 0 to 1.</summary>
    public float Light { get; private set; }

    public bool IsPressed { get; private set; }

    /// <summary>True if the focus came by keyboard: the player must see where it is.</summary>
    public bool ShowsFocus => HasFocus && Stage!.ShowsFocus;

    /// <summary>Corner radius of the focus outline.</summary>
    public float FocusRadius { get; set; } = 18;

    /// <summary>What the focus outline surrounds.</summary>
    protected virtual SKRect FocusArea => SKRect.Inflate(SKRect.Create(Size), 4, 4);

    /// <summary>Shrinks a little while it is pressed.</summary>
    public bool Yields { get; set; } = true;

    /// <summary>One of the states, or <see cref="Light"/>, has changed.</summary>
    protected virtual void OnStateChanged() => Repaint();

    protected internal override bool OnPointerDown(Pointer pointer)
    {
        if (Usable) SetPressed(true);
        return true;
    }

    protected internal override void OnPointerMove(Pointer pointer) => SetPressed(Usable && IsNear(pointer));

    protected internal override void OnPointerUp(Pointer pointer) => SetPressed(false);

    protected internal override void OnHover(bool over)
    {
        IsOver = over;
        LightUp();
    }

    protected internal override void OnFocusChanged(bool focused) => OnStateChanged();

    protected internal override void OnDeactivate()
    {
        _hovering?.Stop();
        _pressing?.Stop();
        IsOver = IsPressed = false;
        Light = 0;
        Squeeze = 1;
    }

    protected override void DrawOver(SKCanvas canvas)
    {
        if (!ShowsFocus) return;
        var area = FocusArea;
        canvas.DrawRoundRect(area, FocusRadius - area.Left, FocusRadius - area.Left, FocusPaint);
    }

    private void LightUp()
    {
        _hovering?.Stop();
        var from = Light;
        var to = IsOver && Usable ? 1 : 0;
        if (from == to) return;
        _hovering = Tween.Run(HoverSeconds, t =>
        {
            Light = from + (to - from) * t;
            OnStateChanged();
        }, Ease.SmoothStep, this);
    }

    /// <summary>Whether releasing this pointer now would still count as a press.</summary>
    protected bool IsNear(Pointer pointer)
    {
        var place = FromStage(pointer.Position);
        return place.X > -Slack && place.Y > -Slack && place.X < Size.Width + Slack && place.Y < Size.Height + Slack;
    }

    protected void SetPressed(bool pressed)
    {
        if (IsPressed == pressed) return;
        IsPressed = pressed;
        OnStateChanged();
        if (!Yields) return;
        _pressing?.Stop();
        var from = Squeeze;
        var to = pressed ? PressedSize : 1;
        _pressing = Tween.Run(PressSeconds, t => Squeeze = from + (to - from) * t, Ease.SmoothStep, this);
    }
}
