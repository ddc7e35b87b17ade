using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>
/// A day for the player. It starts at five in the morning, so that playing past midnight counts for the evening before. Days are
/// compared by year, month and day; the weekday (Sunday is 0) isn't compared.
/// </summary>
public sealed record VadDate(int Year = 1, int Month = 1, int Day = 1, int DayOfWeek = 0)
{
    private const int FirstHour = 5;

    private const string MonthDays = "January {0},February {0},March {0},April {0},May {0},June {0},"
        + "July {0},August {0},September {0},October {0},November {0},December {0}";

    // Damaged data, or data from another machine, may contain an invalid date.
    private DateTime Midnight =>
        Year is >= 1 and <= 9999 && Month is >= 1 and <= 12 && Day >= 1 && Day <= DateTime.DaysInMonth(Year, Month)
            ? new DateTime(Year, Month, Day)
            : DateTime.MinValue;

    /// <summary>False for a missing or invalid date.</summary>
    internal bool IsReal => Midnight > DateTime.MinValue;

    /// <summary>Creates no object, so it can be called in every frame.</summary>
    internal bool IsToday => Shifted(FrameTime.WallClock).Date == Midnight;

    public static VadDate Now() => FromDateTime(FrameTime.WallClock);

    public static VadDate DaysAgo(int days) => FromDateTime(FrameTime.WallClock.AddDays(-days));

    public static VadDate Yesterday() => DaysAgo(1);

    public static VadDate FromDateTime(DateTime time) => FromCalendar(Shifted(time));

    /// <summary>Days from the start of the month this many months ago until today.</summary>
    public static int DaysFromDtartOfMonthsAgo(int months)
    {
        var today = Shifted(FrameTime.WallClock).Date;
        return (today - new DateTime(today.Year, today.Month, 1).AddMonths(-months)).Days;
    }

    public bool IsSameDate(VadDate other) => DateNumber() == other.DateNumber();

    public bool IsBefore(VadDate other) => DateNumber() < other.DateNumber();

    public bool IsSameMonth(VadDate other) => Month == other.Month && Year == other.Year;

    /// <summary>The day as a number with year, month and day, such as 20240307.</summary>
    public int DateNumber() => Year * 10000 + Month * 100 + Day;

    public VadDate SubDays(int days)
    {
        var midnight = Midnight;
        return FromCalendar(days > (midnight - DateTime.MinValue).Days ? DateTime.MinValue : midnight.AddDays(-days));
    }

    /// <summary>Full days from this day to a later one; negative if that one is earlier.</summary>
    public int DaysUntil(VadDate later) => (later.Midnight - Midnight).Days;

    /// <summary>The day as it appears in settings keys: 2024-3-7.</summary>
    public string DateString() => FormattableString.Invariant($"{Year}-{Month}-{Day}");

    /// <summary>The day as shown to the player: "Today", "Yesterday" or "March 7".</summary>
    public string DayMonthString()
    {
        if (IsSameDate(Now())) return Localized.String("TODAY", "Today");
        if (IsSameDate(Yesterday())) return Localized.String("YESTERDAY", "Yesterday");
        var days = Localized.String("MONTH_DAYS", MonthDays).Split(',');
        if (days.Length != 12) days = MonthDays.Split(',');
        return days[Math.Clamp(Month, 1, 12) - 1].Replace("{0}", Day == 1 ? Localized.String("FIRST_OF_MONTH", "1") : $"{Day}");
    }

    public bool Equals(VadDate? other) => other is not null && IsSameDate(other);

    public override int GetHashCode() => DateNumber();

    private static DateTime Shifted(DateTime time) => time.Hour < FirstHour ? time.AddDays(-1) : time;

    private static VadDate FromCalendar(DateTime date) => new(date.Year, date.Month, date.Day, (int)date.DayOfWeek);
}
