using Quenta.Foundation;

namespace Quenta.Menu;

/// <summary>One of the menu's tabs.</summary>
/// <param name="Place">The value of <see cref="NavigationInfo.displayView"/> that opens it.</param>
/// <param name="Event">For the statistics, when the player opens it.</param>
public sealed record MenuTab(NavigationInfo.View Place, string Name, string Event, IMenuView View);
