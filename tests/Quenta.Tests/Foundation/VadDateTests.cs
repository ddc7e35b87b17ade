/*
 * Checks the calendar day used for goals and streaks, which begins at five in the morning instead
 * of midnight. The tests set the clock through Installation and compare the resulting text or
 * number of days, including month ends, a leap year and dates that do not exist.
 */
using Quenta.Foundation;

namespace Quenta.Tests.Foundation;

public sealed class VadDateTests : IDisposable
{
    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    /// <summary>
    /// Two in the morning on 1 March 2024 still belongs to 29 February. Month and day are written
    /// without leading zeros.
    /// </summary>
    [Theory]
    [InlineData("2024-03-08 04:59:59", "2024-3-7")]
    [InlineData("2024-03-08 05:00:00", "2024-3-8")]
    [InlineData("2024-03-01 02:00:00", "2024-2-29")]
    [InlineData("2024-12-25 12:00:00", "2024-12-25")]
    public void The_day_changes_at_five(string now, string today)
    {
        _installation.SetNow(now);
        Assert.Equal(today, VadDate.Now().DateString());
    }

    /// <summary>
    /// From 1 February to 31 March are 58 days, or 59 in a leap year. Two months back from January
    /// reaches 1 November of the year before: 30 + 31 + 14 = 75.
    /// </summary>
    [Theory]
    [InlineData("2023-03-31 12:00", 1, 58)]
    [InlineData("2024-03-31 12:00", 1, 59)]
    [InlineData("2024-01-15 12:00", 2, 75)]
    [InlineData("2024-01-15 12:00", 0, 14)]
    public void Days_since_the_start_of_a_month(string now, int months, int days)
    {
        _installation.SetNow(now);
        Assert.Equal(days, VadDate.DaysFromDtartOfMonthsAgo(months));
    }

    [Fact]
    public void A_day_is_shown_as_today_yesterday_or_a_date()
    {
        // At one in the morning on the 9th, today is still the 8th.
        _installation.SetNow("2024-03-09 01:00");
        Assert.Equal("Today", new VadDate(2024, 3, 8).DayMonthString());
        Assert.Equal("Yesterday", new VadDate(2024, 3, 7).DayMonthString());
        Assert.Equal("March 6", new VadDate(2024, 3, 6).DayMonthString());
        LocalizationManager.Instance.SetPreferredLocalization(PreferredLocalization.French);
        // French uses an ordinal for the first of the month but a plain number for the second.
        Assert.Equal("1er mars, 2 mars", $"{new VadDate(2024, 3, 1).DayMonthString()}, {new VadDate(2024, 3, 2).DayMonthString()}");
    }

    [Fact]
    public void An_invalid_date_comes_before_all_others()
    {
        var nonsense = new VadDate(0, 0, 0);
        // Subtracting from an invalid date stays at the first possible day instead of running out
        // of range.
        Assert.Equal("1-1-1", nonsense.SubDays(3).DateString());
        Assert.Equal("1-1-1", new VadDate(2024, 2, 30).SubDays(0).DateString());
    }
}
