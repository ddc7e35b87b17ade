namespace Quenta.Highway;

/// <summary>How the highway lays out a run.</summary>
public sealed record RunLayout
{
    /// <summary>All notes are lowered by so many frets.</summary>
    public int SubFrets { get; init; }

    /// <summary>How often the sheet is played; below 1 the mode of the game decides.</summary>
    public int Repeats { get; init; } = -1;

    public TrainingPlay Training { get; init; }

    public int TrainingLevel { get; init; }

    /// <summary>Chooses among the trainer's strokes; from <see cref="NotesParser.GeneratePlayPatternRandomNumber"/>.</summary>
    public int Pattern { get; init; }

    /// <summary>The highway plays the piece first, with all its tracks.</summary>
    public bool ForcePrehear { get; init; }

    /// <summary>In a riff, the drums keep the tempo with which the melody begins.</summary>
    public bool FixedDrums { get; init; }
}
