/*
 * Draws a string that rises to the right, then a glowing card with a number for each level on top
 * of it. HeightAt places both, so the cards stay on the curve.
 */
using System.Globalization;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>The first levels on a rising string. Which one is the player's isn't known yet.</summary>
internal sealed class RisingLevels : DrawnPicture
{
    private const int Levels = 6;
    private const float First = 240, Gap = 160;

    protected override void Paint(PicturePen pen)
    {
        using (var way = new SKPathBuilder())
        {
            way.MoveTo(-400, HeightAt(-400));
            for (var x = -390; x <= 1700; x += 10) way.LineTo(x, HeightAt(x));
            using var line = way.Detach();
            pen.Line(Look.SizeString, Look.String, line);
        }
        for (var level = 1; level <= Levels; level++)
        {
            var x = First + (level - 1) * Gap;
            var y = HeightAt(x);
            var tone = Look.Level(level);
            pen.Glow(x, y, 110, tone, .6f);
            Surface.Bright(tone, Look.RadiusCard).Paint(pen.Canvas, SKRect.Create(x - 36, y - 48, 72, 96));
            pen.Text(level.ToString(CultureInfo.InvariantCulture), x, y, Look.On(tone));
        }
    }

    /// <summary>
    /// A smaller y is higher: 510 up to x = -160, 360 at 640, and 210 from 1440 on. Level 1 at x =
    /// 240 gets about 466.
    /// </summary>
    private static float HeightAt(float x) => 360 - 150 * MathF.Sin(Math.Clamp((x - 640) / 800, -1, 1) * MathF.PI / 2);
}
