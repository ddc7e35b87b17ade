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

/// <summary>Notes that are to sound together.</summary>
/// <param name="Notes">One, or those of a chord.</param>
/// <param name="Chord">Its name, as rich text.</param>
/// <param name="HandPosition">The fret at which the first finger stands.</param>
public sealed record PlayStep(IReadOnlyList<InteractiveNote> Notes, string Chord = "", int HandPosition = 1)
{
    /// <summary>All notes of the chord that a guitar on the screen plays one by one; empty for what is no part of a chord.</summary>
    public IReadOnlyList<InteractiveNote> Shape { get; init; } = [];

    public int FirstPitch => Notes[0].pitchNumber;

    public bool IsChord => Notes.Count > 1;
}

/// <summary>All that a page asks to play, in its order.</summary>
public sealed record StepSheet(IReadOnlyList<PlayStep> Steps)
{
    /// <summary>Of the last section; scales are named there.</summary>
    public string Name { get; init; } = "";

    public int Tempo { get; init; } = 60;

    /// <summary>Notes are clicked, however shortly, and there is no doubt about them.</summary>
    public bool IsOnScreen { get; init; }

    /// <summary>Intervals are counted from here.</summary>
    public int FirstPitch => Steps.Count > 0 ? Steps[0].FirstPitch : 0;
}
