/*
 * Splits the stars over two cached layers and on each step changes only their opacity, in opposite
 * directions between .5 and 1.
 */
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>Two groups of stars that take turns in slowly getting darker and brighter.</summary>
public sealed class BreathingStars : View
{
    private const float Period = 6;

    private readonly Stars _one;
    private readonly Stars _other;

    public BreathingStars(int count, float top, float bottom)
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        // The count also seeds the positions, so equal counts would put both groups in the same
        // places; 100 gives 50 and 51.
        Children = [_one = new Stars(count / 2, top, bottom) { Cached = true }, _other = new Stars(count - count / 2 + 1, top, bottom) { Cached = true }];
    }

    /// <inheritdoc cref="Stars.Hidden"/>
    public Func<float, float, bool>? Hidden { init => _one.Hidden = _other.Hidden = value; }

    protected override void OnStep()
    {
        var wave = MathF.Sin((float)(FrameTime.Now % Period) / Period * MathF.Tau) / 4;
        _one.Alpha = .75f + wave;
        _other.Alpha = .75f - wave;
    }
}
