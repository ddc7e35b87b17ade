using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Highway;

/// <summary>The pictures of notes. Each one is painted once and then copied, which is many times faster.</summary>
internal sealed class NoteArt
{
    // The standard deviations of the blurs.
    private const float NearBlur = 4;
    private const float WideBlur = 12;

    private static readonly SKRect HeadArea = SKRect.Create(-Look.NoteWidth / 2, -Look.NoteHeight / 2, Look.NoteWidth, Look.NoteHeight);
    private static readonly SKMaskFilter Near = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, NearBlur);
    private static readonly SKMaskFilter Wide = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, WideBlur);

    private readonly Dictionary<(HeadText, SKColor, bool), Sprite> _heads = [];
    private readonly Dictionary<SKColor, Sprite> _glows = [];
    private readonly Dictionary<SKColor, Sprite> _tailEnds = [];
    private readonly Dictionary<(string, TextStyle, SKColor), Sprite> _words = [];

    /// <summary>The head of a note. Faint heads are for notes that are over or not active yet.</summary>
    public Sprite Head(HeadText text, SKColor tone, bool isFaint) =>
        _heads.TryGetValue((text, tone, isFaint), out var head) ? head : _heads[(text, tone, isFaint)] = NewHead(text, tone, isFaint);

    /// <summary>The light around a glowing head.</summary>
    public Sprite Glow(SKColor tone) => _glows.TryGetValue(tone, out var glow) ? glow : _glows[tone] = NewGlow(tone);

    /// <summary>The round end of a tail. Its center is at the position where it is drawn.</summary>
    public Sprite TailEnd(SKColor color) => _tailEnds.TryGetValue(color, out var end) ? end : _tailEnds[color] = NewTailEnd(color);

    /// <summary>A word, centered at the position where its baseline is drawn.</summary>
    public Sprite Word(string text, TextStyle style, SKColor color) =>
        _words.TryGetValue((text, style, color), out var word) ? word : _words[(text, style, color)] = NewWord(text, style, color);

    private static Sprite NewHead(HeadText text, SKColor tone, bool isFaint)
    {
        var area = SKRect.Inflate(HeadArea, NearBlur * 3, NearBlur * 3);
        area.Offset(1, 2.5f);
        return new Sprite(SKRect.Inflate(area, 1, 3), canvas => PaintHead(canvas, text, tone, isFaint));
    }

    private static Sprite NewGlow(SKColor tone) => new(SKRect.Inflate(HeadArea, WideBlur * 3, WideBlur * 3), canvas => PaintGlow(canvas, tone));

    private static Sprite NewTailEnd(SKColor color)
    {
        const float most = Look.NoteTail / 2 + 1;
        return new Sprite(new SKRect(0, -most, most, most), canvas =>
        {
            // The tail is a whole number of pixels high.
            var scale = canvas.TotalMatrix.ScaleX;
            var radius = MathF.Round(Look.NoteTail / 2 * scale) / scale;
            using var paint = new SKPaint { Color = color, IsAntialias = true };
            canvas.DrawCircle(0, 0, radius, paint);
        });
    }

    private static Sprite NewWord(string text, TextStyle style, SKColor color)
    {
        var half = Letters.Measure(text, style) / 2 + 2;
        return new Sprite(new SKRect(-half, -style.Size * 1.2f, half, style.Size * .4f), canvas => Letters.Draw(canvas, text, 0, 0, style, color));
    }

    public static void PaintGlow(SKCanvas canvas, SKColor tone)
    {
        using var paint = new SKPaint { Color = tone.WithAlpha(230), IsAntialias = true, MaskFilter = Wide };
        canvas.DrawRoundRect(HeadArea, Look.RadiusHead, Look.RadiusHead, paint);
    }

    public static void PaintHead(SKCanvas canvas, HeadText text, SKColor tone, bool isFaint)
    {
        using var paint = new SKPaint { Color = Look.GroundDeep.WithAlpha(153), IsAntialias = true, MaskFilter = Near };
        var shadow = HeadArea;
        shadow.Offset(2, 5);
        canvas.DrawRoundRect(shadow, Look.RadiusHead, Look.RadiusHead, paint);
        paint.MaskFilter = null;
        if (isFaint)
        {
            paint.Color = Look.GroundDeep;
            canvas.DrawRoundRect(HeadArea, Look.RadiusHead, Look.RadiusHead, paint);
            paint.Color = SKColors.White.WithAlpha((byte)(255 * Look.Dimmed));
            canvas.SaveLayer(paint);
        }
        paint.Color = tone;
        canvas.DrawRoundRect(HeadArea, Look.RadiusHead, Look.RadiusHead, paint);
        paint.Color = SKColors.Black;
        paint.Shader = SKShader.CreateLinearGradient(new SKPoint(0, HeadArea.Top), new SKPoint(0, HeadArea.Top + HeadArea.Height * Look.LightReach),
            [Look.Light, Look.Light.WithAlpha(0)], SKShaderTileMode.Clamp);
        canvas.DrawRoundRect(HeadArea, Look.RadiusHead, Look.RadiusHead, paint);
        paint.Shader.Dispose();
        Letters.Draw(canvas, text.Fret, 0, 9, Letters.Fret, Look.TextMain);
        if (text.Above != "") Letters.Draw(canvas, text.Above, 0, -16, Letters.Finger, Look.TextMain);
        if (text.Below is HeadText.DownStroke or HeadText.UpStroke) StrokeSign.Paint(canvas, isDown: text.Below == HeadText.DownStroke, 0, 22, 1, Look.TextMain.WithAlpha(204));
        else if (text.Below != "") Letters.Draw(canvas, text.Below, 0, 23, Letters.Finger, Look.TextMain);
        if (isFaint) canvas.Restore();
    }
}

/// <summary>The text on a head: the fret, the kind of stroke above it, and the finger or stroke direction below it.</summary>
internal readonly record struct HeadText(string Fret, string Above, string Below)
{
    public const string DownStroke = "down";
    public const string UpStroke = "up";
}
