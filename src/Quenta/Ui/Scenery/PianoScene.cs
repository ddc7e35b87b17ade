/*
 * Paints the whole scene in one pass from back to front, with one paint whose color, stroke and
 * shader are switched between the steps. The order matters: the moonlight falls on the white keys,
 * while the black keys and the moon's face cover it. The moon is placed relative to the page, the
 * keys relative to the middle of the screen.
 */
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A keyboard along the bottom of a page, lit by a moon above it.</summary>
public sealed class PianoScene(float moonX, float moonY, float moonRadius) : SceneryLayer
{
    private const float Top = 430;
    private const float KeyWidth = 92;
    private const float BlackWidth = 54;
    private const float BlackHeight = 172;

    protected override void Draw(SKCanvas canvas)
    {
        float x = Beyond + moonX, y = Extra / 2 + moonY, top = Extra / 2 + Top;
        using var paint = new SKPaint { IsAntialias = true, IsDither = true };
        using var moonlight = Halo.Light(new SKPoint(x, y), 4.4f * moonRadius, Look.Blend(Look.LightWarm, Look.String, .55f), .7f);
        using var keys = SKShader.CreateLinearGradient(new SKPoint(0, top), new SKPoint(0, Size.Height), [Look.SurfaceLit, Look.GroundHillNear], SKShaderTileMode.Clamp);
        paint.Color = Look.LightWarm;
        paint.IsStroke = true;
        paint.StrokeWidth = 5;
        canvas.DrawCircle(x, y, moonRadius + 78, paint);
        paint.IsStroke = false;
        paint.Color = Look.GroundDeep;
        canvas.DrawRect(0, top, Size.Width, Size.Height - top, paint);
        // Counted from the middle, so that a wider screen shows more keys.
        var first = (int)MathF.Floor((Beyond - Size.Width / 2) / KeyWidth) - 8;
        // At a page width of 1280, the first key is floor(-640 / 92) - 8 = -15, which starts 1380
        // to the left of the middle.
        for (var i = first; X(i) < Size.Width; i++)
        {
            paint.Shader = keys;
            // Reaches below the screen by one corner radius, so that only the upper corners look
            // round.
            canvas.DrawRoundRect(X(i) + 2, top, KeyWidth - 4, Size.Height - top + Look.RadiusSmall, Look.RadiusSmall, Look.RadiusSmall, paint);
        }
        paint.Shader = moonlight;
        canvas.DrawCircle(x, y, 4.4f * moonRadius, paint);
        paint.Shader = null;
        for (var i = first; X(i) < Size.Width; i++)
        {
            // A black key sits on the left edge of white key i. Edges 0 and 3 of each seven have
            // none, as between B and C and between E and F. Adding 7 keeps the remainder positive
            // left of the middle: -4 gives 3.
            if ((i % 7 + 7) % 7 is 0 or 3) continue;
            paint.Color = Look.GroundDeep;
            canvas.DrawRoundRect(X(i) - BlackWidth / 2, top - 2, BlackWidth, BlackHeight, Look.RadiusSmall, Look.RadiusSmall, paint);
        }
        paint.Color = Look.String;
        canvas.DrawRect(0, top - Look.SizeString, Size.Width, Look.SizeString, paint);

        using var face = SKShader.CreateLinearGradient(new SKPoint(0, y - moonRadius), new SKPoint(0, y + moonRadius), [Look.LightWarm, Look.LightWarmFoot], SKShaderTileMode.Clamp);
        paint.Shader = face;
        canvas.DrawCircle(x, y, moonRadius, paint);

        float X(int key) => Size.Width / 2 + key * KeyWidth;
    }
}
