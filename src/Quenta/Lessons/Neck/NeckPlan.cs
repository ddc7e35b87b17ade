using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>The layout of a drawn neck, in pixels on a page of 1280 x 720. String 0 is the highest.</summary>
/// <param name="Nut">The x position of the nut.</param>
/// <param name="Top">The y position of the highest string.</param>
public sealed record NeckPlan(float Nut = 118, float Top = 249)
{
    public const int Strings = 6;

    /// <summary>The room below a string for its marks and the fret numbers.</summary>
    public const float RoomBelow = NumberDrop + NumberEdge;

    /// <summary>The distance between two strings.</summary>
    private const float Gap = 64.6f;
    private const float Unit = 7.68f;

    /// <summary>The distance of the fret numbers from the lowest string, to clear its marks.</summary>
    private const float NumberDrop = 55;

    /// <summary>The distance of the fret numbers from the edge of the picture.</summary>
    private const float NumberEdge = 17;

    /// <summary>The smallest distance between the fret numbers and a string.</summary>
    private const float NumberRoom = 15;

    /// <summary>The distance between a fret and the finger to the left of it.</summary>
    private const float Press = 54;

    /// <summary>Distances from the nut in units. Beyond this list, each fret is as wide as the last one.</summary>
    private static readonly float[] Frets = [0, 25, 45, 64, 81, 99, 114, 129, 143, 158, 170, 182, 193, 204];

    /// <summary>How far the frets have moved to the left. Marks for open strings stay in place.</summary>
    public float Slide { get; init; }

    /// <summary>The lower edge of the picture: the buttons of a lesson, or the edge of a film, which may hide the lowest strings.</summary>
    public float Bottom { get; init; } = 638;

    public float Head => Top - 17;

    public float Foot => LineOf(Strings - 1) + 16;

    /// <summary>The y position of the fret numbers: below the neck, or near the edge of the picture between two strings.</summary>
    public float NumberLine
    {
        get
        {
            var y = Math.Min(LineOf(Strings - 1) + NumberDrop, Bottom - NumberEdge);
            var near = MathF.Round((y - Top) / Gap);
            return near < Strings && Math.Abs(LineOf(near) - y) < NumberRoom ? LineOf(near) - NumberRoom : y;
        }
    }

    /// <summary>The x position of a fret; 0 is the nut.</summary>
    public float WireOf(int fret) => Nut - Slide + Unit * (fret < Frets.Length ? Frets[fret] : Frets[^1] + 11 * (fret - Frets.Length + 1));

    public float LineOf(float line) => Top + line * Gap;

    /// <summary>The position of a finger, or a place to the left of the nut for an open string.</summary>
    public SKPoint PlaceOf(float line, int fret) => new(fret == 0 ? Nut - 42 : WireOf(fret) - Press, LineOf(line));

    /// <summary>The position of a finger that makes room for others at the same fret.</summary>
    public SKPoint PlaceOf(NeckPicture picture, float line, int fret)
    {
        var place = PlaceOf(line, fret);
        var beside = picture.FingersBeside(line, fret);
        return beside == 0 ? place : place with { X = place.X - beside * Math.Clamp((WireOf(fret) - WireOf(fret - 1) - Press) / 3, 10, 34) };
    }

    /// <summary>Moves the neck to the left, if necessary, until a fret is in sight before the given x position.</summary>
    public NeckPlan Showing(int fret, float before) => this with { Slide = Math.Max(0, WireOf(fret) + Slide - before) };
}
