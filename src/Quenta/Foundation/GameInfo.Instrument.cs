namespace Quenta.Foundation;

/// <summary>The instrument, and how its notes are shown.</summary>
public static partial class GameInfo
{
    public const int vgFretCount = 8;

    /// <summary>The player's instrument. Use <see cref="VadPlayerPrefs.SetInstrument"/> to save it, too.</summary>
    public static PlayerInstrument instrument { get; set; } = new();

    public static Instrument currentInstrument => instrument.Kind;

    /// <summary>The player uses the on-screen guitar.</summary>
    public static bool isVirtualGuitarMode => instrument.IsVirtualGuitar;

    /// <summary>The player uses the on-screen piano.</summary>
    public static bool isVirtualPianoMode => instrument is { Kind: Instrument.Piano, IsOnScreen: true };

    public static bool isVirtualInstrument => instrument.IsOnScreen;

    /// <summary>True from the moment the player leaves the game until the next game.</summary>
    public static bool isLoadingMenuScene => VadSceneManager.GetScene(VadScene.Game) is { Enabled: false };

    /// <summary>The recording in the player's language: "voices/intro.mp3" becomes "voices/intro_de.mp3" in German.</summary>
    public static string GetVoicePathForlanguage(string path) => VoiceEnabled()
        ? path.Replace(".mp3", $"_{LocalizationManager.Instance.LocaleIdentifierForPreferredLanguage()}.mp3")
        : path;

    /// <summary>Whether there are spoken lessons in the player's language.</summary>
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
