using Quenta.Content;

namespace Quenta.Highway;

/// <summary>Options for <see cref="NotesParser"/>.</summary>
public sealed record SheetOptions
{
    /// <summary>Highway units per second of the sheet.</summary>
    public float Speed { get; init; } = 1;

    /// <summary>Without lines, all notes are at height 0.</summary>
    public INoteLines? Lines { get; init; }

    /// <summary>The spelling of notes, which also affects chord names.</summary>
    public Spelling Spelling { get; init; } = Spelling.AllSharps;

    /// <summary>0 melody, 1 rhythm chords, 2 drums.</summary>
    public int Track { get; init; }

    /// <summary>Lowers all notes by this number of frets.</summary>
    public int SubFrets { get; init; }

    /// <summary>If above 0, replaces the tempo of all measures.</summary>
    public int Tempo { get; init; }

    /// <summary>The number of passes; below 1, the game mode decides.</summary>
    public int Repeats { get; init; } = -1;

    public TrainingPlay Training { get; init; }

    public int TrainingLevel { get; init; }

    /// <summary>Selects the strumming of a training.</summary>
    public int Pattern { get; init; }

    public RunSetup Setup { get; init; } = new();
}
