namespace Quenta.Menu;

/// <summary>The page below one of the menu's tabs. The menu places it, and switches it on and off.</summary>
public interface IMenuView
{
    /// <summary>The page comes into sight: the player has opened its tab, or is back in the menu. It shows the latest progress.</summary>
    void Show();

    /// <summary>The open tab was pressed again.</summary>
    void ScrollToTop();
}
