/*
 * Strokes a fixed path of two separate curled ends with a gap between them.
 */
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A picture for errors: a string that has snapped.</summary>
public sealed class SnappedString : View
{
    /// <summary>
    /// Parsed once and shared by all instances. Draw doesn't scale it to Size, so these coordinates
    /// fix the place and width.
    /// </summary>
    private static readonly SKPath Ends = SKPath.ParseSvgPathData(
        "M-4 84H96C128 84 146 92 150 108C153 122 138 126 137 115C136 107 145 105 149 110M372 84H270C236 84 222 72 220 58C218 45 231 41 233 51C234 58 226 61 222 57");

    protected override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = Look.SizeString, StrokeCap = SKStrokeCap.Round, Color = Look.String };
        canvas.DrawPath(Ends, paint);
    }
}
