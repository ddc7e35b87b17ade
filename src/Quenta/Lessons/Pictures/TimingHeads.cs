/*
 * Draws one row for each timing, with a string and a head in that timing's color, across a shared
 * upright play line. The head's distance from the line shows how far off the stroke was.
 */
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>Where a note was when the player hit it, and the color that it gets for that.</summary>
internal sealed class TimingHeads : DrawnPicture
{
    /// <summary>
    /// A positive distance is to the right of the line: the early head is at 640 + 74 = 714, the
    /// late one at 566.
    /// </summary>
    private static readonly (SKColor Tone, float Away)[] Heads =
        [(Look.TimingEarly, 74), (Look.TimingGreat, 0), (Look.TimingLate, -74), (Look.TimingMiss, -250)];

    protected override void Paint(PicturePen pen)
    {
        const float middle = 640, top = 190, gap = 108;
        pen.Fill($"M{middle - 54} 140H{middle + 54}V590H{middle - 54}Z", Look.PlayLine, Look.PlayLine.WithAlpha(40));
        pen.Line(4, Look.PlayLineCore, new(middle, 140), new(middle, 590));
        for (var i = 0; i < Heads.Length; i++)
        {
            var (tone, away) = Heads[i];
            var y = top + i * gap;
            pen.Line(4, Look.StringStill, new(-400, y), new(1700, y));
            pen.Glow(middle + away, y, 90, tone, .9f);
            Surface.Bright(tone, Look.RadiusHead).Paint(pen.Canvas, SKRect.Create(middle + away - 30, y - 40, 60, 80));
        }
    }
}
