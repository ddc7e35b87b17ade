/*
 * Plots the latest detection's spectrum and background on one fixed logarithmic scale.
 */
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Audio;

/// <summary>The spectrum, and its background level.</summary>
internal sealed class SpectrumGraph : Graph
{
    private const double Lowest = -9, Highest = 5;

    public DetectionOutput Heard { get; set; }

    protected override void Draw(SKCanvas canvas)
    {
        // Before the first detection there is no spectrum to draw.
        if (Heard.spectrum is not { Length: > 0 } spectrum) return;
        var background = Heard.avgFIlter;
        Line(canvas, spectrum.Length, i => Share(spectrum[i]), Look.String);
        Line(canvas, background.Length, i => Share(background[i]), Look.Danger);
    }

    /// <summary>
    /// Maps -9 to 0, -2 to 0.5 and 5 to 1.
    /// </summary>
    private static double Share(double power) => (power - Lowest) / (Highest - Lowest);
}
