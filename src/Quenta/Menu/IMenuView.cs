using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>The page below one of the menu's tabs. The menu places it, and switches it on and off.</summary>
public interface IMenuView : IShowsPlayerData
{
    /// <summary>The page comes into sight: the player has opened its tab, or is back in the menu.</summary>
    void Show();

    /// <summary>The open tab was pressed again.</summary>
    void ScrollToTop();

    /// <summary>What may come over the page. The menu lays it over the bar too, which a popup within the page would leave bright.</summary>
    IReadOnlyList<VadPopup> Popups => [];
}
