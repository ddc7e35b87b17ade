using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Tester;

namespace Quenta.Gallery.Pages;

/// <summary>What only a tester gets to see, over the menu.</summary>
public static class Tester
{
    public static View Actions() => Over();

    public static View Views() => Over("Views");

    public static View AllInstruments() => Over("Views", "All instruments");

    public static View MelodyOrRhythm() => Over("Views", "Melody or rhythm");

    public static View DailyGoal() => Over("Views", "Daily goal", "40 exercises / day");

    public static View WeeklyGoal() => Over("Views", "Weekly goal");

    public static View Stars() => Over("Views", "Stars for the program");

    public static View CreateAccount() => Over("Views", "Invitation to have an account");

    /// <param name="presses">What the tester presses, one after another.</param>
    private static View Over(params string[] presses) => Menu.Open(NavigationInfo.View.HerosJourney, menu => menu.Add(new TesterMenu()), presses);
}
