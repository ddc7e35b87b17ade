using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>A hand on the keys as the player sees it: five limbs, with the thumb toward the other hand.</summary>
internal static class KeyHand
{
    public const int Fingers = 5;

    /// <summary>How far each finger reaches, from the thumb on.</summary>
    private static readonly float[] Reach = [58, -6, -26, -10, 16];

    /// <param name="canvas">The keyboard's upper left corner is at 0, 0.</param>
    /// <param name="thumb">The center of the thumb's key.</param>
    /// <param name="isLeft">The left hand, whose thumb is on the right.</param>
    /// <param name="pressing">The pitch that each finger presses, or 0.</param>
    /// <param name="numbers">Writes the number of each finger on its tip.</param>
    public static void Draw(SKCanvas canvas, Keyboard keyboard, float thumb, bool isLeft, IReadOnlyList<int> pressing, TextPen? numbers = null)
    {
        var white = keyboard.Size.Width / keyboard.Keys.WhiteCount * (isLeft ? -1 : 1);
        var size = Math.Abs(white) / 98;
        float middle = thumb + 2 * white, foot = keyboard.Size.Height + 120 * size, tip = keyboard.Size.Height - 100 * size;
        using var paint = new SKPaint { IsAntialias = true };
        for (var finger = Fingers - 1; finger >= 0; finger--)
        {
            var x = thumb + finger * white;
            var y = tip + Reach[finger] * size;
            var presses = pressing[finger] > 0;
            if (presses)
            {
                var key = keyboard.AreaOf(pressing[finger]);
                // Black keys are further away.
                (x, y) = (key.MidX, KeyRange.IsBlack(pressing[finger]) ? key.Bottom - 30 * size : y + 6 * size);
            }
            using var limb = Limb.Path(new SKPoint(middle + (thumb + finger * white - middle) * .62f, foot), 46 * size, new SKPoint(x, y), 34 * size);
            using var fall = SKShader.CreateLinearGradient(new SKPoint(0, y - 30 * size), new SKPoint(0, foot - 60 * size),
                [presses ? Look.LightWarm : Look.Blend(Look.LightWarm, Look.Hand, .4f).WithAlpha(220), Look.Hand, Look.HandDark.WithAlpha(0)], SKShaderTileMode.Clamp);
            paint.Shader = fall;
            canvas.DrawPath(limb, paint);
            paint.Shader = null;
            numbers?.WriteCentered(canvas, (finger + 1).ToString(), x, y, Look.TextInk);
        }
    }
}
