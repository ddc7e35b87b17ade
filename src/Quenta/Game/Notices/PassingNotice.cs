using System.Collections;
using System.Numerics;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>A card that comes by over the covered highway: in from the right edge, and out to the left. Who shows it waits in between.</summary>
public abstract class PassingNotice : View
{
    private const float PictureFrom = .6f;
    private const float PictureTo = 1.1f;

    private readonly AnimatableContent _content = new() { Anchor = Anchor.Fill };

    protected PassingNotice()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Add(_content);
    }

    public IEnumerator AnimateHide()
    {
        yield return _content.AnimateHide();
        _content.Children = [];
    }

    protected IEnumerator Show(View card)
    {
        card.Anchor = Anchor.Middle;
        _content.Children = [card];
        return _content.AnimateShow();
    }

    /// <summary>The same with a picture of what was won, which grows as soon as the card has come.</summary>
    protected IEnumerator ShowWon(Notice card, View picture)
    {
        picture.Scale = new Vector2(PictureFrom);
        yield return Show(card);
        yield return picture.BounceUp(PictureTo, Look.TimeMove);
    }

    /// <summary>A shining picture with a number on it.</summary>
    protected static ShiningIcon Picture(Icon icon, SkiaSharp.SKColor tone, View number) => new(icon, tone) { HasHeart = icon == Icon.Flame, Children = [number] };

    /// <param name="down">From the middle of the picture to where it has room for a number.</param>
    protected static Label Number(int number, float down) =>
        new(number.ToString(), Look.TypeTitle) { Anchor = Anchor.Middle, Y = down, Color = Look.TextInk, Wrap = false };
}
