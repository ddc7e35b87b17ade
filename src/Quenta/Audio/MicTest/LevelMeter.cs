/*
 * Draws a fixed-size row of 20 lamps and lights as many from the left as the level calls for.
 */
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Audio;

/// <summary>The volume as a row of lamps from green to red.</summary>
internal sealed class LevelMeter : View
{
    private const int Lamps = 20;
    private const float LampWidth = 8;
    private const float Step = LampWidth + Look.SpaceHair;

    public LevelMeter()
    {
        Width = Lamps * Step;
        Height = Look.SizeIconSmall;
    }

    /// <summary>From 0 to 1, the loudest possible sound.</summary>
    public float Level { set => SetPainted(ref field, value); get; }

    protected override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true };
        for (var i = 0; i < Lamps; i++)
        {
            // Runs from 0.05 to 1. Squaring it holds the color change back: lamp 9 has 0.5, but
            // only 0.25 in the blend. At level 0.5, lamps 0 to 9 are lit.
            var heat = (i + 1f) / Lamps;
            paint.Color = i < Level * Lamps ? Look.Blend(Look.Danger, Look.Success, heat * heat) : Look.SurfaceWell;
            canvas.DrawRoundRect(SKRect.Create(i * Step, 0, LampWidth, Size.Height), LampWidth / 2, LampWidth / 2, paint);
        }
    }
}
