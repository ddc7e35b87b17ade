using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>The instrument, the language and the options of the game.</summary>
public static partial class VadPlayerPrefs
{
    private const string InstrumentKey = "CurrentInstrumentKey";

    public static string GetPreferredLocalization() => Device.Settings.GetString("PreferredLocalization");
    public static void SetPreferredLocalization(string value) =>
        Device.Settings.SetString("PreferredLocalization", value);

    public static bool HasBallEnabled() => Flag("HasBallEnabled", true);
    public static void SetHasBallEnabled(bool value) => SetFlag("HasBallEnabled", value);

    /// <summary>Only the player's own part is heard.</summary>
    public static bool HasMusicMuted() => Flag("HasMusicMuted");
    public static void SetHasMusicMuted(bool value) => SetFlag("HasMusicMuted", value);

    public static bool HasHeardMemoryVoice() => Flag("HasHeardMemoryVoiceKey2");
    public static void SetHasHeardMemoryVoice(bool value) => SetFlag("HasHeardMemoryVoiceKey2", value);

    public static bool HasTimingLineEnabled() => Flag("HasTimingLineEnabledNew", true);
    public static void SetHasTimingLineEnabled(bool value) => SetFlag("HasTimingLineEnabledNew", value);

    public static Instrument GetCurrentInstrument() =>
        Device.Settings.GetString(InstrumentKey) == nameof(Instrument.Piano) ? Instrument.Piano : Instrument.Guitar;

    /// <summary>False until the player has chosen an instrument.</summary>
    public static bool HasInstrument() => Device.Settings.Has(InstrumentKey);

    /// <summary>Each instrument remembers whether it is played on the screen.</summary>
    public static void SetCurrentInstrument(Instrument instrument)
    {
        var name = instrument.ToString();
        VadFirebase.SetUserProperty("selected_instrument", name);
        VadFirebase.LogEvent("select_instrument", "instrument", name);
        Device.Settings.SetString(InstrumentKey, name);
        LoadInstrument();
    }

    /// <summary>Saves the player's instrument, and uses it from now on.</summary>
    public static void SetInstrument(PlayerInstrument instrument)
    {
        SetCurrentInstrument(instrument.Kind);
        SetIsVirtualInstrument(instrument.IsOnScreen);
    }

    /// <summary>Switches between guitar and piano. An instrument that is new to the player is on-screen if the current one is.</summary>
    public static void ChangeInstrument(Instrument kind)
    {
        var isNew = !Device.Settings.Has(kind == Instrument.Piano ? "VirtualPianoModeKey" : "VirtualGuitarMode");
        if (isNew) SetInstrument(new PlayerInstrument(kind, GameInfo.instrument.IsOnScreen));
        else SetCurrentInstrument(kind);
    }

    /// <summary>Loads the stored instrument into <see cref="GameInfo"/>.</summary>
    public static void LoadInstrument() =>
        GameInfo.instrument = new PlayerInstrument(GetCurrentInstrument(), GetIsVirtualGuitarMode() || GetIsVirtualPianorMode());

    public static bool GetIsVirtualGuitarMode() => GetCurrentInstrument() == Instrument.Guitar && Flag("VirtualGuitarMode");
    public static void SaveIsVirtualGuitarMode() => SetFlag("VirtualGuitarMode", GameInfo.isVirtualGuitarMode);

    public static bool GetIsVirtualPianorMode() => GetCurrentInstrument() == Instrument.Piano && Flag("VirtualPianoModeKey");
    public static void SaveIsVirtualPianoMode() => SetFlag("VirtualPianoModeKey", GameInfo.isVirtualPianoMode);

    /// <summary>Whether the current instrument is played on the screen. The other one keeps its own setting.</summary>
    public static void SetIsVirtualInstrument(bool isOnScreen)
    {
        GameInfo.instrument = GameInfo.instrument with { IsOnScreen = isOnScreen };
        if (GameInfo.currentInstrument == Instrument.Piano) SaveIsVirtualPianoMode();
        else SaveIsVirtualGuitarMode();
    }
}
