using System.Collections;
using System.Numerics;
using Quenta.Foundation;
using Quenta.Platform;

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
    private const float TimeToShow = .3f;
    private const float SmallestSize = .2f;
    private const float LargestSize = 1.2f;

    private readonly View _touchBlocker = new() { Name = "Touch blocker", Anchor = Anchor.Fill, TakesPointer = true, Active = false };
    private Tween? _motion;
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

    public bool isAnimating => _motion is { IsDone: false };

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
        if (showEventName != "") VadFirebase.LogEvent(showEventName);
        Activate();
        if (Backdrop is not null) (Backdrop.Active, Backdrop.Alpha) = (true, 1);
        (ContentView!.Scale, ContentView.Offset, ContentView.Alpha) = (Vector2.One, Vector2.Zero, 1);
    }

    public virtual void OnCloseButtonPressed() => HideAnimated();

    /// <summary>Shows the popup with its motion; a frame task can wait for the end.</summary>
    public virtual IEnumerator ShowAnimatedCoroutine()
    {
        if (isAnimating || !HasContent("ShowAnimated")) yield break;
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
        if (!isAnimating && HasContent("ShowAnimated")) AnimateShow();
    }

    public virtual void HideAnimated()
    {
        if (isAnimating) VadLogger.Log("VadPopup is already animating");
        else if (HasContent("HideAnimated")) AnimateHide();
    }

    public void HideIfNotAnimating()
    {
        if (!isAnimating) HideAnimated();
    }

    public void Hide()
    {
        isShowing = TrapsFocus = false;
        StopMotions();
        if (hideEventName != "") VadFirebase.LogEvent(hideEventName);
        ContentView!.Active = false;
        if (Backdrop is not null) Backdrop.Active = false;
        onHidden?.Invoke();
    }

    protected override bool OnKey(KeyPress key)
    {
        if (key.Key != Key.Escape || !ContentViewIsActive()) return false;
        if (isAnimating) _isCloseWanted = !_isLeaving;
        else OnCloseButtonPressed();
        return true;
    }

    private void Activate()
    {
        StopMotions();
        Active = true;
        TrapsFocus = Backdrop is not null;
        ContentView!.Active = true;
    }

    private void StopMotions()
    {
        _isLeaving = _isCloseWanted = false;
        if (Backdrop is not null) Tween.StopAll(Backdrop);
        Tween.StopAll(ContentView!);
    }

    private bool HasContent(string request)
    {
        if (ContentView is not null) return true;
        VadLogger.Log($"VadPopup: Trying to call {request} without a ContentView set!");
        return false;
    }

    // The blocker lies over everything.
    private Tween Block(Tween motion)
    {
        _touchBlocker.Active = Backdrop is not { TakesPointer: false };
        return motion.Then(() => _touchBlocker.Active = false);
    }

    private Tween AnimateShow()
    {
        var content = ContentView!;
        isShowing = true;
        Activate();
        if (Backdrop is not null)
        {
            Backdrop.Active = false;
            Tween.FadeIn(Backdrop, TimeToShow, Ease.SmoothStep);
        }
        content.Scale = new Vector2(animationMode == VadPopupAnimationMode.Default ? SmallestSize : 1);
        content.Alpha = animationMode == VadPopupAnimationMode.Alpha ? 0 : 1;
        if (animationMode > VadPopupAnimationMode.Default) content.Offset = Vector2.Zero;
        _motion = animationMode switch
        {
            VadPopupAnimationMode.Default => AsPicture(content, Tween.Zoom(content, (LargestSize, .2f), (1, .15f))),
            VadPopupAnimationMode.Alpha => AsPicture(content, Tween.Fade(content, 1, TimeToShow, Ease.SmoothStep)),
            _ => SlideIn(content),
        };
        return _motion.Then(() =>
        {
            if (_isCloseWanted) OnCloseButtonPressed();
        });
    }

    private Tween AnimateHide()
    {
        var content = ContentView!;
        content.Active = _isLeaving = true;
        if (Backdrop is not null) Tween.Fade(Backdrop, 0, hideDuration, Ease.SmoothStep);
        _motion = animationMode switch
        {
            VadPopupAnimationMode.Default => AsPicture(content, Tween.Zoom(content, (LargestSize, .15f), (0, hideDuration))),
            VadPopupAnimationMode.Alpha => AsPicture(content, Tween.Fade(content, 0, hideDuration, Ease.SmoothStep)),
            _ => SlideOut(content),
        };
        return _motion.Then(() =>
        {
            if (_isLeaving) Hide();
        });
    }

    private Tween SlideIn(View content)
    {
        Stage!.Arrange();
        content.Offset = WayOut(animationMode switch
        {
            VadPopupAnimationMode.LeftToRight or VadPopupAnimationMode.Right => -Vector2.UnitX,
            VadPopupAnimationMode.UpToDown => -Vector2.UnitY,
            VadPopupAnimationMode.DownToUp => Vector2.UnitY,
            _ => Vector2.UnitX,
        });
        return Tween.Move(content, Vector2.Zero, TimeToShow);
    }

    private Tween SlideOut(View content)
    {
        Stage!.Arrange();
        return Tween.Move(content, WayOut(animationMode switch
        {
            VadPopupAnimationMode.LeftToRight or VadPopupAnimationMode.Left => -Vector2.UnitX,
            VadPopupAnimationMode.UpToDown => -Vector2.UnitY,
            VadPopupAnimationMode.DownToUp => Vector2.UnitY,
            _ => Vector2.UnitX,
        }), hideDuration);
    }

    /// <summary>Painted anew in every size or opacity, the content would be too slow.</summary>
    private static Tween AsPicture(View content, Tween motion)
    {
        var wasCached = content.Cached;
        content.Cached = true;
        return motion.Then(() =>
        {
            content.Cached = wasCached;
            content.Repaint();
        });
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
