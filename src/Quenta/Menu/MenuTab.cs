/*
 * Pairs one menu page with the navigation value that opens it and its analytics event. The page is
 * held twice, as a View and as an IMenuView; Of requires a type that is both, so the two
 * references are one object and the forwarded calls reach the displayed page.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>A tab of the menu.</summary>
public sealed class MenuTab
{
    private readonly IMenuView _menuView;

    private MenuTab(NavigationInfo.View place, string eventName, View page, IMenuView menuView)
    {
        (Place, Event, Page, _menuView) = (place, eventName, page, menuView);
        page.Anchor = Anchor.Fill;
        // Show only forwards to the page and doesn't itself set this.
        page.Active = false;
    }

    /// <summary>The value of <see cref="NavigationInfo.displayView"/> that opens it.</summary>
    public NavigationInfo.View Place { get; }

    public string Name => NavigationInfo.NameOf(Place);

    /// <summary>The analytics event for opening the tab.</summary>
    public string Event { get; }

    public View Page { get; }

    public IReadOnlyList<VadPopup> Popups => _menuView.Popups;

    public static MenuTab Of<T>(NavigationInfo.View place, string eventName, T page) where T : View, IMenuView =>
        new(place, eventName, page, page);

    public void Show() => _menuView.Show();

    public void ScrollToTop() => _menuView.ScrollToTop();
}
