namespace Quenta.Menu;

/// <summary>What the menu shows below one of its tabs.</summary>
public interface IMenuView
{
    void Show();

    void Hide();

    /// <summary>The open tab was pressed again.</summary>
    void ScrollToTop();
}
