using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>The page of a menu tab. The menu places it, and switches it on and off.</summary>
public interface IMenuView : IShowsPlayerData
{
    /// <summary>The page becomes visible: the player has opened its tab, or is back in the menu.</summary>
    void Show();

    /// <summary>The player has clicked the tab that is already open.</summary>
    void ScrollToTop();

    /// <summary>Popups of this page. The menu puts them above the bar too, because a popup within the page wouldn't darken the bar.</summary>
    IReadOnlyList<VadPopup> Popups => [];
}
