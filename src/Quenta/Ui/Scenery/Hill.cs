using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A hill from its crest down to the bottom of the screen.</summary>
public sealed class Hill(Func<float, float> crest, SKColor top, SKColor foot) : SceneryLayer
{
    private const float Step = 4;

    public Hill(Func<float, float> crest, SKColor color) : this(crest, color, color)
    {
    }

    /// <summary>A crest made of a slow wave and a faster, lower one.</summary>
    public static Func<float, float> Crest(float y, float height, float slow, float shift) => x =>
        y - height * MathF.Sin(x * slow + shift) - height * .4f * MathF.Sin(x * slow * 2.3f + shift * 2);

    /// <summary>The color of a line along the crest.</summary>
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

        using var fall = Fall(highest, Size.Height, top, foot);
        using var paint = new SKPaint { IsAntialias = true, Shader = fall };
        using var shape = path.Detach();
        canvas.DrawPath(shape, paint);
        if (Rim.Alpha == 0) return;
        paint.Shader = null;
        paint.Color = Rim;
        paint.IsStroke = true;
        paint.StrokeWidth = Look.SizeLine;
        canvas.DrawPath(shape, paint);
    }

    /// <summary>A vertical gradient between two heights. Repeating one column takes a tenth of the time of a real gradient.</summary>
    public static SKShader Fall(float from, float to, SKColor top, SKColor foot)
    {
        var height = Math.Max(1, (int)MathF.Ceiling(to - from));
        using var surface = SKSurface.Create(new SKImageInfo(1, height));
        using var gradient = SKShader.CreateLinearGradient(default, new SKPoint(0, height), [top, foot], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsDither = true, Shader = gradient };
        surface.Canvas.DrawPaint(paint);
        using var column = surface.Snapshot();
        return column.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Clamp, SKMatrix.CreateTranslation(0, from));
    }
}
