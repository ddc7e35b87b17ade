namespace Quenta.Content;

/// <summary>What a lesson shows on the fretboard, and what it asks to play there.</summary>
public sealed class LearnGuitarConfig
{
    /// <summary>By fret, 0 for the open string.</summary>
    public bool[] activeFretBackgrounds = new bool[14];

    /// <summary>In frets from 1, 0 for none.</summary>
    public int leftHandPosition;

    public bool[] activeLeftHandFingers = new bool[5];
    public bool rightHandActive;
    public bool[] activeRightHandFingers = new bool[5];

    /// <summary>The first is the highest string.</summary>
    public bool[] activeGuitarStrings = new bool[6];

    public string gameNoteFinger = "";
    public bool activePlectrum;
    public bool isDownStroke;

    /// <summary>The large arrow: 0 none, 1 as drawn, 2 mirrored.</summary>
    public int chordStroke;

    public bool highlightPlayPattern;

    /// <summary>The item whose score holds the notes to play.</summary>
    public string notesAnnotationId = "";

    public string riffAnnotationId = "";
    public bool showPitchNames;

    /// <summary>The exercise goes round until its charge is full.</summary>
    public bool infinity;

    /// <summary>Frets added to every note.</summary>
    public int shiftNotes;

    /// <summary>Strings by which the pattern moves up.</summary>
    public int shiftStrings;

    public int earNotes;
    public bool isFinalDrill;
}
