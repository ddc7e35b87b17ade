using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Highway;

/// <summary>The background: the night sky with its hills, and the charge that rises in it.</summary>
/// <param name="charge">The color of the charge.</param>
internal sealed class NightStage(SKColor charge) : IDisposable
{
    private const float CrestReach = 20;

    /// <summary>How far an empty charge is below the sky, so that none of its waves show.</summary>
    private const float EmptyDepth = 8;

    // The northern lights move by this many design pixels, at this many per second.
    private const float AuroraReach = 60;
    private const float AuroraSpeed = 12;
    private const float AuroraTime = .9f;

    /// <summary>How far the red tint reaches into the screen when the run is about to fail.</summary>
    private const float FailReach = 790;

    private static readonly SKMaskFilter Near = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4);

    private readonly SKPaint _fill = new();
    private readonly Fade _chargeFade = new(charge.WithAlpha(Look.ChargeFill.Alpha), charge.WithAlpha(Look.ChargeFoot.Alpha), isDown: true);
    private readonly Fade _failFade = new(Look.FailTint, Look.FailTint.WithAlpha(0), isDown: false);
    private readonly Fade _failAsleep = new(Look.FailTint.WithAlpha((byte)(Look.FailTint.Alpha / 2)), Look.FailTint.WithAlpha(0), isDown: false);
    private Sprite? _crest;
    private Sprite? _aurora;
    private float _width;

    /// <summary>Paints the sky, stars and two hills, down to the upper edge of the instrument.</summary>
    public static void PaintSky(SKCanvas canvas, float width, float foot, bool hasGlow = false)
    {
        using var paint = new SKPaint { Color = Look.GroundSky, IsAntialias = true };
        if (hasGlow) Night.Paint(canvas, width, Stage.DesignSize.Height);
        else canvas.DrawRect(0, 0, width, foot, paint);
        var random = new ArtRandom(60);
        for (var i = 0; i < 60; i++)
        {
            var x = (float)random.Next(0, 1280);
            var y = (float)random.Next(8, 200);
            var radius = (float)random.Next(.6, 1.7);
            paint.Color = Look.LightWarm.WithAlpha((byte)(255 * random.Next(.15, .6)));
            // No stars behind the buttons and the title.
            if (y >= 82 || (x is >= 100 and <= 1020 && Math.Abs(x - 640) >= 80)) canvas.DrawCircle(x * width / 1280, y * foot / Look.NeckTop, radius, paint);
        }
        PaintHill(canvas, width, foot, Hill.Crest(foot - 58, 26, .0052f, 1.2f), Look.GroundHillMid);
        PaintHill(canvas, width, foot, Hill.Crest(foot - 27, 18, .0074f, 4.1f), Look.GroundHillNear);
    }

    /// <summary>Paints the beam of light that falls on the play line. At its foot, it is as wide as the line.</summary>
    public static void PaintBeam(SKCanvas canvas, float height, float width, bool isPassed)
    {
        var tone = isPassed ? Look.Success : Look.String;
        var half = width * .4f;
        using var path = new SKPathBuilder();
        path.AddPoly([new(-10, 0), new(10, 0), new(half, height), new(-half, height)], close: true);
        using var beam = path.Detach();
        using var fall = SKShader.CreateLinearGradient(new SKPoint(0, height * .1f), new SKPoint(0, height), [tone.WithAlpha(0), tone.WithAlpha(107)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Color = SKColors.Black, IsAntialias = true, MaskFilter = Near, Shader = fall };
        canvas.DrawPath(beam, paint);
    }

    public void DrawCharge(in WorldPen pen, float foot, HighwayState state)
    {
        if (_width != pen.Size.Width)
        {
            _width = pen.Size.Width;
            _crest?.Dispose();
            _aurora?.Dispose();
            _crest = new Sprite(new SKRect(0, -CrestReach, _width / pen.Scale, CrestReach), PaintCrest);
            _aurora = new Sprite(new SKRect(0, -Look.NeckTop, _width / pen.Scale + 2 * AuroraReach, 0), PaintAurora);
            // Prepare it now, because it must not delay the music when the piece is passed.
            _aurora.Prepare(pen.Scale);
        }
        var top = MathF.Round(foot * (1 - Math.Clamp(state.Charge, 0, 1)));
        if (state.IsListening)
        {
            // The charge is inactive: dark and without waves.
            _fill.Color = Look.SurfaceWell;
            pen.Canvas.DrawRect(0, top, pen.Size.Width, foot - top, _fill);
            _fill.Color = Look.Success.WithAlpha(128);
            pen.Canvas.DrawRect(0, top, pen.Size.Width, MathF.Max(1, 2 * pen.Scale), _fill);
            return;
        }
        top += MathF.Round(EmptyDepth * pen.Scale * (1 - Math.Clamp(state.Charge, 0, 1)));
        var below = state.IsPassed ? 0 : top + MathF.Round(CrestReach * pen.Scale);
        _chargeFade.Draw(pen.Canvas, new SKRect(0, below, pen.Size.Width, foot));
        pen.Canvas.Save();
        pen.Canvas.ClipRect(new SKRect(0, 0, pen.Size.Width, foot));
        if (state.IsPassed)
        {
            var since = (float)(FrameTime.Now - state.PassedAt);
            _aurora!.Draw(pen, AuroraReach * pen.Scale * (MathF.Sin(since * AuroraSpeed / AuroraReach) - 1), foot, Math.Min(1, since / AuroraTime));
        }
        else _crest!.Draw(pen, 0, top);
        pen.Canvas.Restore();
    }

    public void DrawFail(in WorldPen pen, float foot, HighwayState state)
    {
        (state.IsListening ? _failAsleep : _failFade).Draw(pen.Canvas, new SKRect(0, 0, FailReach * pen.Scale * Math.Clamp(state.Fail, 0, 1), foot));
    }

    public void Dispose()
    {
        _fill.Dispose();
        _chargeFade.Dispose();
        _failFade.Dispose();
        _failAsleep.Dispose();
        _crest?.Dispose();
        _aurora?.Dispose();
    }

    private static void PaintHill(SKCanvas canvas, float width, float foot, Func<float, float> crest, SKColor color)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(0, foot);
        for (var x = 0f; x < width + 4; x += 4) path.LineTo(x, crest(x));
        path.LineTo(width + 4, foot);
        using var hill = path.Detach();
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawPath(hill, paint);
    }

    /// <summary>Paints the bright surface of the charge, at height 0.</summary>
    private void PaintCrest(SKCanvas canvas)
    {
        var width = canvas.LocalClipBounds.Right;
        // The rest of the charge starts at the next pixel.
        var foot = MathF.Round(CrestReach * canvas.TotalMatrix.ScaleY) / canvas.TotalMatrix.ScaleY;
        using var line = new SKPathBuilder();
        using var fill = new SKPathBuilder();
        fill.MoveTo(0, foot);
        for (var x = 0f; x < width + 4; x += 4)
        {
            var y = 3 * MathF.Sin(x / 90) + 1.5f * MathF.Sin(x / 37);
            if (x == 0) line.MoveTo(x, y);
            else line.LineTo(x, y);
            fill.LineTo(x, y);
        }
        fill.LineTo(width + 4, foot);
        using var edge = line.Detach();
        using var area = fill.Detach();
        using var paint = new SKPaint { Color = charge.WithAlpha(Look.ChargeFill.Alpha), IsAntialias = true };
        canvas.DrawPath(area, paint);
        paint.Style = SKPaintStyle.Stroke;
        paint.Color = charge.WithAlpha(128);
        paint.StrokeWidth = 6;
        paint.MaskFilter = Near;
        canvas.DrawPath(edge, paint);
        paint.MaskFilter = null;
        paint.Color = charge;
        paint.StrokeWidth = 2;
        canvas.DrawPath(edge, paint);
    }

    /// <summary>Paints three curtains of rays, which are brightest near their lower end.</summary>
    private static void PaintAurora(SKCanvas canvas)
    {
        var width = canvas.LocalClipBounds.Right;
        var random = new ArtRandom(7);
        using var ray = SKShader.CreateLinearGradient(default, new SKPoint(0, 1),
            [Look.Success.WithAlpha(0), Look.Success.WithAlpha(128), Look.Success.WithAlpha(0)], [0, .7f, 1], SKShaderTileMode.Clamp);
        using var soft = SKImageFilter.CreateBlur(7, 7);
        using var paint = new SKPaint { ImageFilter = soft };
        canvas.SaveLayer(paint);
        paint.ImageFilter = null;
        paint.Shader = ray;
        foreach (var (foot, high, slow, shift, light) in ((float, float, float, float, float)[])[(120, 120, .0046f, .4f, .5f), (176, 150, .0062f, 2.7f, .8f), (228, 130, .0051f, 5, .6f)])
        {
            var strength = .5f;
            for (var x = -10f; x < width + 10; x += 9)
            {
                strength = Math.Clamp(strength + (float)random.Next(-.3, .3), .15f, 1);
                var height = high * (.55f + .45f * strength);
                var y = foot + 20 * MathF.Sin(x * slow + shift) + 7 * MathF.Sin(x * slow * 3.1f + shift) - Look.NeckTop;
                paint.Color = SKColors.Black.WithAlpha((byte)(255 * light * strength));
                canvas.Save();
                canvas.Translate(x, y - height);
                canvas.Scale(1, height);
                canvas.DrawRect(0, 0, 10, 1, paint);
                canvas.Restore();
            }
        }
        canvas.Restore();
    }
}
