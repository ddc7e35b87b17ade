namespace Quenta.Platform;

/// <summary>Reacts to a click by mouse or finger, and to Enter or Space.</summary>
public class Button : Control
{
    private double _restsUntil = double.NegativeInfinity;

    public Action? Clicked { get; set; }

    /// <summary>A key that presses the button from anywhere on its page: Escape for the back button, Enter for the main one.</summary>
    public Key Shortcut { get; set; }

    /// <summary>Seconds after a click in which another one is ignored, so that a double click does no harm.</summary>
    public float Rest { get; set; } = .3f;

    /// <summary>Does the same as a click, for keys that stand for the button.</summary>
    public void Click()
    {
        if (!Usable || !IsActive || FrameTime.Now < _restsUntil) return;
        _restsUntil = FrameTime.Now + Rest;
        OnClick();
    }

    protected virtual void OnClick() => Clicked?.Invoke();

    protected internal override void OnPointerUp(Pointer pointer)
    {
        base.OnPointerUp(pointer);
        if (!pointer.IsCanceled && IsNear(pointer)) Click();
    }

    protected internal override bool OnKey(KeyPress key)
    {
        var isMeant = (HasFocus && key.Key is (Key.Enter or Key.Space)) || (key.Key == Shortcut && key.Key != Key.Other);
        if (!isMeant || !Usable) return false;
        if (key.IsRepeat) return true;
        // Pressing Escape twice goes back twice, even if one button does both.
        if (key.Key == Key.Escape) _restsUntil = double.NegativeInfinity;
        Click();
        return true;
    }
}
