namespace Quenta.Foundation;

/// <summary>The instrument, and how its notes are shown.</summary>
public static partial class GameInfo
{
    public static Instrument currentInstrument;

    /// <summary>The guitar on the screen replaces the real one.</summary>
    public static bool isVirtualGuitarMode;

    public static bool isVirtualGuitarFreeMode;

    /// <summary>The keyboard on the screen replaces the real piano.</summary>
    public static bool isVirtualPianoMode;

    public static bool isVirtualGuitarRightHandEnabled;
    public static int vgFretCount = 8;
    public static float fretboardRectShift;

    /// <summary>Notes on staves instead of tablature.</summary>
    public static bool isStandardNotation;

    public static bool hideFingers = true;
    public static float noteHeight = 0.5f;
    public static float globalNoteAlpha = 1;
    public static float globalSongViewDarkenedAlpha;
    public static bool metronomeEnabled;
    public static bool muteBackgroundMusic;

    /// <summary>From the moment the game is left until it is entered again.</summary>
    public static bool isLoadingMenuScene;

    public static bool isVirtualInstrument => currentInstrument == Instrument.Piano ? isVirtualPianoMode : isVirtualGuitarMode;
}
