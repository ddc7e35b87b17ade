namespace Quenta.Content;

/// <summary>What a lesson shows on the fretboard, and what it asks to play there.</summary>
public sealed class LearnGuitarConfig
{
    public bool showStringFretText;
    public bool zoomed;
    public bool moveTowardsBottom;
    public bool stringView;
    public bool showHarmonyInCircle;
    public bool disableVirtualFretboard;

    /// <summary>By fret, 0 for the open string.</summary>
    public bool[] activeFretBackgrounds = new bool[14];

    /// <summary>By fret, 0 for the open string.</summary>
    public bool[] activeFretNumbers = new bool[14];

    public bool fadeNumbers;
    public bool leftHandActive;

    /// <summary>The frets to show stand here, not in the notes to play.</summary>
    public bool forceFretConfig;

    /// <summary>In frets from 1, 0 for none.</summary>
    public int leftHandPosition;

    public bool[] activeLeftHandFingers = new bool[5];
    public bool realisticHand;
    public bool rightHandActive;
    public int rightHandPosition;
    public bool[] activeRightHandFingers = new bool[5];

    /// <summary>The first is the highest string.</summary>
    public bool[] activeGuitarStrings = new bool[6];

    public bool activeGameNote;
    public int gameNoteFret;
    public string gameNoteFinger = "";
    public RightHand gameNoteRightHand;
    public int gameNotePosition;
    public bool activePlectrum;
    public bool isDownStroke;

    /// <summary>The large arrow: 0 none, 1 as drawn, 2 mirrored.</summary>
    public int chordStroke;

    public bool activeNoteLine;
    public bool showStringsView;
    public bool highlightPlayPattern;

    /// <summary>The item whose score holds the notes to play.</summary>
    public string notesAnnotationId = "";

    public string riffAnnotationId = "";
    public int smallFretPosition = -1;
    public int minFret = -1;
    public int maxFret = -1;
    public bool showPitchNames;
    public bool higlightPlayStrings;

    /// <summary>The exercise goes round until its charge is full.</summary>
    public bool infinity;

    public bool hidePrevPattern;

    /// <summary>Frets added to every note.</summary>
    public int shiftNotes;

    /// <summary>Strings by which the pattern moves up.</summary>
    public int shiftStrings;

    public int earNotes;
    public bool isFinalDrill;
    public bool inifiniteTempo;

    /// <summary>The picture of the hand that grips the chord, -1 for none.</summary>
    public int chordHandIndex = -1;
}
