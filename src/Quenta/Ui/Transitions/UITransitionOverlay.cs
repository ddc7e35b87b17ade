using System.Collections;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>Covers the whole screen while scenes change, perhaps with the program's sign on the cover.</summary>
public sealed class UITransitionOverlay : View
{
    /// <summary>From this opacity on the cover counts as being there.</summary>
    private const float Noticeable = .1f;

    /// <summary>
    /// The way leads through several scenes, each with a cover of its own. The sign stands on all of them until one is lifted, or it
    /// would come and go.
    /// </summary>
    private static bool _hasSign;

    private readonly View _cover;
    private readonly View _sign = new Sign(Look.SizeSign) { Anchor = Anchor.Middle, Active = false };

    /// <summary>Off as soon as it begins to go.</summary>
    private bool _isWanted;

    public UITransitionOverlay() : this(new Night())
    {
    }

    /// <param name="cover">Covers the page in place of a plain night.</param>
    public UITransitionOverlay(View cover)
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _cover = cover;
        _cover.Name = "Cover";
        _cover.Active = false;
        Children = [_cover, _sign];
    }

    /// <summary>The page below hears no keys while it is covered. This may use them.</summary>
    public Func<KeyPress, bool>? KeyPassedOn { get; init; }

    public bool IsShowing() => _cover.Active && _cover.Alpha > Noticeable;

    /// <summary>From now on the sign stands on the cover: it takes a while until something else is seen.</summary>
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

    /// <summary>Fades the cover in; ends at once when it is there already.</summary>
    public IEnumerator AnimateShow(float duration)
    {
        if (_isWanted && IsShowing()) yield break;
        _isWanted = TrapsFocus = true;
        if (_hasSign) Tween.FadeIn(_sign, duration, Ease.SmoothStep);
        yield return Tween.FadeIn(_cover, duration, Ease.SmoothStep);
    }

    /// <summary>Fades the cover out.</summary>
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
