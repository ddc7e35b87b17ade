namespace Quenta.Content;

internal static class Percent
{
    /// <summary>Whether one of the values has reached 100.</summary>
    public static bool IsFull(params ReadOnlySpan<int> values)
    {
        foreach (var value in values)
            if (value >= 100) return true;
        return false;
    }
}
