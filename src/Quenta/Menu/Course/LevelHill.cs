using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Menu;

/// <summary>A hill in its level's color. The course runs over it as a string, gold up to the player's position.</summary>
public sealed class LevelHill : View
{
    public const float HillWidth = 400;

    /// <summary>The course extends this far beyond its first and last hill.</summary>
    public const float Beyond = 40;

    /// <summary>The height of the crest above the lower edge of the page.</summary>
    private const float Highest = 376;
    private const float Dusk = .8f;
    private const float Thickness = 4;
    private const float Step = 4;

    private readonly SKColor[] _colors;
    private readonly bool _isFirst;
    private readonly bool _isLast;

    public LevelHill(int level, int levels)
    {
        Anchor = Anchor.BottomEdge;
        Height = Highest;
        Cached = true;
        (_isFirst, _isLast) = (level == 1, level == levels);
        var tone = ColorOf(level);
        _colors = [Look.Blend(ColorOf(Math.Max(1, level - 1)), tone, .5f), tone, Look.Blend(ColorOf(Math.Min(levels, level + 1)), tone, .5f)];
    }

    /// <summary>Where the gold ends, measured from the left edge.</summary>
    public float Gone { get; init; }

    /// <summary>The height of the course above the lower edge of the page.</summary>
    /// <param name="x">Measured from the hill's left edge.</param>
    public static float HeightAt(float x) => Stage.DesignSize.Height - 396 + 52 * MathF.Cos((x / HillWidth - .5f) * MathF.Tau);

    protected override void Draw(SKCanvas canvas)
    {
        // Slightly wider than the hill, to leave no gap before the next one.
        float from = _isFirst ? -Beyond : 0, to = HillWidth + (_isLast ? Beyond : 1);
        // Hills end at whole pixels, because half a pixel would show as a line between them.
        canvas.ClipRect(new SKRect(from, -Thickness, to, Size.Height));
        from -= Step;
        to += Step;
        using var crest = Crest(from, to);
        using var outline = new SKPathBuilder();
        outline.AddPath(crest);
        outline.LineTo(to, Size.Height);
        outline.LineTo(from, Size.Height);
        using var hill = outline.Detach();
        using var across = SKShader.CreateLinearGradient(default, new SKPoint(HillWidth, 0), _colors, SKShaderTileMode.Clamp);
        using var dusk = Hill.Fall(0, Dusk * Size.Height, Look.GroundDeep.WithAlpha(26), Look.GroundDeep);
        using var paint = new SKPaint { IsAntialias = true };
        paint.Shader = across;
        canvas.DrawPath(hill, paint);
        paint.Shader = dusk;
        canvas.DrawPath(hill, paint);
        paint.Shader = null;

        paint.IsStroke = true;
        paint.StrokeWidth = Thickness;
        PaintLine(Math.Max(from, Gone), to, Look.String);
        PaintLine(from, Math.Min(to, Gone), Look.Gold);

        void PaintLine(float start, float end, SKColor color)
        {
            if (start >= end) return;
            using var line = Crest(start, end);
            paint.Color = color;
            canvas.DrawPath(line, paint);
        }
    }

    public static SKColor ColorOf(int level) => Look.Blend(Look.Level(level), Look.GroundHillFar, .54f);

    private SKPath Crest(float from, float to)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(from, Size.Height - HeightAt(from));
        for (var x = from + Step; x < to; x += Step) path.LineTo(x, Size.Height - HeightAt(x));
        path.LineTo(to, Size.Height - HeightAt(to));
        return path.Detach();
    }
}
