using SkiaSharp;

namespace Quenta.Highway;

/// <summary>A place to press on the neck: a disc with a ring that closes until the note is due.</summary>
/// <param name="Line">0 is the high E.</param>
/// <param name="Fret">0 is an open string, which is strummed.</param>
/// <param name="Label">The text on the disc.</param>
public readonly record struct NeckMark(int Line, int Fret, string Label)
{
    /// <summary>The remaining distance of the ring, from 1 to 0; 0 when the note is due.</summary>
    public float Wait { get; init; }

    /// <summary>Replaces the color of the fret.</summary>
    public SKColor? Tone { get; init; }

    public float Alpha { get; init; } = 1;

    /// <summary>The progress of the light after a hit, up to 1; 0 for none.</summary>
    public float Shine { get; init; }

    /// <summary>The progress of the fall after a miss, up to 1; 0 for none.</summary>
    public float Fall { get; init; }
}
