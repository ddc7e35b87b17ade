using System.Collections;
using System.Numerics;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>How a popup appears and disappears. It leaves the way it came; with Left and Right it moves on in that direction instead.</summary>
public enum VadPopupAnimationMode
{
    /// <summary>Grows from the middle.</summary>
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
/// A view that lies over a page. Its content can be shown and hidden, with or without an animation, while the page behind it gets
/// dark. Requests during an animation are ignored.
/// </summary>
public class VadPopup : View
{
    private const float TimeToShow = .3f;
    private const float SmallestSize = .2f;
    private const float LargestSize = 1.2f;

    private readonly View _touchBlocker = new() { Name = "Touch blocker", Anchor = Anchor.Fill, TakesPointer = true, Active = false };
    private Tween? _motion;
    private bool _isLeaving;

    /// <summary>Escape was pressed while the popup was still opening.</summary>
    private bool _isCloseWanted;

    /// <summary>Called whenever the popup has closed.</summary>
    public Action? onHidden;
    public string hideEventName = "";

    /// <summary>An event for the statistics. <see cref="Show"/> logs it, the animated methods don't.</summary>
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

    /// <summary>The content to show and animate.</summary>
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

    /// <summary>Lies behind the content and blocks clicks on the page; null if the page should stay usable.</summary>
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

    /// <summary>Shows the popup with its animation; a frame task can wait for the end.</summary>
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
        if (key.Key != Key.Escape || !ContentViewIsActive() || _isLeaving) return false;
        if (key.IsRepeat) return true;
        if (isAnimating) _isCloseWanted = true;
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

    // The blocker covers everything.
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
        // A player who presses Escape twice closes the page below, too.
        TrapsFocus = false;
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

    /// <summary>Animates a picture of the content, because painting it again for every size or opacity would be too slow.</summary>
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

    /// <summary>How far the content must move to be completely out of sight.</summary>
    private Vector2 WayOut(Vector2 direction)
    {
        var place = ContentView!.Bounds;
        var shadow = Look.Shadow.Blur;
        return new Vector2(
            direction.X > 0 ? Size.Width - place.Left : direction.X < 0 ? -place.Right - shadow : 0,
            direction.Y > 0 ? Size.Height - place.Top : direction.Y < 0 ? -place.Bottom - shadow : 0);
    }
}
