/*
 * Covers the picture with a scrim and shows the time, a ring and a ball, all set by each call of
 * Show from the position and the length in seconds.
 */
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Menu;

/// <summary>The progress of the preview, on the picture of its tile: a ring that fills up, with a ball at its end.</summary>
public sealed class PreviewClock : View
{
    private const float Thickness = 6;
    private const float RingSize = 78;

    private readonly Label _time = new("", Look.TypeStrong) { Anchor = Anchor.Middle, Wrap = false };
    private readonly Ring _ring = new(RingSize, Thickness) { Anchor = Anchor.Middle };
    private readonly Ball _ball = new() { Anchor = Anchor.Middle };

    public PreviewClock()
    {
        Active = false;
        Anchor = Anchor.Fill;
        Background = new Surface(Look.SurfaceScrim) { Radius = Look.RadiusHead };
        Children = [_ring, _time, _ball];
    }

    public SKColor Tone { set => _ring.Tone = value; }

    public void Show(float seconds, float length)
    {
        Active = true;
        // Fractions are dropped, so 59.9 counts as 59 seconds, and the time stops at the length.
        _time.Text = VadStringFormatter.TimeToMinutesAndSeconds((int)Math.Min(seconds, length));
        // A length of zero gives an empty ring instead of a division by zero.
        _ring.Value = length > 0 ? Math.Min(seconds / length, 1) : 0;
        var (across, down) = MathF.SinCos(_ring.Value * MathF.Tau);
        // The angle starts at the top and runs clockwise, with y pointing down. The radius is (78
        // - 6) / 2 = 36, so the ball is at (0, -36) at the start and at (36, 0) after a quarter.
        _ball.Offset = (RingSize - Thickness) / 2 * new System.Numerics.Vector2(across, -down);
    }
}
