using System.Text.Json.Serialization;

namespace Quenta.Content;

public sealed class Note
{
    /// <summary>Unique within the score; ties, slides and slurs refer to it.</summary>
    public string Id = "";

    public Pitch Pitch = new();
    public Technical Technical = new();

    /// <summary>In ticks.</summary>
    public int Duration;

    public NoteDurationType DurationType;
    public int DurationDots;
    public int VoiceNumber;

    /// <summary>The next note, if it only extends this one.</summary>
    public NoteRef? Tie;

    public NoteRef? Glissando;
    public NoteRef? Slur;

    /// <summary>Steps on the staff above middle C.</summary>
    public int GetClefPosition(Spelling spelling) => Spelling.ClefPositionOf(Pitch.PitchNumber, Pitch.Alter ?? spelling.AlterOf(Pitch.PitchNumber));

    public Note CopyPitchAndTechnical() => new() { Id = Id, Pitch = Pitch.Copy(), Technical = Technical.Copy() };
}

public sealed class Pitch
{
    /// <summary>MIDI number: 60 is middle C.</summary>
    public int PitchNumber;

    /// <summary>1 for a sharp, -1 for a flat, if the score itself says how to write the note.</summary>
    [JsonIgnore]
    public int? Alter;

    [JsonIgnore]
    public string Name => NameFromSubFrets(0);

    /// <summary>The name of the pitch this many semitones lower.</summary>
    public string NameFromSubFrets(int subFrets) => PitchNamesList.NameOf(PitchNumber - subFrets);

    public Pitch Copy() => new() { PitchNumber = PitchNumber, Alter = Alter };
}

/// <summary>The note of the same score with this id.</summary>
public sealed class NoteRef
{
    public string Id = "";
}

/// <summary>How a note is played.</summary>
public sealed class Technical
{
    /// <summary>Pitches of the guitar's open strings, by <see cref="StringNumber"/>.</summary>
    public static readonly int[] OpenStrings = [64, 59, 55, 50, 45, 40];

    public int Id;

    /// <summary>0 is the high E string, 5 the low one.</summary>
    public int StringNumber;

    public int Fret;

    /// <summary>"1" to "4", for the piano to "5".</summary>
    public string Finger = "";

    /// <summary>1 to 127; 0 for the default loudness.</summary>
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

    /// <summary>A copy without slurs and bends.</summary>
    public Technical Copy() => new()
    {
        Id = Id,
        StringNumber = StringNumber,
        Fret = Fret,
        Finger = Finger,
        Velocity = Velocity,
        RhFinger = RhFinger,
        HarmonicFret = HarmonicFret,
        HandNumber = HandNumber,
        StrokeDirection = StrokeDirection,
    };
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
