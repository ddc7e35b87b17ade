using System.Collections;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>Covers the highway for a moment while it jumps to another position.</summary>
public sealed class Curtain : View
{
    public Curtain()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Alpha = 0;
        Background = new Surface(Look.GroundDeep);
    }

    /// <summary>Makes a change while nothing is visible.</summary>
    public IEnumerator Behind(Action change)
    {
        yield return Tween.Fade(this, 1, Look.TimeQuick, Ease.SmoothStep);
        change();
        yield return Tween.Fade(this, 0, Look.TimeMove, Ease.SmoothStep);
    }
}
