/*
 * Stores the player's choice between a real and a virtual guitar and restarts the program if it
 * differs from the current mode; the caller checks IsWanted first.
 */
using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>Real or virtual guitar? Asked once, unless the first start has already asked.</summary>
internal sealed class NeverSeenGameModePopup : InstrumentQuestion
{
    private readonly Action _restart;

    public NeverSeenGameModePopup(Action restart) : base(Localized.String("GAME_MODE_POPUP_TITLE", "Real or virtual guitar?"))
    {
        _restart = restart;
        showEventName = "never_seen_game_mode_show";
        Offer(new InstrumentCard(Instrument.Guitar, isOnScreen: false), () => Choose(isOnScreen: false));
        Offer(new InstrumentCard(Instrument.Guitar, isOnScreen: true), () => Choose(isOnScreen: true));
    }

    public static bool IsWanted => GameInfo.currentInstrument == Instrument.Guitar && !VadPlayerPrefs.HasSeenGameModePopup();

    private void Choose(bool isOnScreen)
    {
        // Written before the comparison, so that confirming the current mode also counts as an
        // answer. That case ends below without an event or a restart.
        VadPlayerPrefs.SetHasSeenGameModePopup(true);
        if (GameInfo.isVirtualGuitarMode == isOnScreen) return;
        VadFirebase.LogEvent("never_seen_game_mode_change");
        VadPlayerPrefs.SetIsVirtualInstrument(isOnScreen);
        _restart();
    }
}
