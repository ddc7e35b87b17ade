using System.Collections;
using System.Numerics;
using Quenta.Platform;
using Quenta.Ui.Animation;

namespace Quenta.Ui;

/// <summary>A block that comes in from the right and leaves to the left, or grows in its place. Starts hidden when it is hidden by opacity.</summary>
public class AnimatableContent : View
{
    private const float SlideTime = .5f;
    private const float FadeOutTime = .3f;
    private readonly DisplayType _displayType;

    public AnimatableContent(DisplayType displayType = DisplayType.EnabledAndDisabled)
    {
        _displayType = displayType;
        if (displayType == DisplayType.OnAndOffScreen) Alpha = 0;
    }

    /// <summary>What hides a block at the end of a motion.</summary>
    public enum DisplayType
    {
        /// <summary>It is switched off and on.</summary>
        EnabledAndDisabled = 0,

        /// <summary>It stays active, and is clear or not.</summary>
        OnAndOffScreen = 1,
    }

    /// <summary>Slides only a third of the way, and fades meanwhile.</summary>
    public bool fadeInOut { get; init; } = true;

    public bool isAnimating { get; private set; }

    public IEnumerator AnimateShow() => Animated(() =>
    {
        Reveal();
        Stage!.Arrange();
        Scale = Vector2.One;
        Offset = new Vector2(Way, 0);
        if (fadeInOut) StartTask(this.FadeAlpha(0, 1, SlideTime));
        return Tween.Move(this, Vector2.Zero, SlideTime);
    });

    public IEnumerator AnimateHide() => Animated(() =>
    {
        Scale = Vector2.One;
        if (fadeInOut) StartTask(this.FadeAlpha(1, 0, FadeOutTime));
        return Tween.Move(this, new Vector2(-Way, 0), SlideTime);
    });

    /// <summary>Grows out of its middle, a little too far at first when it bounces.</summary>
    public IEnumerator AnimateShowBounce(float time = .2f, bool bounces = true, float bounceTime = .15f, float bounceScale = 1.2f)
    {
        Reveal();
        Scale = new Vector2(.2f);
        yield return Animated(() => ObjectAnimator.ScaleTo(this, bounces ? bounceScale : 1, time));
        if (bounces) yield return Animated(() => ObjectAnimator.ScaleTo(this, 1, bounceTime));
    }

    public IEnumerator AnimateHideBounce(float time = .2f, bool bounces = true, float bounceTime = .15f, float bounceScale = 1.2f)
    {
        if (bounces) yield return Animated(() => ObjectAnimator.ScaleTo(this, bounceScale, bounceTime));
        yield return Animated(() => ObjectAnimator.ScaleTo(this, 0, time));
        Scale = Vector2.One;
        if (_displayType == DisplayType.OnAndOffScreen) Alpha = 0;
        else Active = false;
    }

    private float Way => fadeInOut ? Size.Width / 3 : Size.Width;

    private void Reveal()
    {
        Active = true;
        if (_displayType == DisplayType.OnAndOffScreen) Alpha = 1;
    }

    private IEnumerator Animated(Func<object> motion)
    {
        isAnimating = true;
        try
        {
            yield return motion();
        }
        finally
        {
            isAnimating = false;
        }
    }
}
