namespace Quenta.Content;

/// <summary>A section of a score.</summary>
public sealed class Rehearsal
{
    public string Id = "";

    /// <summary>The title that the player sees; may be empty.</summary>
    public string Name = "";

    public List<Measure> Measures = [];
}

public sealed class Measure
{
    public string Id = "";

    /// <summary>A measure with a negative number isn't played.</summary>
    public int Number;

    public int Beats;
    public int BeatType;

    /// <summary>Quarter notes per minute. A measure without a tempo isn't played.</summary>
    public int Tempo;

    /// <summary>Continues the measure before at another tempo, without a bar line between them.</summary>
    public bool Continues;

    /// <summary>Ticks per quarter note.</summary>
    public int Divisions;

    /// <summary>Only the first voice is played.</summary>
    public List<Voice> Voices = [];

    public double BeatSeconds;
    public NoteDurationType TempoDurationType;
    public int TempoDurationDots;
}

public sealed class Voice
{
    public List<PlayEvent> PlayEvents = [];
}

/// <summary>Notes that start together, with the chord symbol above them.</summary>
public sealed class PlayEvent
{
    public string Id = "";
    public List<Note> Notes = [];
    public Harmony? Harmony;

    /// <summary>Ticks from the start of the measure.</summary>
    public int Offset;

    /// <summary>The lowest note; a C if there are no notes.</summary>
    public Note GetRootNote() => Notes.MinBy(note => note.Pitch.PitchNumber) ?? new Note();
}

public enum NoteDurationType
{
    None,
    Whole,
    Half,
    Quarter,
    Eighth,
    _16Th,
    _32Nd,
    _64Th,
    _128Th,
}
