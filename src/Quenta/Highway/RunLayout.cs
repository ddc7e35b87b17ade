namespace Quenta.Highway;

/// <summary>Options for laying out a run on the highway.</summary>
public sealed record RunLayout
{
    /// <summary>Lowers all notes by this number of frets.</summary>
    public int SubFrets { get; init; }

    /// <summary>The number of passes; below 1, the game mode decides.</summary>
    public int Repeats { get; init; } = -1;

    public TrainingPlay Training { get; init; }

    public int TrainingLevel { get; init; }

    /// <summary>Selects the strumming of a training; see <see cref="NotesParser.GeneratePlayPatternRandomNumber"/>.</summary>
    public int Pattern { get; init; }

    /// <summary>The highway first plays the piece with all its tracks.</summary>
    public bool ForcePrehear { get; init; }

    /// <summary>In a riff, the drums keep the tempo at which the melody starts.</summary>
    public bool FixedDrums { get; init; }
}
