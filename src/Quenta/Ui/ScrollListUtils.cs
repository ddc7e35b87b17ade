using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>Ways to go to a place in a list that several screens share.</summary>
public static class ScrollListUtils
{
    public static void ScrollToTop(this VirtualList list, float animationTime = 0)
    {
        if (animationTime > 0) list.JumpTo(0, 0, 0, animationTime);
        else list.JumpTo(0);
    }

    public static void ScrollToBottom(this VirtualList list) => list.JumpTo(list.NumberOfCells - 1, 1, 1);

    /// <summary>Shows a cell in the middle; near the ends of the list it shows the end instead.</summary>
    public static void ScrollToIndex(this VirtualList list, int index, int topThreshold, int bottomThreshold)
    {
        if (index < topThreshold) list.ScrollToTop();
        else if (index > list.NumberOfCells - bottomThreshold - 1) list.ScrollToBottom();
        else list.JumpTo(index, .5f, .5f);
    }
}
