using System.Collections;
using Quenta.Platform;
using Quenta.Ui.Animation;

namespace Quenta.Ui;

/// <summary>Covers the whole screen while scenes change, perhaps with a picture on the cover.</summary>
public sealed class UITransitionOverlay : View
{
    /// <summary>From this opacity on the cover counts as being there.</summary>
    private const float Noticeable = .1f;

    private readonly View _cover;
    private readonly View _picture;

    /// <summary>The picture may be shown. Fading in asks only <see cref="hasSongArt"/>.</summary>
    public bool showAlbumArt;

    /// <summary>There is a picture.</summary>
    public bool hasSongArt;
    public float transitionImageAlpha = .3f;

    public UITransitionOverlay() : this(new Sign(Look.SizeSign) { Anchor = Anchor.Middle })
    {
    }

    /// <param name="picture">Stands on the cover.</param>
    /// <param name="cover">Covers the page in place of a plain night.</param>
    public UITransitionOverlay(View picture, View? cover = null)
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _picture = picture;
        _cover = cover ?? new Night();
        _cover.Name = "Cover";
        _cover.TakesPointer = true;
        _cover.Active = false;
        _picture.Active = false;
        Children = [_cover, _picture];
    }

    /// <summary>The page below hears no keys while it is covered. This may use them.</summary>
    public Func<KeyPress, bool>? KeyPassedOn { get; init; }

    private bool Covers { get => _cover.Active; set => _cover.Active = TrapsFocus = value; }

    public bool IsShowing() => Covers && _cover.Alpha > Noticeable;

    public void Show()
    {
        _cover.Alpha = 1;
        Covers = true;
        _picture.Active = hasSongArt && showAlbumArt;
        _picture.Alpha = transitionImageAlpha;
    }

    public void Hide() => Covers = _picture.Active = false;

    /// <summary>Puts the cover up or down at once, without its picture.</summary>
    public void SetOverlayVisible(bool visible)
    {
        Hide();
        _cover.Alpha = 1;
        Covers = visible;
        _picture.Alpha = transitionImageAlpha;
    }

    /// <summary>Fades the cover in; ends at once when it is there already.</summary>
    public IEnumerator AnimateShow(float duration, bool showArt)
    {
        if (Covers && _cover.Alpha >= Noticeable) yield break;
        var art = showArt && hasSongArt;
        Covers = true;
        _picture.Active = art;
        if (art) StartTask(_picture.FadeAlpha(0, transitionImageAlpha, duration));
        yield return _cover.FadeAlpha(0, 1, duration);
    }

    /// <summary>Fades the cover out, from fully there whatever it was before.</summary>
    public IEnumerator AnimateHide(float duration, bool showArt)
    {
        Covers = true;
        var art = showArt && showAlbumArt && hasSongArt;
        _picture.Active = art;
        if (art) StartTask(_picture.FadeAlpha(_picture.Alpha, 0, duration * .8f));
        yield return _cover.FadeAlpha(1, 0, duration);
        Hide();
    }

    public IEnumerator WaitForCompletion()
    {
        yield return Wait.Until(() => !IsShowing());
    }

    /// <summary>Shows the program's sign, or no picture at all.</summary>
    public void ShowDefaultArt(bool showDefault)
    {
        showAlbumArt = hasSongArt = showDefault;
        transitionImageAlpha = showDefault ? 1 : 0;
        if (!showDefault) _picture.Active = false;
    }

    protected override bool OnKey(KeyPress key) => Covers && KeyPassedOn?.Invoke(key) == true;
}
