using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>Where strings and frets of a drawn neck lie, in pixels of a page of 1280 x 720. String 0 is the highest.</summary>
/// <param name="Nut">The left end of the strings' sounding part.</param>
/// <param name="Top">Height of the first string.</param>
public sealed record NeckPlan(float Nut = 118, float Top = 249)
{
    public const int Strings = 6;

    /// <summary>From one string to the next.</summary>
    private const float Gap = 64.6f;
    private const float Unit = 7.68f;

    /// <summary>A finger presses so far left of the fret.</summary>
    private const float Press = 54;

    /// <summary>In units from the nut; frets beyond the last one are as wide as it.</summary>
    private static readonly float[] Frets = [0, 25, 45, 64, 81, 99, 114, 129, 143, 158, 170, 182, 193, 204];

    /// <summary>The frets have moved so far to the left. What is said of open strings stays.</summary>
    public float Slide { get; init; }

    public float Head => Top - 17;

    public float Foot => LineOf(Strings - 1) + 16;

    /// <summary>The wire of a fret; 0 is the nut.</summary>
    public float WireOf(int fret) => Nut - Slide + Unit * (fret < Frets.Length ? Frets[fret] : Frets[^1] + 11 * (fret - Frets.Length + 1));

    public float LineOf(float line) => Top + line * Gap;

    /// <summary>Where a finger presses; left of the nut for an open string.</summary>
    public SKPoint PlaceOf(float line, int fret) => new(fret == 0 ? Nut - 42 : WireOf(fret) - Press, LineOf(line));

    /// <summary>The neck moved to the left until a fret lies before the given place.</summary>
    public NeckPlan Showing(int fret, float before) => this with { Slide = Math.Max(0, WireOf(fret) + Slide - before) };
}
