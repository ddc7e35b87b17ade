using System.Collections;
using Quenta.Platform;
using Quenta.Ui.Animation;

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

    private bool Covers { get => _cover.Active; set => _cover.Active = TrapsFocus = value; }

    public bool IsShowing() => Covers && _cover.Alpha > Noticeable;

    /// <summary>From now on the sign stands on the cover: it takes a while until something else is seen.</summary>
    public static void ShowDefaultArt() => _hasSign = true;

    public void Show()
    {
        Covers = true;
        _cover.Alpha = _sign.Alpha = 1;
        _sign.Active = _hasSign;
    }

    public void Hide()
    {
        if (_sign.Active) _hasSign = false;
        Covers = _sign.Active = false;
    }

    /// <summary>Fades the cover in; ends at once when it is there already.</summary>
    public IEnumerator AnimateShow(float duration)
    {
        if (IsShowing()) yield break;
        Show();
        StartTask(_sign.FadeAlpha(0, 1, duration));
        yield return _cover.FadeAlpha(0, 1, duration);
    }

    /// <summary>Fades the cover out, from fully there whatever it was before.</summary>
    public IEnumerator AnimateHide(float duration)
    {
        Covers = true;
        StartTask(_sign.FadeAlpha(1, 0, duration));
        yield return _cover.FadeAlpha(1, 0, duration);
        Hide();
    }

    public IEnumerator WaitForCompletion()
    {
        yield return Wait.Until(() => !IsShowing());
    }

    protected override bool OnKey(KeyPress key) => Covers && KeyPassedOn?.Invoke(key) == true;
}
