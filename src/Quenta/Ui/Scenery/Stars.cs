using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>Stars between two heights; the same count always gives the same sky.</summary>
public sealed class Stars(int count, float top, float bottom) : SceneryLayer
{
    /// <summary>Where there must be no star, so that text stays readable.</summary>
    public Func<float, float, bool>? Hidden { get; set; }

    protected override void Draw(SKCanvas canvas)
    {
        var random = new ArtRandom((uint)count);
        using var paint = new SKPaint { IsAntialias = true };
        for (var i = 0; i < count; i++)
        {
            float x = (float)random.Next(0, Stage.DesignSize.Width), y = (float)random.Next(top, bottom);
            float radius = (float)random.Next(.6, 1.7), light = (float)random.Next(.15, .6);
            if (Hidden?.Invoke(x, y) == true) continue;
            paint.Color = Look.LightWarm.WithAlpha((byte)MathF.Round(light * 255));
            // A wider sky repeats the same stars, far apart.
            for (var at = x - Stage.DesignSize.Width; at <= x + Stage.DesignSize.Width; at += Stage.DesignSize.Width)
                canvas.DrawCircle(Beyond + at, y * Size.Height / Stage.DesignSize.Height, radius, paint);
        }
    }
}
