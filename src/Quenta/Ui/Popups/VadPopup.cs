using System.Collections;
using System.Numerics;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui.Animation;

namespace Quenta.Ui;

/// <summary>How a popup comes and goes. Left and Right name the side to which it moves on when it is hidden.</summary>
public enum VadPopupAnimationMode
{
    /// <summary>Grows out of the middle.</summary>
    Default = 0,
    RightToLeft = 1,
    UpToDown = 2,
    LeftToRight = 3,
    Left = 4,
    Right = 5,
    Alpha = 6,
    DownToUp = 7,
}

/// <summary>
/// Something that lies over a page: one content view that is shown and hidden, at once or with a motion, while night
/// falls on the page behind it. A request that comes during a motion is dropped.
/// </summary>
public class VadPopup : View
{
    private readonly View _touchBlocker = new() { Name = "Touch blocker", Anchor = Anchor.Fill, TakesPointer = true, Active = false };
    private bool _isLeaving;

    /// <summary>Escape was pressed before the popup was there.</summary>
    private bool _isCloseWanted;

    /// <summary>Called at the end of every hide.</summary>
    public Action? onHidden;
    public string hideEventName = "";

    /// <summary>Event for the statistics; logged by <see cref="Show"/>, not by the motions.</summary>
    public string showEventName = "";
    public VadPopupAnimationMode animationMode;
    public float hideDuration = .2f;

    public VadPopup()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Add(_touchBlocker);
        Backdrop = new View { Name = "Night", Anchor = Anchor.Fill, Overflow = 0, TakesPointer = true, Background = Surface.Scrim };
    }

    public bool isAnimating { get; private set; }

    public bool isShowing { get; private set; }

    /// <summary>The box that is shown and moves.</summary>
    public View? ContentView
    {
        get;
        set
        {
            field?.Destroy();
            field = value;
            if (value is null) return;
            value.Active = isShowing;
            value.TakesPointer = true;
            Insert(Children.Count - 1, value);
        }
    }

    /// <summary>Lies behind the content and keeps the page from being touched; none for a popup that leaves the page in use.</summary>
    public View? Backdrop
    {
        get;
        set
        {
            field?.Destroy();
            field = value;
            if (value is null) return;
            value.Active = isShowing;
            Insert(0, value);
        }
    }

    public bool ContentViewIsActive() => ContentView is { IsActive: true };

    public virtual void Show()
    {
        isShowing = true;
        if (animationMode == VadPopupAnimationMode.Alpha) ContentView!.Alpha = 1;
        if (showEventName != "") VadFirebase.LogEvent(showEventName);
        Activate();
        ContentView!.Scale = Vector2.One;
        ContentView.Offset = Vector2.Zero;
    }

    public virtual void OnCloseButtonPressed() => HideAnimated();

    /// <summary>Shows the popup with its motion; a frame task can wait for the end.</summary>
    public virtual IEnumerator ShowAnimatedCoroutine()
    {
        if (isAnimating || !HasContent("ShowAnimated")) yield break;
        Activate();
        yield return Block(AnimateShow());
    }

    public virtual IEnumerator HideAnimatedCoroutine()
    {
        if (isAnimating || !HasContent("HideAnimated")) yield break;
        yield return Block(AnimateHide());
    }

    public virtual void ShowAnimated()
    {
        isShowing = true;
        if (isAnimating || !HasContent("ShowAnimated")) return;
        Activate();
        StartTask(AnimateShow());
    }

    public virtual void HideAnimated()
    {
        if (isAnimating) VadLogger.Log("VadPopup is already animating");
        else if (HasContent("HideAnimated")) StartTask(AnimateHide());
    }

    public void HideIfNotAnimating()
    {
        if (!isAnimating) HideAnimated();
    }

    public void Hide()
    {
        isShowing = _isLeaving = false;
        if (animationMode == VadPopupAnimationMode.Alpha) ContentView!.Alpha = 0;
        if (hideEventName != "") VadFirebase.LogEvent(hideEventName);
        ContentView!.Active = false;
        TrapsFocus = false;
        if (Backdrop is not null) Backdrop.Active = false;
        isAnimating = false;
        onHidden?.Invoke();
    }

    protected override bool OnKey(KeyPress key)
    {
        if (key.Key != Key.Escape || !ContentViewIsActive()) return false;
        if (isAnimating) _isCloseWanted = !_isLeaving;
        else OnCloseButtonPressed();
        return true;
    }

    /// <summary>The page was gone for a while, and a motion with it: the popup is where that would have led.</summary>
    protected override void OnActivate()
    {
        if (_isLeaving) Hide();
        if (!isShowing || isAnimating) return;
        (ContentView!.Scale, ContentView.Offset, ContentView.Alpha) = (Vector2.One, Vector2.Zero, 1);
        if (Backdrop is not null) Backdrop.Alpha = 1;
    }

    private void Activate()
    {
        Active = true;
        _isLeaving = _isCloseWanted = false;
        TrapsFocus = Backdrop is not null;
        if (Backdrop is not null)
        {
            Backdrop.Active = true;
            Backdrop.Alpha = 1;
        }
        ContentView!.Active = true;
    }

    private bool HasContent(string request)
    {
        if (ContentView is not null) return true;
        VadLogger.Log($"VadPopup: Trying to call {request} without a ContentView set!");
        return false;
    }

    // The blocker lies over everything, so it must go even when the motion is cut short.
    private IEnumerator Block(IEnumerator motion)
    {
        _touchBlocker.Active = Backdrop is not { TakesPointer: false };
        try
        {
            yield return motion;
        }
        finally
        {
            _touchBlocker.Active = false;
        }
    }

    private IEnumerator AnimateShow()
    {
        var content = ContentView!;
        isShowing = isAnimating = true;
        try
        {
            content.Scale = Vector2.One;
            Backdrop?.StartTask(Backdrop.FadeAlpha(0, 1, .3f));
            switch (animationMode)
            {
                case VadPopupAnimationMode.Default:
                    content.Scale = new Vector2(.2f);
                    yield return AsPicture(content, Bounce(content, .2f, 1, .15f));
                    break;
                case VadPopupAnimationMode.Alpha:
                    content.Offset = content.Offset with { X = 0 };
                    yield return AsPicture(content, content.FadeAlpha(0, 1, .3f));
                    break;
                default:
                    Stage!.Arrange();
                    content.Offset = WayOut(animationMode switch
                    {
                        VadPopupAnimationMode.LeftToRight or VadPopupAnimationMode.Right => -Vector2.UnitX,
                        VadPopupAnimationMode.UpToDown => -Vector2.UnitY,
                        VadPopupAnimationMode.DownToUp => Vector2.UnitY,
                        _ => Vector2.UnitX,
                    });
                    yield return Tween.Move(content, Vector2.Zero, .3f);
                    break;
            }
        }
        finally
        {
            isAnimating = false;
        }
        if (_isCloseWanted) OnCloseButtonPressed();
    }

    private IEnumerator AnimateHide()
    {
        var content = ContentView!;
        isAnimating = _isLeaving = true;
        try
        {
            content.Active = true;
            content.Offset = Vector2.Zero;
            if (Backdrop is { IsActive: true }) Backdrop.StartTask(Backdrop.FadeAlpha(Backdrop.Alpha, 0, hideDuration));
            switch (animationMode)
            {
                case VadPopupAnimationMode.Default:
                    yield return AsPicture(content, Bounce(content, .15f, 0, hideDuration));
                    break;
                case VadPopupAnimationMode.Alpha:
                    yield return AsPicture(content, content.FadeAlpha(1, 0, hideDuration));
                    break;
                default:
                    content.Scale = Vector2.One;
                    Stage!.Arrange();
                    yield return Tween.Move(content, WayOut(animationMode switch
                    {
                        VadPopupAnimationMode.LeftToRight or VadPopupAnimationMode.Left => -Vector2.UnitX,
                        VadPopupAnimationMode.UpToDown => -Vector2.UnitY,
                        VadPopupAnimationMode.DownToUp => Vector2.UnitY,
                        _ => Vector2.UnitX,
                    }), hideDuration);
                    break;
            }
            Hide();
        }
        finally
        {
            isAnimating = false;
        }
    }

    /// <summary>Scales the content, a little too far at first.</summary>
    private IEnumerator Bounce(View content, float bounceSeconds, float scale, float seconds)
    {
        yield return ObjectAnimator.ScaleTo(content, 1.2f, bounceSeconds);
        yield return ObjectAnimator.ScaleTo(content, scale, seconds);
    }

    /// <summary>Painted anew in every size or opacity, the content would be too slow.</summary>
    private static IEnumerator AsPicture(View content, IEnumerator motion)
    {
        var wasCached = content.Cached;
        content.Cached = true;
        try
        {
            yield return motion;
        }
        finally
        {
            content.Cached = wasCached;
            content.Repaint();
        }
    }

    /// <summary>How far the content has to move until none of it can be seen.</summary>
    private Vector2 WayOut(Vector2 direction)
    {
        var place = ContentView!.Bounds;
        var shadow = Look.Shadow.Blur;
        return new Vector2(
            direction.X > 0 ? Size.Width - place.Left : direction.X < 0 ? -place.Right - shadow : 0,
            direction.Y > 0 ? Size.Height - place.Top : direction.Y < 0 ? -place.Bottom - shadow : 0);
    }
}
