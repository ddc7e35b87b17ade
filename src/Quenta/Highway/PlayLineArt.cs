using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Highway;

/// <summary>The play line on a neck or a staff: a strip, and the beam of light that falls on it. It flashes with the beat.</summary>
internal sealed class PlayLineArt : IDisposable
{
    private readonly SKPath _shape;

    // Each in two colors: the second one is for a passed piece.
    private readonly Sprite[] _beams;
    private readonly Sprite[] _strips;
    private readonly Sprite _miss;

    /// <param name="shape">The outline of the strip in design pixels, with the center of the line at 0.</param>
    /// <param name="passed">The color of the strip after the piece is passed.</param>
    public PlayLineArt(SKPath shape, SKColor passed)
    {
        _shape = shape;
        var top = shape.Bounds.Top;
        _beams = [.. ((bool[])[false, true]).Select(isPassed => new Sprite(new SKRect(-60, 0, 60, top), canvas => NightStage.PaintBeam(canvas, top, Look.PlayLineWidth, isPassed)))];
        _strips = [Strip(Look.PlayLine, Look.PlayLineCore), Strip(passed, Look.LightCold)];
        _miss = Strip(Look.TimingMiss.WithAlpha(128), SKColors.Transparent);
    }

    /// <summary>Paints everything now, so that no frame is delayed when the piece is passed.</summary>
    public void Prepare(float scale)
    {
        foreach (var sprite in (Sprite[])[.. _beams, .. _strips, _miss]) sprite.Prepare(scale);
    }

    public void Draw(in WorldPen pen, HighwayState state)
    {
        var x = pen.X(state.Line.VisibleCenter);
        var alpha = state.Setup.HasTimingLine ? state.PlayLineAlpha : 0;
        var mood = state.IsPassed ? 1 : 0;
        _beams[mood].Draw(pen, x, 0, alpha);
        _strips[mood].Draw(pen, x, 0, alpha);
        // The flash is brightest on the first beat of a measure.
        if (state.SinceCrossing > 0 && !state.Setup.IsInstantPause)
            _strips[mood].Draw(pen, x, 0, alpha * state.SinceCrossing * (state.CrossedBeat!.isFirstBeatInMeasure ? 1 : .75f));
        _miss.Draw(pen, x, 0, state.SinceHiddenMiss);
    }

    public void Dispose()
    {
        foreach (var sprite in (Sprite[])[.. _beams, .. _strips, _miss]) sprite.Dispose();
        _shape.Dispose();
    }

    private Sprite Strip(SKColor color, SKColor core) => new(_shape.Bounds, canvas =>
    {
        var area = _shape.Bounds;
        canvas.ClipPath(_shape, antialias: true);
        using var light = SKShader.CreateLinearGradient(new SKPoint(area.Left, 0), new SKPoint(area.Right, 0),
            [core.WithAlpha(0), core.WithAlpha((byte)(core.Alpha * .4f)), core.WithAlpha(0)], [.1f, .5f, .9f], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Color = color };
        canvas.DrawPaint(paint);
        paint.Color = SKColors.Black;
        paint.Shader = light;
        canvas.DrawPaint(paint);
        paint.Shader = null;
        paint.Color = core;
        canvas.DrawRect(-2, area.Top, 4, area.Height, paint);
    });
}
