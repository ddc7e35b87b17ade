using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A full moon over a landscape; put a <see cref="Halo"/> behind it for its light.</summary>
public sealed class Moon(float x, float y, float radius) : SceneryLayer
{
    protected override void Draw(SKCanvas canvas)
    {
        var middle = new SKPoint(Beyond + x, y + Extra / 2);
        using var fall = SKShader.CreateLinearGradient(new SKPoint(0, middle.Y - radius), new SKPoint(0, middle.Y + radius), [Look.LightWarm, Look.LightWarmFoot], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = fall };
        canvas.DrawCircle(middle, radius, paint);
    }
}
