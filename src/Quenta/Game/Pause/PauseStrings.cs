using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Game;

/// <summary>The strings of the neck, with the entries of the pause menu on them. The last plucked one vibrates until it comes to rest.</summary>
internal sealed class PauseStrings : View
{
    private const float Swing = 7;
    private const double Seconds = 1.2;
    private const double SwingsASecond = 5;

    // As shares of the width. Strings and light fade out here to make room for the sliders.
    private const float FadesFrom = .34f;
    private const float FadesTo = .5f;

    private const int None = -1;

    private int _plucked = None;
    private double _pluckedAt;

    /// <summary>The x position where strings start to vibrate: the end of the entry.</summary>
    public float SwingsFrom { get; init; }

    public void Pluck(int line)
    {
        _plucked = line;
        _pluckedAt = FrameTime.Now;
    }

    protected override void Draw(SKCanvas canvas)
    {
        float from = FadesFrom * Size.Width, to = FadesTo * Size.Width;
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true };
        // Reading the clock requests another picture, so a string at rest must not do it.
        var swing = _plucked == None ? 0 : Swing * (float)Math.Max(0, 1 - (FrameTime.Now - _pluckedAt) / Seconds);
        if (swing == 0) _plucked = None;
        for (var line = 0; line < PauseMenu.Strings; line++)
        {
            var color = line < 3 ? Look.NeckStringThin : Look.NeckStringWound;
            using var light = Fall(color.WithAlpha(153), color.WithAlpha(0), from, to);
            paint.Shader = light;
            paint.StrokeWidth = GuitarNeck.ThicknessOf(line);
            var y = PauseMenu.YOfString(line) + (1 - GuitarNeck.Foot) * Size.Height;
            if (line != _plucked)
            {
                canvas.DrawLine(0, y, to, y, paint);
                continue;
            }
            canvas.DrawLine(0, y, SwingsFrom, y, paint);
            using var wave = Wave(y, to, swing * (float)Math.Cos((FrameTime.Now - _pluckedAt) * SwingsASecond * Math.Tau));
            canvas.DrawPath(wave, paint);
        }
    }

    /// <summary>Darkens the area behind the sliders, where the strings end.</summary>
    public sealed class Shade : View
    {
        private const float DarkFrom = .56f;

        public Shade()
        {
            Anchor = Anchor.Fill;
            Overflow = 0;
            Cached = true;
        }

        protected override void Draw(SKCanvas canvas)
        {
            using var dark = Fall(Look.SurfaceScrim.WithAlpha(0), Look.SurfaceScrim, FadesFrom * Size.Width, DarkFrom * Size.Width);
            using var paint = new SKPaint { IsDither = true, Shader = dark };
            canvas.DrawRect(SKRect.Create(Size), paint);
        }
    }

    private static SKShader Fall(SKColor first, SKColor last, float from, float to) =>
        SKShader.CreateLinearGradient(new SKPoint(from, 0), new SKPoint(to, 0), [first, last], SKShaderTileMode.Clamp);

    private SKPath Wave(float y, float to, float swing)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(SwingsFrom, y);
        for (var x = SwingsFrom + 4; x < to + 4; x += 4) path.LineTo(x, y + swing * MathF.Sin((x - SwingsFrom) / (to - SwingsFrom) * MathF.PI));
        return path.Detach();
    }
}
