using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A hill from its crest down to the lower edge of the screen.</summary>
public sealed class Hill(Func<float, float> crest, SKColor top, SKColor foot) : SceneryLayer
{
    private const float Step = 4;

    public Hill(Func<float, float> crest, SKColor color) : this(crest, color, color)
    {
    }

    /// <summary>A crest of one slow wave and a faster, lower one.</summary>
    public static Func<float, float> Crest(float y, float height, float slow, float shift) => x =>
        y - height * MathF.Sin(x * slow + shift) - height * .4f * MathF.Sin(x * slow * 2.3f + shift * 2);

    /// <summary>A line along the crest.</summary>
    public SKColor Rim { get; init; }

    protected override void Draw(SKCanvas canvas)
    {
        using var path = new SKPathBuilder();
        var highest = float.MaxValue;
        path.MoveTo(0, Size.Height);
        for (var x = 0f; x < Size.Width + Step; x += Step)
        {
            var y = crest(x - Beyond) + Extra;
            highest = Math.Min(highest, y);
            path.LineTo(x, y);
        }
        path.LineTo(Size.Width + Step, Size.Height);
        path.Close();

        using var fall = SKShader.CreateLinearGradient(new SKPoint(0, highest), new SKPoint(0, Size.Height), [top, foot], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, IsDither = true, Shader = fall };
        using var shape = path.Detach();
        canvas.DrawPath(shape, paint);
        if (Rim.Alpha == 0) return;
        paint.Shader = null;
        paint.Color = Rim;
        paint.IsStroke = true;
        paint.StrokeWidth = Look.SizeLine;
        canvas.DrawPath(shape, paint);
    }
}
