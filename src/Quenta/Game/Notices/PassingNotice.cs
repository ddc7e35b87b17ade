using System.Collections;
using System.Numerics;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>A card that passes over the blurred highway: in from the right edge, and out to the left. The caller waits in between.</summary>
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

    /// <summary>The same with a picture of the award, which grows when the card has arrived.</summary>
    protected IEnumerator ShowWon(Notice card, View picture)
    {
        picture.Scale = new Vector2(PictureFrom);
        yield return Show(card);
        yield return picture.BounceUp(PictureTo, Look.TimeMove);
    }

    /// <summary>A glowing picture with a number on it.</summary>
    protected static ShiningIcon Picture(Icon icon, SkiaSharp.SKColor tone, View number) => new(icon, tone) { HasHeart = icon == Icon.Flame, Children = [number] };

    /// <param name="down">The distance of the number below the center of the picture.</param>
    protected static Label Number(int number, float down) =>
        new(number.ToString(), Look.TypeTitle) { Anchor = Anchor.Middle, Y = down, Color = Look.TextInk, Wrap = false };
}
