using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Highway;

/// <summary>What lies behind the notes: the night sky with its hills, and the charge that rises in it.</summary>
internal sealed class NightStage : IDisposable
{
    private const float CrestReach = 20;

    /// <summary>How far the tint reaches into the screen when the run is about to fail.</summary>
    private const float FailReach = 790;

    private static readonly SKMaskFilter Near = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4);

    private readonly SKPaint _line = new() { Color = Look.Success.WithAlpha(128) };
    private readonly Fade _chargeFade = new(Look.ChargeFill, Look.ChargeFoot, isDown: true);
    private readonly Fade _failFade = new(Look.FailTint, Look.FailTint.WithAlpha(0), isDown: false);
    private Sprite? _crest;
    private float _width;

    /// <summary>Sky, stars and two hills, down to the foot where the instrument begins.</summary>
    public static void PaintSky(SKCanvas canvas, float width, float foot)
    {
        using var paint = new SKPaint { Color = Look.GroundSky, IsAntialias = true };
        canvas.DrawRect(0, 0, width, foot, paint);
        var random = new ArtRandom(60);
        for (var i = 0; i < 60; i++)
        {
            var x = (float)random.Next(0, 1280);
            var y = (float)random.Next(8, 200);
            var radius = (float)random.Next(.6, 1.7);
            paint.Color = Look.LightWarm.WithAlpha((byte)(255 * random.Next(.15, .6)));
            // None behind the buttons and the title.
            if (y >= 82 || (x is >= 100 and <= 1020 && Math.Abs(x - 640) >= 80)) canvas.DrawCircle(x * width / 1280, y * foot / Look.NeckTop, radius, paint);
        }
        PaintHill(canvas, width, foot, foot - 58, 26, .0052f, 1.2f, Look.GroundHillMid);
        PaintHill(canvas, width, foot, foot - 27, 18, .0074f, 4.1f, Look.GroundHillNear);
    }

    public void DrawCharge(in WorldPen pen, float foot, HighwayState state)
    {
        if (_width != pen.Size.Width)
        {
            _width = pen.Size.Width;
            _crest?.Dispose();
            _crest = new Sprite(new SKRect(0, -CrestReach, _width / pen.Scale, CrestReach), PaintCrest);
        }
        var top = MathF.Round(foot * (1 - Math.Clamp(state.Charge, 0, 1)));
        if (state.IsListening)
        {
            pen.Canvas.DrawRect(0, top, pen.Size.Width, MathF.Max(1, 2 * pen.Scale), _line);
            return;
        }
        var below = top + CrestReach * pen.Scale;
        _chargeFade.Draw(pen.Canvas, new SKRect(0, below, pen.Size.Width, foot));
        pen.Canvas.Save();
        pen.Canvas.ClipRect(new SKRect(0, 0, pen.Size.Width, foot));
        _crest!.Draw(pen, 0, top);
        pen.Canvas.Restore();
    }

    public void DrawFail(in WorldPen pen, float foot, HighwayState state)
    {
        _failFade.Draw(pen.Canvas, new SKRect(0, 0, FailReach * pen.Scale * Math.Clamp(state.Fail, 0, 1), foot));
    }

    public void Dispose()
    {
        _line.Dispose();
        _chargeFade.Dispose();
        _failFade.Dispose();
        _crest?.Dispose();
    }

    private static void PaintHill(SKCanvas canvas, float width, float foot, float height, float high, float slow, float shift, SKColor color)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(0, foot);
        for (var x = 0f; x < width + 4; x += 4)
            path.LineTo(x, height - high * MathF.Sin(x * slow + shift) - high * .4f * MathF.Sin(x * slow * 2.3f + shift * 2));
        path.LineTo(width + 4, foot);
        using var hill = path.Detach();
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawPath(hill, paint);
    }

    /// <summary>The charge's surface, with its light, round height 0.</summary>
    private static void PaintCrest(SKCanvas canvas)
    {
        var width = canvas.LocalClipBounds.Right;
        using var line = new SKPathBuilder();
        using var fill = new SKPathBuilder();
        fill.MoveTo(0, CrestReach);
        for (var x = 0f; x < width + 4; x += 4)
        {
            var y = 3 * MathF.Sin(x / 90) + 1.5f * MathF.Sin(x / 37);
            if (x == 0) line.MoveTo(x, y);
            else line.LineTo(x, y);
            fill.LineTo(x, y);
        }
        fill.LineTo(width + 4, CrestReach);
        using var edge = line.Detach();
        using var area = fill.Detach();
        using var paint = new SKPaint { Color = Look.ChargeFill, IsAntialias = true };
        canvas.DrawPath(area, paint);
        paint.Style = SKPaintStyle.Stroke;
        paint.Color = Look.Success.WithAlpha(128);
        paint.StrokeWidth = 6;
        paint.MaskFilter = Near;
        canvas.DrawPath(edge, paint);
        paint.MaskFilter = null;
        paint.Color = Look.Success;
        paint.StrokeWidth = 2;
        canvas.DrawPath(edge, paint);
    }
}
