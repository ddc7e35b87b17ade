namespace Quenta.Foundation;

/// <summary>The instrument, and how its notes are shown.</summary>
public static partial class GameInfo
{
    public static Instrument currentInstrument;

    /// <summary>The guitar on the screen replaces the real one.</summary>
    public static bool isVirtualGuitarMode;

    /// <summary>The keyboard on the screen replaces the real piano.</summary>
    public static bool isVirtualPianoMode;

    public static int vgFretCount = 8;

    /// <summary>Notes on staves instead of tablature.</summary>
    public static bool isStandardNotation;

    public static bool metronomeEnabled;

    /// <summary>From the moment the game is left until it is entered again.</summary>
    public static bool isLoadingMenuScene;

    public static bool isVirtualInstrument => currentInstrument == Instrument.Piano ? isVirtualPianoMode : isVirtualGuitarMode;

    /// <summary>The recording in the player's language: "voices/intro.mp3" is "voices/intro_de.mp3" in German.</summary>
    public static string GetVoicePathForlanguage(string path) => VoiceEnabled()
        ? path.Replace(".mp3", $"_{LocalizationManager.Instance.LocaleIdentifierForPreferredLanguage()}.mp3")
        : path;

    /// <summary>Whether lessons are spoken in the player's language.</summary>
    public static bool VoiceEnabled()
    {
        if (isVirtualInstrument) return false;
        var language = LocalizationManager.Instance.LocaleIdentifierForPreferredLanguage();
        return currentInstrument == Instrument.Piano
            ? !VadAppsConfig.DISABLE_PIANO_VOICE && language is "en" or "ru" or "uk" or "de" or "pl" or "es" or "fr"
            : language is "en" or "ru" or "es" or "pt" or "ko" or "uk" or "de" or "fr" or "pl" or "ro" or "hu" or "hbs"
                or "cs" or "bg" or "el";
    }
}
