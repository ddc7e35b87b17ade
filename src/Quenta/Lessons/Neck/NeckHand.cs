using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>
/// The left hand as the player sees it, reaching over the far edge of the neck. Palm and fingers are two layers, because the neck is
/// between them.
/// </summary>
internal sealed class NeckHand(bool isPalm) : NeckLayer
{
    private const float Knuckle = 36;
    private const float Tip = 30;

    /// <summary>The distance from the highest fingertip to the knuckles.</summary>
    private const float Reach = 98;

    private static readonly float[] Row = [12, 0, 2, 20];

    /// <summary>The outer fingers are painted first, below the inner ones.</summary>
    private static readonly int[] Order = [0, 3, 1, 2];

    /// <summary>The four fingertips, also while they move; empty for no hand.</summary>
    public SKPoint[] Tips { get; set => SetPainted(ref field, value); } = [];

    protected override void Paint(SKCanvas canvas)
    {
        if (Tips.Length == 0) return;
        var middle = Tips.Average(tip => tip.X);
        // If all fingers press low strings, the hand still stays above the neck.
        var row = Math.Min(Tips.Min(tip => tip.Y), Plan.LineOf(.2f)) - Reach;
        var joints = Tips.Select((tip, i) => new SKPoint(middle + (tip.X - middle) * .74f, row + Row[i])).ToArray();
        using var paint = new SKPaint { IsAntialias = true };
        if (isPalm) PaintPalm(canvas, paint, joints, middle, row - 90);
        else foreach (var finger in Order) PaintFinger(canvas, paint, joints[finger], Tips[finger], finger < Picture.Fingers.Count && Picture.Fingers[finger].Presses);
    }

    private void PaintPalm(SKCanvas canvas, SKPaint paint, SKPoint[] joints, float middle, float top)
    {
        float left = joints[0].X - Knuckle, right = joints[3].X + Knuckle, low = Plan.Head + 20;
        using var outline = new SKPathBuilder();
        outline.MoveTo(left, low);
        outline.LineTo(left, joints[0].Y);
        outline.CubicTo(left, joints[0].Y - 60, middle - 130, top + 60, middle - 120, top);
        outline.LineTo(middle + 120, top);
        outline.CubicTo(middle + 130, top + 60, right, joints[3].Y - 70, right, joints[3].Y);
        outline.LineTo(right, low);
        outline.Close();
        using var palm = outline.Detach();
        using var fall = Falling(top + (low - top) * .06f, top + (low - top) * .32f, Look.HandDark.WithAlpha(0), Look.HandDark);
        paint.Shader = fall;
        canvas.DrawPath(palm, paint);
        paint.Shader = null;
    }

    private static void PaintFinger(SKCanvas canvas, SKPaint paint, SKPoint joint, SKPoint tip, bool presses)
    {
        using var finger = Limb.Path(joint, Knuckle, tip, Tip);
        var bounds = finger.Bounds;
        using var fall = Falling(bounds.Top + bounds.Height * .1f, bounds.Bottom, Look.HandDark, presses ? Look.LightWarm : Look.Hand);
        paint.Color = SKColors.Black;
        paint.Shader = fall;
        canvas.DrawPath(finger, paint);
        paint.Shader = null;
        if (presses) return;
        paint.Color = Look.LightWarm.WithAlpha(89);
        canvas.DrawRoundRect(tip.X - 12, tip.Y - 6, 24, 26, 11, 11, paint);
    }
}
