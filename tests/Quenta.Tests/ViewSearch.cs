using Quenta.Platform;

namespace Quenta.Tests;

internal static class ViewSearch
{
    /// <summary>A view with everything inside it.</summary>
    public static IEnumerable<View> All(this View view) => view.Children.SelectMany(All).Prepend(view);
}
