using Quenta.Content;

namespace Quenta.Highway;

/// <summary>How <see cref="NotesParser"/> lays a sheet out.</summary>
public sealed record SheetOptions
{
    /// <summary>Highway units a second of the sheet.</summary>
    public float Speed { get; init; } = 1;

    /// <summary>Without lines all notes lie at height 0.</summary>
    public INoteLines? Lines { get; init; }

    /// <summary>How the notes are written, after which their chords are named.</summary>
    public Spelling Spelling { get; init; } = Spelling.AllSharps;

    /// <summary>0 melody, 1 rhythm chords, 2 drums.</summary>
    public int Track { get; init; }

    /// <summary>Only notes in this range are kept.</summary>
    public AnnotationRange? Range { get; init; }

    /// <summary>All notes are lowered by so many frets.</summary>
    public int SubFrets { get; init; }

    /// <summary>Replaces the tempo of every measure when above 0.</summary>
    public int Tempo { get; init; }

    /// <summary>How often the sheet is played; below 1 the mode of the game decides.</summary>
    public int Repeats { get; init; } = -1;

    public TrainingPlay Training { get; init; }

    public int TrainingLevel { get; init; }

    /// <summary>Chooses among the trainer's strokes.</summary>
    public int Pattern { get; init; }

    /// <summary>What is played.</summary>
    public RunSetup Setup { get; init; } = new();
}
