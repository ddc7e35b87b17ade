using Quenta.Platform;

namespace Quenta.Tests;

internal static class ViewSearch
{
    /// <summary>A view and all within it.</summary>
    public static IEnumerable<View> All(this View view) => view.Children.SelectMany(All).Prepend(view);
}
