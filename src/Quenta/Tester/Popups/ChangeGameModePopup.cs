/*
 * Shows one card for each pair of instrument and real or on-screen form, with the current pair
 * marked. Choosing another pair stores both settings and then calls the restart action that the
 * owner passed in. Choosing the current one just closes the popup.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Offers all instruments, real and on-screen. The program restarts with the chosen one.</summary>
internal sealed class ChangeGameModePopup : VadPopup
{
    private const float CardHeight = 320;

    private readonly Action _restart;

    public ChangeGameModePopup(Action restart)
    {
        _restart = restart;
        animationMode = VadPopupAnimationMode.Alpha;
        // The padding is added to the height twice, above and below, so that the cards keep their
        // full CardHeight.
        ContentView = new Row
        {
            Anchor = Anchor.MiddleRow, Margin = new Edges(Look.SpaceEdge, 0), Height = CardHeight + 2 * Look.SpaceSection, Padding = Look.SpaceSection, Gap = Look.SpaceRow, Align = Align.Stretch,
            Background = Surface.Panel, Overflow = Look.Shadow.Reach,
            Children = [.. from instrument in Enum.GetValues<Instrument>() from isOnScreen in new[] { false, true } select Card(instrument, isOnScreen)],
        };
    }

    private InstrumentCard Card(Instrument instrument, bool isOnScreen)
    {
        var isPlayed = instrument == GameInfo.currentInstrument && isOnScreen == GameInfo.isVirtualInstrument;
        return new InstrumentCard(instrument, isOnScreen)
        {
            Grow = 1, IsPicked = isPlayed,
            Clicked = () =>
            {
                // Ignores clicks while the popup is moving, so that a second click during the
                // closing can't choose again.
                if (isAnimating) return;
                HideAnimated();
                if (isPlayed) return;
                // Both settings are stored before the restart, which is meant to come up with the
                // new pair.
                VadPlayerPrefs.SetCurrentInstrument(instrument);
                VadPlayerPrefs.SetIsVirtualInstrument(isOnScreen);
                _restart();
            },
        };
    }
}
