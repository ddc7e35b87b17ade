namespace Quenta.Content;

/// <summary>What a lesson shows on the fretboard, and what the player has to play there.</summary>
public sealed class LearnGuitarConfig
{
    /// <summary>By fret; 0 is the open string.</summary>
    public bool[] activeFretBackgrounds = new bool[14];

    /// <summary>Fret, from 1; 0 for none.</summary>
    public int leftHandPosition;

    public bool[] activeLeftHandFingers = new bool[5];
    public bool rightHandActive;
    public bool[] activeRightHandFingers = new bool[5];

    /// <summary>The first is the highest string.</summary>
    public bool[] activeGuitarStrings = new bool[6];

    public string gameNoteFinger = "";
    public bool activePlectrum;
    public bool isDownStroke;

    /// <summary>The large arrow: 0 for none, 1 for normal, 2 for mirrored.</summary>
    public int chordStroke;

    public bool highlightPlayPattern;

    /// <summary>The item whose score has the notes to play.</summary>
    public string notesAnnotationId = "";

    public string riffAnnotationId = "";
    public bool showPitchNames;

    /// <summary>The exercise repeats until its charge is full.</summary>
    public bool infinity;

    /// <summary>Frets added to every note.</summary>
    public int shiftNotes;

    /// <summary>How many strings the pattern moves up.</summary>
    public int shiftStrings;

    public int earNotes;
    public bool isFinalDrill;
}
