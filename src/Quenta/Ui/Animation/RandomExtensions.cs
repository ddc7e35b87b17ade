/*
 * Chains scale animations into small bounces that end at normal size, and shuffles the tail of an
 * array in place.
 */
using System.Collections;
using Quenta.Platform;

namespace Quenta.Ui.Animation;

/// <summary>Fixed sequences of scaling that give controls their life, and shuffles.</summary>
public static class RandomExtensions
{
    /// <summary>
    /// Each step starts from the scale the last one left: out to the factor, a dip to .9, then back
    /// to 1, about .6 seconds in all.
    /// </summary>
    public static IEnumerator Bounce(this View view, float factor)
    {
        yield return ObjectAnimator.ScaleTo(view, factor, .15f);
        yield return ObjectAnimator.ScaleTo(view, .9f, .15f);
        yield return ObjectAnimator.ScaleTo(view, 1, .3f);
    }

    public static IEnumerator BounceUp(this View view, float factor, float duration)
    {
        yield return ObjectAnimator.ScaleTo(view, factor, duration / 2);
        yield return ObjectAnimator.ScaleTo(view, 1, duration / 2);
    }

    /// <summary>Shuffles the elements from an index on.</summary>
    public static void Shuffle<T>(this Random rng, T[] array, int fromIndex)
    {
        for (var last = array.Length - 1; last > fromIndex; last--)
        {
            // The + 1 lets an element stay where it is, which keeps all orders equally likely.
            // With fromIndex 2 and last 4, other is 2, 3 or 4.
            var other = fromIndex + rng.Next(last - fromIndex + 1);
            (array[last], array[other]) = (array[other], array[last]);
        }
    }
}
