/*
 * Paints a headstock with six strings, each running from the neck over the nut to its post, and
 * creates the matching peg buttons for a page. Pegs is the shared table: its index is the string,
 * 0 being the highest, and posts, shafts and buttons all take their side and row from it. Draw
 * works from back to front with one paint, so each helper has to hand that paint back without a
 * shader, mask filter or stroke mode.
 */
using Quenta.Audio;
using Quenta.Highway;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>The headstock with its tuning pegs. One string is highlighted up to its peg.</summary>
internal sealed class Headstock : SceneryLayer
{
    private const float Middle = 288;
    private const float Nut = 540;

    private static readonly SKMaskFilter Near = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4);

    /// <summary>The side and row of each string's peg, beginning with the highest string. Row 0 is at the top.</summary>
    private static readonly (int Side, int Row)[] Pegs = [(1, 2), (1, 1), (1, 0), (-1, 0), (-1, 1), (-1, 2)];

    /// <summary>
    /// Index into Pegs of the highlighted string; the picture depends on no other state of its own.
    /// </summary>
    private readonly int _lit;

    public Headstock(int lit)
    {
        _lit = lit;
        Cached = true;
    }

    /// <summary>The button of a peg, at its position on the page.</summary>
    public static TunerNote NewPeg(int line, bool isHighlighted, Action? clicked = null) => new(AudioController.ebgdaeNames[^(line + 1)])
    {
        X = Middle + Pegs[line].Side * 158 - Look.SizeHeadLarge / 2, Y = HeightOf(Pegs[line].Row) - Look.SizeHeadLarge * 2 / 3,
        IsHighlighted = isHighlighted, Clicked = clicked,
    };

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Translate(Beyond, Extra / 2);
        // The separate layer confines the fade at the end to the headstock. Without it, DstIn
        // would also erase what is already on the canvas.
        canvas.SaveLayer();
        using var paint = new SKPaint { IsAntialias = true, Color = Look.LightWarmFoot.WithAlpha(128) };
        // A shaft spans 80 to 140 units from the middle. The board, painted next, covers its inner
        // end.
        foreach (var (side, row) in Pegs) canvas.DrawRect(Middle + side * 110 - 30, HeightOf(row) - 6, 60, 12, paint);
        DrawBoard(canvas, paint);
        for (var line = Pegs.Length - 1; line >= 0; line--) DrawString(canvas, paint, line);
        paint.Color = Look.LightWarmFoot;
        // Painted after the strings, so that the nut hides the bend they make there.
        canvas.DrawRoundRect(Middle - 62, Nut - 5, 124, 10, 3, 3, paint);

        // The neck fades into the dark.
        using var fade = SKShader.CreateLinearGradient(new SKPoint(0, 562), new SKPoint(0, 634), [SKColors.Black, SKColors.Transparent], SKShaderTileMode.Clamp);
        // DstIn keeps the layer only where the gradient is opaque: fully above 562, not at all
        // below 634.
        paint.Shader = fade;
        paint.BlendMode = SKBlendMode.DstIn;
        canvas.DrawPaint(paint);
        paint.Shader = null;
        canvas.Restore();
    }

    private static float HeightOf(int row) => 176 + row * 126;

    /// <summary>
    /// The outline mirrors itself around Middle. It runs down to 720, past the end of the fade, so
    /// its lower edge never shows.
    /// </summary>
    private static void DrawBoard(SKCanvas canvas, SKPaint paint)
    {
        using var outline = new SKPathBuilder();
        outline.MoveTo(Middle - 62, 720);
        outline.LineTo(Middle - 62, Nut);
        outline.CubicTo(Middle - 62, 500, Middle - 92, 500, Middle - 92, 460);
        outline.LineTo(Middle - 104, 150);
        outline.CubicTo(Middle - 104, 124, Middle - 90, 112, Middle - 66, 112);
        outline.CubicTo(Middle - 34, 112, Middle - 30, 128, Middle, 128);
        outline.CubicTo(Middle + 30, 128, Middle + 34, 112, Middle + 66, 112);
        outline.CubicTo(Middle + 90, 112, Middle + 104, 124, Middle + 104, 150);
        outline.LineTo(Middle + 92, 460);
        outline.CubicTo(Middle + 92, 500, Middle + 62, 500, Middle + 62, Nut);
        outline.LineTo(Middle + 62, 720);
        outline.Close();
        using var board = outline.Detach();
        using var fall = SKShader.CreateLinearGradient(new SKPoint(0, 112), new SKPoint(0, 720), [Look.SurfaceLit, Look.SurfaceCardFoot], SKShaderTileMode.Clamp);
        // The paint's alpha also applies to a shader, so the half-transparent colour of the shafts
        // must be replaced by an opaque one.
        paint.Color = SKColors.Black;
        paint.Shader = fall;
        canvas.DrawPath(board, paint);
        paint.Shader = null;
    }

    private void DrawString(SKCanvas canvas, SKPaint paint, int line)
    {
        var (side, row) = Pegs[line];
        // Lower rows have their posts farther out. String 0 leaves the nut at x 333 and ends at
        // (344, 428); string 5 mirrors it, from 243 to (232, 428).
        var post = new SKPoint(Middle + side * (44 + row * 6), HeightOf(row));
        var x = Middle + 45 - line * 18;
        using var way = new SKPathBuilder();
        way.AddPoly([new(x, 720), new(x, Nut), post], close: false);
        using var path = way.Detach();
        paint.IsStroke = true;
        // The wide blurred stroke goes first, so that the sharp string lies on top of its glow.
        if (line == _lit)
        {
            paint.Color = Look.LightCold.WithAlpha(153);
            paint.StrokeWidth = 10;
            paint.MaskFilter = Near;
            canvas.DrawPath(path, paint);
            paint.MaskFilter = null;
        }
        paint.Color = line == _lit ? Look.LightCold : NeckTones.OfString(line).WithAlpha(128);
        paint.StrokeWidth = line == _lit ? 4 : GuitarNeck.ThicknessOf(line);
        canvas.DrawPath(path, paint);
        paint.IsStroke = false;
        paint.Color = Look.LightWarmFoot;
        canvas.DrawCircle(post, 10, paint);
    }
}
