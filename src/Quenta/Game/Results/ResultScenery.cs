/*
 * Builds the backdrop of the results from layers, listed from the sky to the nearest hill, with
 * the arch in front of the stars and before the hills.
 */
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Game;

/// <summary>A stage at night, with a string for the stars above it, from hill to hill.</summary>
internal sealed class ResultScenery : View
{
    public ResultScenery()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Cached = true;
        Children =
        [
            new Night(),
            new StageLight(.34f),
            new Stars(110, 8, 320) { Hidden = (x, y) => Math.Abs(x - 640) < 270 && y > 70 },
            new Arch(),
            new Hill(Hill.Crest(346, 24, .0046f, 1.1f), Look.GroundHillMid),
            new Hill(Hill.Crest(376, 12, .0061f, 3.9f), Look.GroundHillNear, Look.GroundDeep),
        ];
    }

    private sealed class Arch : SceneryLayer
    {
        protected override void Draw(SKCanvas canvas)
        {
            using var path = new SKPathBuilder();
            // Runs up to 4 beyond the width, so that the last point reaches the edge: a width of
            // 1278 ends at 1280.
            for (var x = 0f; x < Size.Width + 4; x += 4)
            {
                var away = x - Size.Width / 2;
                // A parabola with its top in the middle, since y grows downward. At 640 from the
                // middle, the string is about 225 lower, at 385 plus half of Extra.
                var y = 160 + away * away * .00055f + Extra / 2;
                if (x == 0) path.MoveTo(x, y);
                else path.LineTo(x, y);
            }
            using var arch = path.Detach();
            using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = Look.SizeString, Color = Look.String };
            canvas.DrawPath(arch, paint);
        }
    }
}
