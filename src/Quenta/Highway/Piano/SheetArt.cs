using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Highway;

/// <summary>
/// The still background of the notes: a moonlit hill with the staves on it, which gets darker to the right. Lengths are in design
/// pixels.
/// </summary>
internal sealed class SheetArt : IDisposable
{
    /// <summary>The average height of the hill's crest.</summary>
    public const float Crest = 96;

    private const float LineWidth = 3.5f;

    /// <summary>The share of the width where the dusk starts, and its strength at the right edge.</summary>
    private const float DuskFrom = .4f;
    private const float MostDusk = .66f;

    /// <summary>The charge fills the left quarter, and fades out from the second share on.</summary>
    private const float ChargeWidth = .25f;
    private const float ChargeMelts = .4f;

    private const float MoonY = 92;
    private const float MoonRadius = 44;
    private const float HaloRadius = 190;

    /// <summary>The width of a clef to the left of its center, and the distance from there to the play line, in staff spaces.</summary>
    private const float ClefWidth = 1.4f;
    private const float ClefGap = 1.5f;

    private static readonly SKMaskFilter Near = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4);

    // In staff spaces, relative to the line that they name.
    private static readonly Icon ClefG = new(
        "M-.08 .47C-.23 .4-.32 .27-.36 .14C-.39 .01-.37-.14-.29-.26C-.23-.38-.12-.45-.01-.5C.09-.54 .19-.54 .29-.51C.47-.47 .61-.37 .7-.23C.79-.11 .82 .05 .79 .22C.76 .42 .7 .61 .55 .73"
        + "C.41 .85 .22 .96 0 .96C-.34 .96-.6 .8-.8 .6C-.98 .39-1.06 .1-1.05-.22C-1.03-.67-.83-1.01-.57-1.31C-.29-1.63 .03-1.91 .28-2.23C.45-2.46 .55-2.71 .6-2.94C.66-3.18 .65-3.42 .6-3.64"
        + "C.55-3.82 .47-3.94 .41-4.02C.34-4.12 .24-4.13 .15-4.11C-.01-4.06-.14-3.89-.21-3.65C-.27-3.43-.3-3.15-.26-2.89C-.18-2.29-.08-1.64 .02-.95C.12-.26 .23 .46 .33 1.21C.39 1.62 .35 1.91 .24 2.08"
        + "C.15 2.25 0 2.32-.15 2.3C-.26 2.28-.35 2.24-.41 2.17C-.46 2.1-.48 2.02-.45 1.93A.05 .05 0 0 0-.55 1.91C-.58 2.02-.56 2.14-.49 2.23C-.43 2.32-.32 2.4-.17 2.42C.04 2.44 .23 2.36 .36 2.15"
        + "C.47 1.95 .53 1.64 .47 1.19C.37 .44 .27-.29 .17-.97C.07-1.66-.02-2.31-.1-2.91C-.14-3.15-.14-3.41-.08-3.62C-.03-3.82 .05-3.98 .17-4.01C.22-4.03 .25-3.98 .29-3.93C.35-3.86 .37-3.74 .4-3.6"
        + "C.45-3.4 .44-3.2 .39-2.99C.34-2.78 .23-2.58 .08-2.37C-.15-2.05-.49-1.78-.76-1.47C-1.05-1.13-1.29-.75-1.31-.23C-1.32 .16-1.17 .49-.94 .73C-.72 .97-.39 1.08 0 1.08C.26 1.08 .5 1.03 .68 .88"
        + "C.86 .72 1.02 .52 1.05 .26C1.08 .03 1.02-.19 .9-.37C.78-.54 .59-.67 .35-.73C.2-.76 .05-.73-.09-.66C-.22-.6-.33-.48-.42-.34C-.51-.18-.53 0-.48 .17C-.43 .34-.31 .48-.12 .57A.05 .05 0 0 0-.08 .47Z"
        + "M-.55 1.88a.25 .25 0 1 0 .5 0a.25 .25 0 1 0-.5 0Z");

    private static readonly Icon ClefF = new(
        "M-.69-.11C-.72-.35-.62-.55-.47-.7C-.32-.85-.1-.93 .12-.93C.39-.93 .58-.79 .7-.62C.83-.45 .84-.2 .83 .05C.81 .56 .69 1.01 .37 1.37C.05 1.75-.37 2.12-.91 2.4A.03 .03 0 0 0-.89 2.44"
        + "C-.33 2.16 .18 1.89 .52 1.5C.87 1.09 1.15 .64 1.17 .07C1.18-.26 1.06-.54 .9-.76C.73-.97 .47-1.07 .12-1.07C-.14-1.07-.38-.96-.55-.79C-.73-.62-.82-.37-.79-.09A.05 .05 0 0 0-.69-.11Z"
        + "M-.76-.04a.3 .3 0 1 0 .6 0a.3 .3 0 1 0-.6 0ZM1.35-.5a.15 .15 0 1 0 .3 0a.15 .15 0 1 0-.3 0ZM1.35 .5a.15 .15 0 1 0 .3 0a.15 .15 0 1 0-.3 0Z");

    /// <summary>The crest of the hill in the background.</summary>
    private static readonly Func<float, float> FarCrest = Hill.Crest(84, 12, .0062f, 2.2f);

    private readonly float _width;
    private readonly float _foot;
    private readonly StaffPlan _plan;

    /// <param name="width">The width of the screen.</param>
    /// <param name="foot">The lower edge of the sheet.</param>
    /// <param name="plan">In design pixels, too.</param>
    /// <param name="lineX">The center of the play line.</param>
    public SheetArt(float width, float foot, StaffPlan plan, float lineX)
    {
        (_width, _foot, _plan) = (width, foot, plan);
        Backdrop = new Sprite(new SKRect(0, 0, width, foot), PaintBackdrop) { IsOpaque = true };
        Charge = new Sprite(new SKRect(0, 0, width * ChargeWidth, foot - Crest), PaintCharge);
        ChargeCrest = new Sprite(new SKRect(0, -20, width * ChargeWidth, 20), PaintChargeCrest);
        Line = new PlayLineArt(StripAt(lineX), Look.Success.WithAlpha(153));
        Moon = new Sprite(new SKRect(MoonX - HaloRadius, 0, MoonX + HaloRadius, MoonY + MoonRadius), PaintMoon);
        ClefX = lineX - Look.PlayLineWidth / 2 - ClefGap * plan.Space;
        Clefs = [.. StavesOf(plan).Select(staff => new Sprite(new SKRect(-2 * plan.Space, -5 * plan.Space, 2 * plan.Space, 3 * plan.Space), canvas =>
        {
            using var paint = new SKPaint { IsAntialias = true, Color = Look.SheetLine };
            canvas.Scale(plan.Space * .96f);
            canvas.DrawPath(staff.Clef.Path, paint);
        }))];
        Sky = Outline(0, CrestAt);
    }

    /// <summary>Everything that doesn't move.</summary>
    public Sprite Backdrop { get; }

    /// <summary>A separate picture, because buttons may cover the moon.</summary>
    public Sprite Moon { get; }

    /// <summary>A full charge without its crest. It is scaled down to the current value.</summary>
    public Sprite Charge { get; }

    public Sprite ChargeCrest { get; }

    public PlayLineArt Line { get; }

    public Sprite[] Clefs { get; }

    public float ClefX { get; }

    /// <summary>The area above the hill's crest.</summary>
    public SKPath Sky { get; }

    /// <summary>The line that a clef names, in steps from middle C.</summary>
    public static int ClefStep(int staff) => staff == 0 ? 4 : -4;

    /// <summary>The lower edge of the sky at this x position.</summary>
    public static float CrestAt(float x) => Crest - 7 * MathF.Sin(x / 210 + .6f) - 3 * MathF.Sin(x / 83);

    public void Dispose()
    {
        foreach (var sprite in (Sprite[])[Backdrop, Moon, Charge, ChargeCrest, .. Clefs]) sprite.Dispose();
        Line.Dispose();
        Sky.Dispose();
    }

    /// <summary>The largest distance between two staff lines that leaves room for the clef before the play line.</summary>
    public static float LargestSpace(float lineX) => (lineX - Look.PlayLineWidth / 2) / (ClefGap + ClefWidth);

    /// <summary>The background color of a staff line.</summary>
    public static SKColor GroundOf(int line) => line is not 0 and > -StaffPlan.TopLine and < StaffPlan.TopLine ? Look.Blend(Look.SheetSpace.WithAlpha(255), Look.SheetGround, Look.SheetSpace.Alpha / 255f) : Look.SheetGround;

    /// <summary>The color as it looks in the dusk at this position.</summary>
    /// <param name="share">The position as a share of the width, from the left.</param>
    public static SKColor InDusk(SKColor color, float share)
    {
        var place = Math.Clamp((share - DuskFrom) / (1 - DuskFrom), 0, 1);
        var dusk = Look.Blend(Look.GroundHillFar, Look.String, place);
        return Look.Blend(dusk, color, MostDusk * Ease.SmoothStep(place)).WithAlpha(color.Alpha);
    }

    /// <summary>Draws the staff lines again, on top of what has covered them.</summary>
    public void DrawLines(in WorldPen pen, SKPaint paint, float width)
    {
        paint.Color = Look.SheetLine;
        var thickness = ThicknessOf(pen.Scale);
        for (var line = 1; line <= StaffPlan.LinesOfStaff; line++)
            for (var staff = 0; staff < (_plan.HasBass ? 2 : 1); staff++)
                pen.Canvas.DrawRect(0, EdgeOf(staff == 0 ? line * 2 : -line * 2, pen.Scale), width * pen.Scale, thickness, paint);
    }

    private float MoonX => _width * .6875f;

    private static float ThicknessOf(float scale) => Math.Max(1, MathF.Round(LineWidth * scale));

    private float EdgeOf(int step, float scale) => MathF.Round(YOf(step) * scale - ThicknessOf(scale) / 2);

    private float YOf(int step) => _foot - _plan.HeightOf(step);

    private static IEnumerable<(int Top, Icon Clef)> StavesOf(StaffPlan plan) => plan.HasBass ? [(10, ClefG), (-2, ClefF)] : [(10, ClefG)];

    /// <summary>The area from a crest down to a foot. With the upper edge of the screen as its foot, it is the sky.</summary>
    private SKPath Outline(float foot, Func<float, float> crest)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(0, foot);
        for (var x = 0f; x < _width + 4; x += 4) path.LineTo(x, crest(x));
        path.LineTo(_width + 4, foot);
        path.Close();
        return path.Detach();
    }

    private void PaintBackdrop(SKCanvas canvas)
    {
        PaintSky(canvas);
        using var hill = Outline(_foot, CrestAt);
        canvas.Save();
        canvas.ClipPath(hill, antialias: true);
        canvas.Clear(Look.SheetGround);
        using var paint = new SKPaint { IsAntialias = true, Color = Look.SheetSpace };
        foreach (var (top, _) in StavesOf(_plan)) canvas.DrawRect(0, YOf(top), _width, 4 * _plan.Space, paint);
        paint.Color = Look.SheetLine;
        // Use whole pixels, because the lines are painted again over the charge.
        var scale = canvas.TotalMatrix.ScaleX;
        var thickness = ThicknessOf(scale);
        foreach (var (top, _) in StavesOf(_plan))
            for (var line = 0; line < StaffPlan.LinesOfStaff; line++)
                canvas.DrawRect(0, EdgeOf(top - line * 2, scale) / scale, _width, thickness / scale, paint);
        paint.Color = Look.SheetSpace;
        canvas.DrawRect(0, YOf(0) - LineWidth / 2, _width, LineWidth, paint);
        PaintDusk(canvas);
        using var rim = SKShader.CreateLinearGradient(new SKPoint(_width / 2, 0), new SKPoint(_width * .9f, 0),
            [SKColors.White.WithAlpha(0), SKColors.White.WithAlpha(230), SKColors.White.WithAlpha(0)], [0, .475f, 1], SKShaderTileMode.Clamp);
        paint.Color = SKColors.Black;
        paint.Shader = rim;
        paint.IsStroke = true;
        paint.StrokeWidth = 4;
        canvas.ClipRect(new SKRect(0, 0, _width, Crest * 1.5f));
        canvas.DrawPath(hill, paint);
        canvas.Restore();
    }

    private void PaintSky(SKCanvas canvas)
    {
        Night.Paint(canvas, _width, Stage.DesignSize.Height);
        using var paint = new SKPaint { IsAntialias = true };
        var random = new ArtRandom(60);
        for (var i = 0; i < 60; i++)
        {
            float x = (float)random.Next(0, 1280), y = (float)random.Next(6, 90), radius = (float)random.Next(.6, 1.7);
            paint.Color = Look.LightWarm.WithAlpha((byte)(255 * random.Next(.15, .6)));
            // No stars behind the buttons and the title.
            if (x is > 230 and < 1020 && Math.Abs(x - 640) > 100) canvas.DrawCircle(x * _width / 1280, y, radius, paint);
        }
        paint.Color = Look.GroundHillMid;
        using var hill = Outline(_foot, FarCrest);
        canvas.DrawPath(hill, paint);
    }

    private void PaintMoon(SKCanvas canvas)
    {
        using var far = Outline(0, FarCrest);
        canvas.ClipPath(far, antialias: true);
        canvas.ClipPath(Sky, antialias: true);
        using var halo = Halo.Light(new SKPoint(MoonX, MoonY), HaloRadius, Look.LightWarm, .5f);
        using var paint = new SKPaint { IsAntialias = true, IsDither = true, Shader = halo };
        canvas.DrawCircle(MoonX, MoonY, HaloRadius, paint);
        using var face = SKShader.CreateLinearGradient(new SKPoint(0, MoonY - MoonRadius), new SKPoint(0, MoonY + MoonRadius), [Look.LightWarm, Look.LightWarmFoot], SKShaderTileMode.Clamp);
        paint.Shader = face;
        canvas.DrawCircle(MoonX, MoonY, MoonRadius, paint);
    }

    private void PaintDusk(SKCanvas canvas)
    {
        const int steps = 6;
        var places = Enumerable.Range(0, steps).Select(i => i / (steps - 1f)).ToArray();
        using var dusk = SKShader.CreateLinearGradient(new SKPoint(_width * DuskFrom, 0), new SKPoint(_width, 0),
            [.. places.Select(place => Look.Blend(Look.GroundHillFar, Look.String, place).WithAlpha((byte)(255 * MostDusk * Ease.SmoothStep(place))))], places, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsDither = true, Shader = dusk };
        canvas.DrawRect(_width * DuskFrom, 0, _width, _foot, paint);
    }

    private void PaintCharge(SKCanvas canvas)
    {
        using var fall = SKShader.CreateLinearGradient(default, new SKPoint(0, _foot - Crest), [Look.SheetCharge, Look.SheetChargeFoot], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsDither = true, Shader = fall };
        canvas.DrawPaint(paint);
        Melt(canvas);
    }

    private void PaintChargeCrest(SKCanvas canvas)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(0, 0);
        for (var x = 4f; x < _width * ChargeWidth + 4; x += 4) path.LineTo(x, 3 * MathF.Sin(x / 90) + 1.5f * MathF.Sin(x / 37));
        using var crest = path.Detach();
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, Color = Look.Success.WithAlpha(128), StrokeWidth = 6, MaskFilter = Near };
        canvas.DrawPath(crest, paint);
        paint.MaskFilter = null;
        paint.Color = Look.Success;
        paint.StrokeWidth = 2;
        canvas.DrawPath(crest, paint);
        Melt(canvas);
    }

    private void Melt(SKCanvas canvas)
    {
        using var melt = SKShader.CreateLinearGradient(new SKPoint(_width * ChargeWidth * ChargeMelts, 0), new SKPoint(_width * ChargeWidth, 0), [SKColors.White, SKColors.White.WithAlpha(0)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = melt, BlendMode = SKBlendMode.DstIn };
        canvas.DrawPaint(paint);
    }

    /// <summary>The strip of the play line, which ends at the crest.</summary>
    private SKPath StripAt(float lineX)
    {
        const float half = Look.PlayLineWidth / 2;
        using var path = new SKPathBuilder();
        path.MoveTo(-half, _foot);
        for (var x = -half; x <= half; x += 4) path.LineTo(x, CrestAt(lineX + x));
        path.LineTo(half, CrestAt(lineX + half));
        path.LineTo(half, _foot);
        path.Close();
        return path.Detach();
    }
}
