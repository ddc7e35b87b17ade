/*
 * Paints the neck from Plan, which gives the positions, and Picture, which says what to highlight;
 * LearnGuitarArea sets both on its layers. Paint draws the wood first, then the strings over it,
 * and last the numbers. While IsBehind is set, wood and strings go through a blurred, translucent
 * layer, and the numbers are left out. The steps share one paint, so a shader or mask filter must
 * be cleared before the next shape.
 */
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>The fretboard with its frets and strings, and their numbers.</summary>
internal sealed class NeckBoard : NeckLayer
{
    private const int LastFret = 24;
    private const float Blur = 6;
    /// <summary>
    /// Opacity of the blurred board, 110 of 255 or about 43%; a lower value makes it fainter.
    /// </summary>
    private const byte Dark = 110;
    /// <summary>
    /// The column of the string numbers, and also the limit left of which DrawFretNumbers omits a
    /// number if that column is shown.
    /// </summary>
    private const float NumberX = 76;

    /// <summary>The mark of an open string takes the place of the string's number, which moves aside.</summary>
    private const float AsideX = 20;

    private static readonly int[] DottedFrets = [3, 5, 7, 9, 12, 15, 17, 19, 21, 24];
    private static readonly SKMaskFilter Near = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4);

    private readonly TextPen _number = new(Look.TypeBody with { Weight = Look.WeightTitle });
    private readonly TextPen _now = new(Look.TypeHeading);

    /// <summary>Shows the numbers of the strings, too. Films have no room for them.</summary>
    public bool HasStringNumbers { get; init; } = true;

    /// <summary>Dark and out of focus.</summary>
    public bool IsBehind { get; set => SetPainted(ref field, value); }

    public NeckBoard() => Cached = true;

    protected override void Paint(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true };
        if (IsBehind)
        {
            using var blur = SKImageFilter.CreateBlur(Blur, Blur);
            // Restore applies the blur and this alpha once to the finished layer, so overlapping
            // shapes don't show through each other.
            using var layer = new SKPaint { ImageFilter = blur, Color = SKColors.Black.WithAlpha(Dark) };
            canvas.SaveLayer(layer);
        }
        DrawWood(canvas, paint);
        DrawStrings(canvas, paint);
        if (IsBehind) canvas.Restore();
        else
        {
            if (HasStringNumbers) DrawStringNumbers(canvas, paint);
            DrawFretNumbers(canvas);
        }
    }

    private void DrawWood(SKCanvas canvas, SKPaint paint)
    {
        var high = Plan.Foot - Plan.Head;
        Rect(Left, Plan.Head, Right - Left, high, Look.GroundDeep);
        using (var light = Falling(Plan.Head, Plan.Head + high * .6f, Look.NeckLight, Look.NeckLight.WithAlpha(0))) Fill(Left, Right - Left, light);
        // Fret n lies between the wires n - 1 and n. Testing the left wire keeps a fret that the
        // right edge cuts off.
        for (var fret = 1; fret <= LastFret && Plan.WireOf(fret - 1) < Right; fret++)
        {
            float x = Plan.WireOf(fret - 1), width = Plan.WireOf(fret) - x;
            Rect(x, Plan.Head, width, high, Look.NeckBeats[DottedFrets.Contains(fret) ? 2 : 1]);
            if (!Picture.Fields.Contains(fret)) continue;
            var tone = NeckTones.OfFret(fret);
            using var field = Falling(Plan.Head, Plan.Foot, tone.WithAlpha(133), tone.WithAlpha(41));
            Fill(x, width, field);
        }
        // The wires need their own loop after the areas, because the area of the next fret would
        // cover the right half of a wire.
        for (var fret = 1; fret <= LastFret && Plan.WireOf(fret) < Right; fret++) Rect(Plan.WireOf(fret) - 2, Plan.Head, 4, high, Look.TextSoft.WithAlpha(107));
        Rect(Left, Plan.Head - 1, Right - Left, 2, Look.StringStill);
        paint.Color = Look.LightWarmFoot;
        canvas.DrawRoundRect(Plan.WireOf(0) - 5, Plan.Head, 10, high, 3, 3, paint);

        void Rect(float x, float y, float width, float height, SKColor color)
        {
            paint.Color = color;
            canvas.DrawRect(x, y, width, height, paint);
        }

        void Fill(float x, float width, SKShader shader)
        {
            // The paint's alpha also scales a shader, so it must be opaque here; an earlier Rect
            // may have left a translucent color.
            paint.Color = SKColors.Black;
            paint.Shader = shader;
            canvas.DrawRect(x, Plan.Head, width, high, paint);
            paint.Shader = null;
        }
    }

    private void DrawStrings(SKCanvas canvas, SKPaint paint)
    {
        for (var line = 0; line < NeckPlan.Strings; line++)
        {
            var thickness = GuitarNeck.ThicknessOf(line);
            var isLit = Picture.Lit.Contains(line);
            if (isLit)
            {
                paint.Color = Look.LightCold.WithAlpha(153);
                paint.MaskFilter = Near;
                canvas.DrawRect(Left, Plan.LineOf(line) - 5, Right - Left, 10, paint);
                paint.MaskFilter = null;
                thickness++;
            }
            // A lit string ignores Mute. Otherwise, a muted one gets 20% opacity (51 of 255)
            // instead of 50%.
            paint.Color = isLit ? Look.LightCold : NeckTones.OfString(line).WithAlpha((byte)(Picture.Mute.Contains(line) ? 51 : 128));
            canvas.DrawRect(Left, Plan.LineOf(line) - thickness / 2, Right - Left, thickness, paint);
        }
    }

    private void DrawStringNumbers(SKCanvas canvas, SKPaint paint)
    {
        for (var line = 0; line < NeckPlan.Strings; line++)
        {
            var isNow = Picture.Lit.Contains(line);
            // Only a mark at fret 0 whose look isn't Press moves the number, from 76 to 20.
            var x = Picture.Marks.Any(mark => mark.String == line && mark is { Fret: 0, Look: not MarkLook.Press }) ? AsideX : NumberX;
            paint.Color = Look.SurfaceCardFoot;
            canvas.DrawRoundRect(x - 14, Plan.LineOf(line) - 14, 28, 28, Look.RadiusMark, Look.RadiusMark, paint);
            (isNow ? _now : _number).WriteCentered(canvas, (line + 1).ToString(), x, Plan.LineOf(line), isNow ? Look.TextMain : Look.TextMuted);
        }
    }

    private void DrawFretNumbers(SKCanvas canvas)
    {
        for (var fret = 1; fret <= LastFret && Plan.WireOf(fret) < Right - 20; fret++)
        {
            // Both looks belong to one pattern, so the fret must match for Press, too.
            var isNow = Picture.Fields.Contains(fret) || Picture.Marks.Any(mark => mark.Fret == fret && mark.Look is MarkLook.Next or MarkLook.Press);
            var at = Plan.PlaceOf(0, fret).X;
            // A fret that has slid too far left gets no number, which would otherwise run into the
            // string numbers.
            if (at > (HasStringNumbers ? NumberX : 0)) (isNow ? _now : _number).WriteCentered(canvas, fret.ToString(), at, Plan.NumberLine, isNow ? Look.TextMain : Look.TextMuted);
        }
    }
}
