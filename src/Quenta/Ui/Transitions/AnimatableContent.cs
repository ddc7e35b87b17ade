using System.Collections;
using System.Numerics;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>A block that slides in from the right and out to the left. Invisible until it is shown.</summary>
public sealed class AnimatableContent : View
{
    private const float SlideTime = .5f;

    public AnimatableContent() => Alpha = 0;

    public IEnumerator AnimateShow()
    {
        Alpha = 1;
        Stage!.Arrange();
        Offset = new Vector2(Size.Width, 0);
        yield return Tween.Move(this, Vector2.Zero, SlideTime);
    }

    public IEnumerator AnimateHide()
    {
        yield return Tween.Move(this, new Vector2(-Size.Width, 0), SlideTime);
    }
}
