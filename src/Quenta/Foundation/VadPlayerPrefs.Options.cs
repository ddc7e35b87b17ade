using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>The instrument, the language and the options of the game.</summary>
public static partial class VadPlayerPrefs
{
    public static string GetPreferredLocalization() => Device.Settings.GetString("PreferredLocalization");
    public static void SetPreferredLocalization(string value) =>
        Device.Settings.SetString("PreferredLocalization", value);

    public static bool HasBallEnabled() => Flag("HasBallEnabled", true);
    public static void SetHasBallEnabled(bool value) => SetFlag("HasBallEnabled", value);

    /// <summary>Only the player's own track is heard.</summary>
    public static bool HasMusicMuted() => Flag("HasMusicMuted");
    public static void SetHasMusicMuted(bool value) => SetFlag("HasMusicMuted", value);

    public static bool HasHeardMemoryVoice() => Flag("HasHeardMemoryVoiceKey2");
    public static void SetHasHeardMemoryVoice(bool value) => SetFlag("HasHeardMemoryVoiceKey2", value);

    /// <summary>The timing line is always there.</summary>
    public static bool HasTimingLineEnabled() => true;
    public static void SetHasTimingLineEnabled(bool value) => SetFlag("HasTimingLineEnabledNew", value);

    public static Instrument GetCurrentInstrument() =>
        Device.Settings.GetString("CurrentInstrumentKey") == nameof(Instrument.Piano) ? Instrument.Piano : Instrument.Guitar;

    public static void SetCurrentInstrument(Instrument instrument)
    {
        var name = instrument.ToString();
        VadFirebase.SetUserProperty("selected_instrument", name);
        VadFirebase.LogEvent("select_instrument", "instrument", name);
        GameInfo.currentInstrument = instrument;
        GameInfo.isStandardNotation = instrument == Instrument.Piano;
        Device.Settings.SetString("CurrentInstrumentKey", name);
    }

    /// <summary>Keeps what the player plays on, and takes it into the play state. The other kind remembers whether it was on the screen.</summary>
    public static void SetInstrument(PlayerInstrument instrument)
    {
        SetCurrentInstrument(instrument.Kind);
        GameInfo.isVirtualGuitarMode = instrument.IsVirtualGuitar;
        GameInfo.isVirtualPianoMode = instrument is { Kind: Instrument.Piano, IsOnScreen: true };
        if (instrument.Kind == Instrument.Piano) SaveIsVirtualPianoMode();
        else SaveIsVirtualGuitarMode();
    }

    /// <summary>Also takes the stored instrument into the play state.</summary>
    public static bool GetIsVirtualGuitarMode() => LoadInstrument() == Instrument.Guitar && Flag("VirtualGuitarMode");
    public static void SaveIsVirtualGuitarMode() => SetFlag("VirtualGuitarMode", GameInfo.isVirtualGuitarMode);

    /// <summary>Also takes the stored instrument into the play state.</summary>
    public static bool GetIsVirtualPianorMode() => LoadInstrument() == Instrument.Piano && Flag("VirtualPianoModeKey");
    public static void SaveIsVirtualPianoMode() => SetFlag("VirtualPianoModeKey", GameInfo.isVirtualPianoMode);

    /// <summary>Whether the current instrument is played on the screen; the other one keeps what was chosen for it.</summary>
    public static void SetIsVirtualInstrument(bool isOnScreen)
    {
        var isPiano = GameInfo.currentInstrument == Instrument.Piano;
        GameInfo.isVirtualPianoMode = isPiano && isOnScreen;
        GameInfo.isVirtualGuitarMode = !isPiano && isOnScreen;
        if (isPiano) SaveIsVirtualPianoMode();
        else SaveIsVirtualGuitarMode();
    }

    private static Instrument LoadInstrument() => GameInfo.currentInstrument = GetCurrentInstrument();
}
