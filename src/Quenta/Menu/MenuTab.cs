using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Menu;

/// <summary>One of the menu's tabs.</summary>
public sealed class MenuTab
{
    private readonly IMenuView _menuView;

    private MenuTab(NavigationInfo.View place, string name, string eventName, View page, IMenuView menuView)
    {
        (Place, Name, Event, Page, _menuView) = (place, name, eventName, page, menuView);
        page.Anchor = Anchor.Fill;
        page.Active = false;
    }

    /// <summary>The value of <see cref="NavigationInfo.displayView"/> that opens it.</summary>
    public NavigationInfo.View Place { get; }

    public string Name { get; }

    /// <summary>For the statistics, when the player opens it.</summary>
    public string Event { get; }

    public View Page { get; }

    public static MenuTab Of<T>(NavigationInfo.View place, string name, string eventName, T page) where T : View, IMenuView =>
        new(place, name, eventName, page, page);

    public void Show() => _menuView.Show();

    public void ScrollToTop() => _menuView.ScrollToTop();
}
