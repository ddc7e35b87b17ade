/*
 * Checks how the points of an XP history are named and marked, from the oldest to the current one.
 */
using Quenta.Foundation;
using Quenta.Profile;

namespace Quenta.Tests.Profile;

public sealed class XPHistoryTests : IDisposable
{
    // A Thursday.
    private readonly Installation _installation = new("2024-03-07 12:00");

    public void Dispose() => _installation.Dispose();

    /// <summary>
    /// Weeks start on Monday, here February 19, February 26 and March 4. A week's mark is its
    /// month, left blank when the month repeats.
    /// </summary>
    [Theory]
    [InlineData(XPDurationType.Days, "March 5, Yesterday, Today", "Tue, Wed, Thu")]
    [InlineData(XPDurationType.Weeks, "Week from February 19, Week from February 26, This week", "February, , March")]
    [InlineData(XPDurationType.Months, "January 2024, February 2024, This month", "Jan, Feb, Mar")]
    public void Every_point_has_its_date(XPDurationType type, string names, string marks)
    {
        var history = XPHistory.Of(type, 3);
        Assert.Equal(names, string.Join(", ", Enumerable.Range(0, 3).Select(history.NameOf)));
        Assert.Equal(marks, string.Join(", ", Enumerable.Range(0, 3).Select(history.MarkOf)));
    }
}
