using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Tester;

namespace Quenta.Gallery.Pages;

/// <summary>What only a tester gets to see, over the menu.</summary>
public static class Tester
{
    public static View Actions() => Over();

    public static View Views() => Over("Views");

    /// <param name="presses">What the tester presses, one after another.</param>
    private static View Over(params string[] presses) => Menu.Open(NavigationInfo.View.HerosJourney, menu => menu.Add(new TesterMenu()), presses);
}
