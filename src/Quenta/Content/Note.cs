namespace Quenta.Content;

public sealed class Note
{
    /// <summary>Unique within the score; ties, slides and slurs refer to it.</summary>
    public string Id = "";

    public Pitch Pitch = new();
    public Technical Technical = new();

    /// <summary>Ticks.</summary>
    public int Duration;

    public NoteDurationType DurationType;
    public int DurationDots;
    public int VoiceNumber;

    /// <summary>The following note that only continues this one.</summary>
    public NoteRef? Tie;

    public NoteRef? Glissando;
    public NoteRef? Slur;
}

public sealed class Pitch
{
    /// <summary>As in MIDI: 60 is the middle C.</summary>
    public int PitchNumber;
}

/// <summary>The note of the same score with this id.</summary>
public sealed class NoteRef
{
    public string Id = "";
}

/// <summary>How a note is played.</summary>
public sealed class Technical
{
    public int Id;

    /// <summary>0 is the high E string, 5 the low one.</summary>
    public int StringNumber;

    public int Fret;

    /// <summary>"1" to "4", on the piano to "5".</summary>
    public string Finger = "";

    /// <summary>1 to 127, 0 for the usual loudness.</summary>
    public int Velocity;

    /// <summary>"p", "i", "m" or "a".</summary>
    public string RhFinger = "";

    /// <summary>1 right, 2 left.</summary>
    public int HandNumber;

    public double HarmonicFret;
    public StrokeDirection StrokeDirection;
    public SlurActionType SlurActionType;
    public Slur? Slur;
    public PitchShift? PitchShift;
}

public enum StrokeDirection
{
    None,
    Down,
    Up,
}

public enum SlurActionType
{
    None,
    Hammer,
    Pull,
}

public sealed class Slur
{
    public string Id = "";
    public SlurType Type;
}

public enum SlurType
{
    None,
    Start,
    Middle,
    End,
}

public sealed class PitchShift
{
    public List<PitchPoint> Points = [];
    public PitchShiftType Type;
}

public sealed class PitchPoint
{
    public int Time;
    public int Pitch;
}

public enum PitchShiftType
{
    None,
    Vibrato,
    Bend,
    TremoloBar,
}
