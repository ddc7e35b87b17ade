using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Buttons for everything that the menu opens except songs, a choice between real and on-screen instrument, and Let's Go.</summary>
internal sealed class MenuRow : Row
{
    /// <param name="leave">Closes everything that lies above the menu.</param>
    public MenuRow(MenuController menu, Action leave)
    {
        Gap = Look.SpacePart;
        Align = Align.Center;
        var instrument = new Segments([.. new[] { false, true }.Select(isOnScreen => InstrumentCard.NameOf(GameInfo.currentInstrument, isOnScreen))]) { Picked = GameInfo.isVirtualInstrument ? 1 : 0 };
        instrument.Changed = chosen =>
        {
            VadPlayerPrefs.SetIsVirtualInstrument(chosen == 1);
            menu.LoadStartup(NavigationInfo.View.HerosJourney);
        };
        Children =
        [
            Way(Icon.Users, "Activity", menu.ShowActivity), Way(Icon.TuningFork, "Tuner", menu.ShowTuner), Way(Icon.GearSix, "Settings", menu.ShowSettingsController), instrument,
            new PushButton("Let's Go", Icon.Play) { Clicked = () => menu.Find<HerosJourneyController>()!.PlayNextLetsGoLesson() },
        ];

        IconButton Way(Icon icon, string name, Action open) => new(icon)
        {
            Name = name,
            Clicked = () =>
            {
                leave();
                open();
            },
        };
    }
}
