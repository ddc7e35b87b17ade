using Quenta.Content;

namespace Quenta.Lessons;

/// <summary>A note to play on the neck. String 0 is the highest, fret 0 the open string.</summary>
public sealed record InteractiveNote(int stringNumber, int fret, int pitchNumber, string lhFinger = "", StrokeDirection strokeDirection = StrokeDirection.None)
{
    /// <summary>The right hand's finger, from thumb to ring finger, or none.</summary>
    public RightHand rhFinger { get; init; }

    public string pitchName => PitchNamesList.NameOf(pitchNumber);

    /// <summary>The note of a string and a fret.</summary>
    public static InteractiveNote At(int stringNumber, int fret, string finger = "") => new(stringNumber, fret, Technical.OpenStrings[stringNumber] + fret, finger);
}

/// <summary>Notes to play together.</summary>
/// <param name="Notes">One note, or all notes of a chord.</param>
/// <param name="Chord">The name of the chord as rich text.</param>
/// <param name="HandPosition">The fret of the index finger.</param>
public sealed record PlayStep(IReadOnlyList<InteractiveNote> Notes, string Chord = "", int HandPosition = 1)
{
    /// <summary>The notes of the chord that this note belongs to, if they are played one by one; otherwise empty.</summary>
    public IReadOnlyList<InteractiveNote> Shape { get; init; } = [];

    public int FirstPitch => Notes[0].pitchNumber;

    public bool IsChord => Notes.Count > 1;
}

/// <summary>All steps of a page, in order.</summary>
public sealed record StepSheet(IReadOnlyList<PlayStep> Steps)
{
    /// <summary>The name of the last section; for scales, it is that of the scale.</summary>
    public string Name { get; init; } = "";

    public int Tempo { get; init; } = 60;

    /// <summary>The notes are clicked on the screen, so they are certain, however short they are.</summary>
    public bool IsOnScreen { get; init; }

    /// <summary>The root for interval names.</summary>
    public int FirstPitch => Steps.Count > 0 ? Steps[0].FirstPitch : 0;
}
