/*
 * Prepares the pictures of the on-screen neck as sprites, with measures that follow from the size
 * of the view. The constructor derives column, scale, head and row, and then sets up the fixed
 * pictures; discs, glows and vibrating strings are made on first request and cached by their look.
 * The painting itself happens in callbacks handed to the sprites, which read those measures. They
 * are fixed for the life of an instance, so another size needs another one.
 */
using System.Globalization;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Highway;

/// <summary>The pictures of a neck of one size: its frets, its strings at rest and vibrating, and the discs on it.</summary>
internal sealed class NeckArt : IDisposable
{
    /// <summary>The number of visible frets. Beside them is the area for strumming.</summary>
    public const int Columns = 7;

    /// <summary>
    /// The last fret that can come into view: a hand at MostHand shows the frets from MostHand + 1
    /// to MostHand + Columns.
    /// </summary>
    public const int LastFret = ScreenNeck.MostHand + Columns;

    // Radii of a disc, and of the ring around it when the note is due and when it first appears.
    public const float Disc = 36;
    public const float RingDue = 42;
    public const float RingFar = 102;

    /// <summary>The height of the numbers above the strings.</summary>
    public const float Head = 40;

    /// <summary>The same as a share of the view, if that has the proportions of a screen.</summary>
    public const float HeadShare = Head / (Head + PlainRow * NeckTouch.Lines);

    /// <summary>How far a string vibrates to each side.</summary>
    private const float Swing = 9;

    // Proportions for a screen of 1280 x 720.
    private const float PlainRow = 84;
    /// <summary>
    /// A width of 1280, shared by seven frets and the strumming area, gives 160.
    /// </summary>
    private const float PlainColumn = 160;
    private const float ColorReach = 72;

    private static readonly int[] Dots = [3, 5, 7, 9, 12, 15, 17];
    /// <summary>
    /// The filters are shared by all instances, so Dispose leaves them alone.
    /// </summary>
    private static readonly SKMaskFilter Near = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4);
    private static readonly SKMaskFilter Wide = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 12);

    private readonly Dictionary<(string, SKColor), Sprite> _discs = [];
    private readonly Dictionary<(SKColor, int), Sprite> _swings = [];
    private readonly Dictionary<SKColor, Sprite> _glows = [];

    public NeckArt(SKSize size)
    {
        // The order matters: the scale needs the column, the head needs the scale, the row needs
        // the head, and the painters need them all.
        Column = size.Width / (Columns + 1);
        // The tighter direction decides, so that nothing outgrows its place. A view of 1280 x 720
        // gives the smaller of 160 / 160 and 720 / 544, so 1.
        Unit = Math.Min(Column / PlainColumn, size.Height / (Head + PlainRow * NeckTouch.Lines));
        Top = Head * Unit;
        // The strings share whatever height is left, so their distance can exceed PlainRow * Unit:
        // (720 - 40) / 6 is about 113 at scale 1.
        Row = (size.Height - Top) / NeckTouch.Lines;
        // The left edge is that of fret 1, so the visible part for a hand position begins at
        // position * Column.
        Frets = new Sprite(new SKRect(0, 0, Column * LastFret, size.Height - Top), PaintFrets) { IsOpaque = true };
        Numbers = new Sprite(new SKRect(0, -Top, Column * LastFret, 2), PaintNumbers);
        Strum = new Sprite(new SKRect(0, 0, Column, size.Height - Top), PaintStrum) { IsOpaque = true };
        // Reaches above the neck by the height of the head, because the pick is drawn there.
        Strip = new Sprite(new SKRect(0, -Top, Column, size.Height - Top), PaintStrip);
        // Height 0 is the middle of the string. There is more room below it than above, for the
        // shadow.
        Strings = [.. Enumerable.Range(0, NeckTouch.Lines).Select(line => new Sprite(new SKRect(0, -5, size.Width, 10), canvas => PaintString(canvas, line, size.Width)))];
    }

    public float Column { get; }

    public float Row { get; }

    /// <summary>The upper edge of the neck.</summary>
    public float Top { get; }

    /// <summary>The scale of everything on the neck; 1 on the smallest screen.</summary>
    public float Unit { get; }

    public Sprite Frets { get; }

    public Sprite Numbers { get; }

    public Sprite Strum { get; }

    /// <summary>The light on the strumming area, with the pick above it.</summary>
    public Sprite Strip { get; }

    public Sprite[] Strings { get; }

    /// <summary>A disc without its ring.</summary>
    public Sprite DiscOf(string label, SKColor tone) => _discs.TryGetValue((label, tone), out var disc) ? disc : _discs[(label, tone)] = NewDisc(label, tone);

    public Sprite Glow(SKColor tone) => _glows.TryGetValue(tone, out var glow) ? glow : _glows[tone] = NewGlow(tone);

    /// <summary>A vibrating string of this length in pixels.</summary>
    public Sprite SwingOf(SKColor tone, float length)
    {
        // Rounding lets nearly equal lengths share one picture: 199.8 and 200.3 both find the one
        // for 200.
        var whole = (int)MathF.Round(length);
        return _swings.TryGetValue((tone, whole), out var swing) ? swing : _swings[(tone, whole)] = NewSwing(tone, whole);
    }

    /// <summary>
    /// Includes the cached sprites, so none that came from DiscOf, Glow or SwingOf may be used
    /// afterwards.
    /// </summary>
    public void Dispose()
    {
        foreach (var sprite in (Sprite[])[Frets, Numbers, Strum, Strip, .. Strings, .. _discs.Values, .. _swings.Values, .. _glows.Values]) sprite.Dispose();
    }

    /// <summary>
    /// The margin of 18 holds the shadow, which lies 5 lower and whose blur of 4 fades out after
    /// about three times that: 5 + 12 = 17.
    /// </summary>
    private Sprite NewDisc(string label, SKColor tone) => Round(Disc + 18, canvas => PaintDisc(canvas, label, tone));

    /// <summary>
    /// The length is already in pixels, so this picture isn't scaled as a whole like those from
    /// Round; only its height follows Unit.
    /// </summary>
    private Sprite NewSwing(SKColor tone, int length) => new(new SKRect(-2, -44 * Unit, length, 44 * Unit), canvas => PaintSwing(canvas, tone, length));

    /// <summary>
    /// A blur of 12 fades out after about 36, which is the margin here.
    /// </summary>
    private Sprite NewGlow(SKColor tone) => Round(Disc + 36, canvas =>
    {
        using var paint = new SKPaint { Color = tone, IsAntialias = true, MaskFilter = Wide };
        canvas.DrawCircle(0, 0, Disc, paint);
    });

    private Sprite Round(float radius, Action<SKCanvas> paint)
    {
        var reach = radius * Unit;
        return new Sprite(new SKRect(-reach, -reach, reach, reach), canvas =>
        {
            // From here on, the painter works in unscaled measures such as Disc, around a center
            // at 0, 0.
            canvas.Scale(Unit);
            paint(canvas);
        });
    }

    private void PaintGround(SKCanvas canvas)
    {
        canvas.Clear(Look.GroundDeep);
        // The light fades out at 60 % of the height; clamping keeps the rest below it transparent.
        // It doesn't vary sideways, so frets and strumming area match where they meet.
        using var light = SKShader.CreateLinearGradient(default, new SKPoint(0, Row * NeckTouch.Lines * .6f), [Look.NeckLight, Look.NeckLight.WithAlpha(0)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = light, IsDither = true };
        canvas.DrawPaint(paint);
    }

    private void PaintFrets(SKCanvas canvas)
    {
        PaintGround(canvas);
        var height = Row * NeckTouch.Lines;
        using var paint = new SKPaint { IsAntialias = true };
        using var wire = SKShader.CreateLinearGradient(default, new SKPoint(0, height), [Look.LightCold.WithAlpha(128), Look.String.WithAlpha(77)], SKShaderTileMode.Clamp);
        for (var fret = 1; fret <= LastFret; fret++)
        {
            var x = (fret - 1) * Column;
            var tone = VadColorUtility.GetTouchColor(fret, 0);
            paint.Shader = null;
            // Odd and even frets take different entries, so that neighbors can be told apart.
            paint.Color = Look.NeckBeats[fret % 2 == 1 ? 1 : 2];
            canvas.DrawRect(x, 0, Column, height, paint);
            using (var fall = SKShader.CreateLinearGradient(default, new SKPoint(0, ColorReach * Unit), [tone.WithAlpha(66), tone.WithAlpha(0)], SKShaderTileMode.Clamp))
            {
                // The alpha of the paint also applies to a shader, so an opaque color must replace
                // the last one.
                paint.Color = SKColors.Black;
                paint.Shader = fall;
                canvas.DrawRect(x, 0, Column, ColorReach * Unit, paint);
            }
            paint.Shader = null;
            paint.Color = tone;
            canvas.DrawRect(x, 0, Column, 2, paint);
            paint.Color = Look.String.WithAlpha(56);
            if (Dots.Contains(fret)) PaintDots(canvas, x + Column / 2, isDouble: fret == 12, paint);
            // Without this, the alpha of 56 set for the dots would dim the wire to about a fifth.
            paint.Color = SKColors.Black;
            paint.Shader = wire;
            // The wire is centered on the right edge of its fret: with columns of 160, that of
            // fret 3 covers 478 to 482.
            canvas.DrawRect(x + Column - 2, 0, 4, height, paint);
        }
    }

    private void PaintDots(SKCanvas canvas, float x, bool isDouble, SKPaint paint)
    {
        // Whole rows are the borders between strings, so the marks lie between two strings: a
        // single one in the middle of the six, a pair at equal distances from it.
        foreach (var row in isDouble ? (float[])[2, 4] : [3])
            canvas.DrawRoundRect(x - 14 * Unit, Row * row - 19 * Unit, 28 * Unit, 38 * Unit, 10 * Unit, 10 * Unit, paint);
    }

    private void PaintNumbers(SKCanvas canvas)
    {
        using var paint = new SKPaint();
        for (var fret = 1; fret <= LastFret; fret++)
        {
            paint.Color = VadColorUtility.GetTouchColor(fret, 0);
            canvas.DrawRect((fret - 1) * Column, -1, Column, 1, paint);
            Letters.Draw(canvas, fret.ToString(CultureInfo.InvariantCulture), (fret - .5f) * Column, -14 * Unit, Look.TypeHeading, Look.TextSoft);
        }
    }

    private void PaintStrum(SKCanvas canvas) => PaintGround(canvas);

    private void PaintStrip(SKCanvas canvas)
    {
        var height = Row * NeckTouch.Lines;
        using var paint = new SKPaint { Color = Look.PlayLine };
        canvas.DrawRect(0, 0, Column, height, paint);
        // The glow is brightest in the middle and gone a tenth before either side; in a column of
        // 160 it runs from 16 to 144.
        using var core = SKShader.CreateLinearGradient(default, new SKPoint(Column, 0),
            [Look.PlayLineCore.WithAlpha(0), Look.PlayLineCore.WithAlpha(102), Look.PlayLineCore.WithAlpha(0)], [.1f, .5f, .9f], SKShaderTileMode.Clamp);
        paint.Color = SKColors.Black;
        paint.Shader = core;
        canvas.DrawRect(0, 0, Column, height, paint);
        var size = 22 * Unit;
        // The pick is centered 22 units above the neck, so it covers 11 to 33 of the 40 units of
        // the head.
        Icon.Plectrum.Paint(canvas, (Column - size) / 2, -22 * Unit - size / 2, size, Look.TextMain);
    }

    private void PaintString(SKCanvas canvas, int line, float width)
    {
        var thick = GuitarNeck.ThicknessOf(line) * 1.3f * Unit;
        using var paint = new SKPaint { IsAntialias = true, Color = Look.GroundDeep.WithAlpha(128) };
        // The shadow comes first and 4 pixels lower, so that the string covers its upper part.
        canvas.DrawRect(0, 4 - thick / 2, width, thick, paint);
        paint.Color = (line < 3 ? Look.NeckStringThin : Look.NeckStringWound).WithAlpha(153);
        canvas.DrawRect(0, -thick / 2, width, thick, paint);
    }

    private void PaintDisc(SKCanvas canvas, string label, SKColor tone)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Look.GroundDeep.WithAlpha(179), MaskFilter = Near };
        canvas.DrawCircle(0, 5, Disc, paint);
        // The blur served only the shadow; left in place, it would soften the edge of the disc,
        // too.
        paint.MaskFilter = null;
        paint.Color = tone;
        canvas.DrawCircle(0, 0, Disc, paint);
        // The light starts at the top of the disc and covers the share LightReach of its diameter;
        // a share of .5 would end at the center.
        using var light = SKShader.CreateLinearGradient(new SKPoint(0, -Disc), new SKPoint(0, -Disc + 2 * Disc * Look.LightReach), [Look.Light, Look.Light.WithAlpha(0)], SKShaderTileMode.Clamp);
        paint.Color = SKColors.Black;
        paint.Shader = light;
        canvas.DrawCircle(0, 0, Disc, paint);
        // Dark text goes on these two tones only. The comparison includes alpha, so a translucent
        // variant of them gets the main text color.
        Letters.Draw(canvas, label, 0, 9, Letters.Fret, tone == Look.TouchThin || tone == Look.TouchWound ? Look.TextInk : Look.TextMain);
    }

    /// <summary>
    /// Draws both extremes of the vibration as half sine waves, which are 0 at the ends and Swing *
    /// Unit in the middle.
    /// </summary>
    private void PaintSwing(SKCanvas canvas, SKColor tone, float length)
    {
        using var upper = new SKPathBuilder();
        using var lower = new SKPathBuilder();
        upper.MoveTo(0, 0);
        lower.MoveTo(0, 0);
        // The last step may pass the end, where the share is capped at 1 to bring the curve back
        // to rest: a length of 10 gives points at 0, 4, 8 and 12.
        for (var x = 0f; x < length + 4; x += 4)
        {
            var y = Swing * Unit * MathF.Sin(Math.Min(1, x / length) * MathF.PI);
            upper.LineTo(x, -y);
            lower.LineTo(x, y);
        }
        using var above = upper.Detach();
        using var below = lower.Detach();
        using var paint = new SKPaint { IsAntialias = true, Color = tone, MaskFilter = Wide };
        canvas.DrawPath(above, paint);
        canvas.DrawPath(below, paint);
        paint.MaskFilter = null;
        // The paths are open. Filling closes them along the resting string, while the stroke below
        // follows only the curve.
        paint.Color = tone.WithAlpha(102);
        canvas.DrawPath(above, paint);
        canvas.DrawPath(below, paint);
        paint.Color = tone;
        paint.IsStroke = true;
        paint.StrokeWidth = 3;
        canvas.DrawPath(above, paint);
        canvas.DrawPath(below, paint);
    }
}
