/*
 * Stores the instrument that the player picks and restarts the program only if it is another one
 * than before.
 */
using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>Guitar or piano? For players who logged in at the first start, which then skips this question.</summary>
internal sealed class SelectInstrumentPopup : InstrumentQuestion
{
    private readonly Action _restart;

    public SelectInstrumentPopup(Action restart) : base(Localized.String("SETTINGS_INSTRUMENT", "Instrument"))
    {
        _restart = restart;
        showEventName = "home_show_select_instrument";
        Offer(new InstrumentCard(Instrument.Guitar, isOnScreen: false, Localized.String("GUITAR", "Guitar")), () => Choose(Instrument.Guitar));
        Offer(new InstrumentCard(Instrument.Piano, isOnScreen: false, Localized.String("PIANO", "Piano")), () => Choose(Instrument.Piano));
    }

    private void Choose(Instrument instrument)
    {
        // Compared before the new instrument is stored, so the result can't depend on whether
        // storing changes currentInstrument. Picking the current instrument stores it again and
        // ends there.
        var isOther = instrument != GameInfo.currentInstrument;
        VadPlayerPrefs.SetCurrentInstrument(instrument);
        if (isOther) _restart();
    }
}
