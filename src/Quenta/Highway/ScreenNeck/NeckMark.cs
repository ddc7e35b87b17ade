using SkiaSharp;

namespace Quenta.Highway;

/// <summary>A place to press on the neck: a disc, and round it a ring that closes until it is due.</summary>
/// <param name="Line">0 is the high E.</param>
/// <param name="Fret">0 is an open string, which is strummed.</param>
/// <param name="Label">The finger, as a rule.</param>
public readonly record struct NeckMark(int Line, int Fret, string Label)
{
    /// <summary>Share of the ring's way that is left; 0 when the note is due.</summary>
    public float Wait { get; init; }

    /// <summary>Replaces the colour of the fret.</summary>
    public SKColor? Tone { get; init; }

    public float Alpha { get; init; } = 1;

    /// <summary>Above 0 a hit is shown: how far its light has run out, to 1.</summary>
    public float Shine { get; init; }

    /// <summary>Above 0 a miss is shown: how far the disc has fallen, to 1.</summary>
    public float Fall { get; init; }
}
