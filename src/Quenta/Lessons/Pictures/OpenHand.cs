using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>The back of a hand with numbers on its fingers.</summary>
/// <param name="first">The finger with number 1: 0 is the thumb, 1 the index finger.</param>
/// <param name="lit">Numbers of the highlighted fingers.</param>
internal sealed class OpenHand(int first, params int[] lit) : DrawnPicture
{
    /// <summary>The ends of the right hand's fingers, from the thumb on.</summary>
    private static readonly (SKPoint Root, SKPoint Tip, float Width)[] Fingers =
    [
        (new(-62, 96), new(-158, -4), 30),
        (new(-62, 10), new(-84, -128), 27),
        (new(-18, -4), new(-24, -160), 28),
        (new(28, 0), new(36, -138), 27),
        (new(70, 24), new(94, -84), 24),
    ];

    /// <summary>The left hand, whose thumb points to the right.</summary>
    public bool IsLeft { get; init; }

    public float Middle { get; init; } = 640;

    public SKColor Light { get; init; } = Look.LightWarm;

    /// <summary>Without numbers, the picture is about the fingertips.</summary>
    public bool HasNumbers { get; init; } = true;

    protected override void Paint(PicturePen pen)
    {
        var side = IsLeft ? -1 : 1;
        pen.Canvas.Translate(Middle, 372);
        pen.Canvas.Scale(1.3f);
        pen.Limb(At(new(4, 90)), 74, At(new(8, 250)), 48, Look.Hand, Look.HandDark.WithAlpha(0));
        for (var finger = 0; finger < Fingers.Length; finger++)
        {
            var (root, tip, width) = Fingers[finger];
            var number = finger - first + 1;
            var isLit = lit.Contains(number);
            pen.Limb(At(root), width + 6, At(tip), width, isLit && HasNumbers ? Light : Look.Blend(Look.LightWarm, Look.Hand, .6f), Look.Hand, isLit && HasNumbers ? Light.WithAlpha(140) : default);
            if (!HasNumbers && isLit) pen.Glow(At(tip).X, tip.Y, width * 2.2f, Light, 1);
            if (!HasNumbers || number < 1) continue;
            pen.Disc(At(tip).X, tip.Y, 21, isLit ? Look.GroundDeep : Look.HandDark);
            pen.Text(number.ToString(), At(tip).X, tip.Y, isLit ? Look.TextMain : Look.TextSoft);
        }

        SKPoint At(SKPoint point) => new(point.X * side, point.Y);
    }
}
