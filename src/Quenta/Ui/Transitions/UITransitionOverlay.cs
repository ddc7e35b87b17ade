using System.Collections;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>Covers the whole screen while scenes change, optionally with the program's logo.</summary>
public sealed class UITransitionOverlay : View
{
    /// <summary>The cover counts as showing from this opacity on.</summary>
    private const float Noticeable = .1f;

    /// <summary>
    /// A change may involve several scenes, each with its own cover. The logo stays on all of them until one is lifted; otherwise
    /// it would flicker.
    /// </summary>
    private static bool _hasSign;

    private readonly View _cover;
    private readonly View _sign = new Sign(Look.SizeSign) { Anchor = Anchor.Middle, Active = false };

    /// <summary>False as soon as it starts to fade out.</summary>
    private bool _isWanted;

    public UITransitionOverlay() : this(new Night())
    {
    }

    /// <param name="cover">The view that covers the page instead of the plain night.</param>
    public UITransitionOverlay(View cover)
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _cover = cover;
        _cover.Name = "Cover";
        _cover.Active = false;
        Children = [_cover, _sign];
    }

    /// <summary>The page below gets no keys while it is covered. This function may handle them.</summary>
    public Func<KeyPress, bool>? KeyPassedOn { get; init; }

    public bool IsShowing() => _cover.Active && _cover.Alpha > Noticeable;

    /// <summary>Shows the logo on the cover from now on, because the change will take a while.</summary>
    public static void ShowDefaultArt() => _hasSign = true;

    public void Show()
    {
        _isWanted = TrapsFocus = _cover.Active = true;
        _sign.Active = _hasSign;
        Tween.StopAll(_cover);
        Tween.StopAll(_sign);
        _cover.Alpha = _sign.Alpha = 1;
    }

    public void Hide()
    {
        if (_sign.Active) _hasSign = false;
        _isWanted = TrapsFocus = _cover.Active = _sign.Active = false;
        Tween.StopAll(_cover);
        Tween.StopAll(_sign);
    }

    /// <summary>Fades the cover in; returns at once if it is already there.</summary>
    public IEnumerator AnimateShow(float duration)
    {
        if (_isWanted && IsShowing()) yield break;
        _isWanted = TrapsFocus = true;
        if (_hasSign) Tween.FadeIn(_sign, duration, Ease.SmoothStep);
        yield return Tween.FadeIn(_cover, duration, Ease.SmoothStep);
    }

    public IEnumerator AnimateHide(float duration)
    {
        _isWanted = false;
        Tween.Fade(_sign, 0, duration, Ease.SmoothStep);
        yield return Tween.Fade(_cover, 0, duration, Ease.SmoothStep).Then(() =>
        {
            if (!_isWanted) Hide();
        });
    }

    public IEnumerator WaitForCompletion()
    {
        yield return Wait.Until(() => !IsShowing());
    }

    protected override bool OnKey(KeyPress key) => _cover.Active && KeyPassedOn?.Invoke(key) == true;
}
