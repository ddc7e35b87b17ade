using Quenta.Foundation;

namespace Quenta.Profile;

public enum XPDurationType
{
    Days = 0,
    Weeks = 1,
    Months = 2,
}

/// <summary>The player's XP by day, week or calendar month, the oldest first.</summary>
/// <param name="Reached">Whether each entry reached its goal.</param>
/// <param name="Goal">The XP of the goal.</param>
public sealed record XPHistory(XPDurationType Type, int[] XP, bool[] Reached, int Goal)
{
    private const int WeeksOfMonth = 5;

    /// <summary>The top of the scale: the highest value, rounded up to a multiple of ten.</summary>
    public int Top => 10 * (int)Math.Ceiling(Math.Max(10, Math.Max(Goal, XP.Max())) / 10.0);

    public string GoalText => Type switch
    {
        XPDurationType.Days => Localized.Format("PROFILE_DAILY_GOAL", "Daily goal {0}", Localized.Grouped(Goal)),
        XPDurationType.Weeks => Localized.Format("PROFILE_WEEKLY_GOAL", "Weekly goal {0}", Localized.Grouped(Goal)),
        _ => Localized.Format("PROFILE_MONTHLY_GOAL", "Monthly goal {0}", Localized.Grouped(Goal)),
    };

    public static XPHistory Of(XPDurationType type, int numPoints)
    {
        var (xp, reached) = type switch
        {
            XPDurationType.Weeks => VadPlayerPrefs.GetWeeklyGoalFromWeeksAgoToNow(numPoints - 1),
            XPDurationType.Months => VadPlayerPrefs.GetMonthlyGoalFromMonthsAgoToNow(numPoints - 1),
            _ => VadPlayerPrefs.GetDailyGoalFromDaysAgoToNow(numPoints - 1),
        };
        var week = VadPlayerPrefs.GetWeeklyGoalXP();
        return new XPHistory(type, xp, reached, type switch { XPDurationType.Weeks => week, XPDurationType.Months => WeeksOfMonth * week, _ => VadPlayerPrefs.dailyGoalXP });
    }

    /// <summary>The first entry with enough space for a word between goal and curve.</summary>
    public int RoomAboveGoal()
    {
        var word = Top * .15;
        for (var i = 0; i + 2 < XP.Length; i++)
            if (XP[i..(i + 3)].All(xp => xp < Goal) || XP[i..(i + 3)].All(xp => xp > Goal + word))
                return i;
        return 0;
    }

    /// <summary>"This week", or the first day of an earlier week.</summary>
    public string NameOf(int bucket)
    {
        if (Type == XPDurationType.Days) return FirstDayOf(bucket).DayMonthString();
        if (bucket == XP.Length - 1) return Type == XPDurationType.Weeks ? Localized.String("PROFILE_THIS_WEEK", "This week") : Localized.String("PROFILE_THIS_MONTH", "This month");
        var day = FirstDayOf(bucket);
        return Type == XPDurationType.Weeks ? Localized.Format("PROFILE_WEEK_FROM", "Week from {0}", day.DayMonthString()) : Localized.Format("MONTH_OF_YEAR", "{0} {1}", Localized.MonthName(day.Month), day.Year);
    }

    /// <summary>The label below the graph: a weekday or a month; null if it would repeat the last one.</summary>
    public string? MarkOf(int bucket)
    {
        var day = FirstDayOf(bucket);
        return Type switch
        {
            XPDurationType.Days => Localized.String("WEEKDAYS", "Sun,Mon,Tue,Wed,Thu,Fri,Sat").Split(',').ElementAtOrDefault(day.DayOfWeek),
            XPDurationType.Weeks => bucket == 0 || FirstDayOf(bucket - 1).Month != day.Month ? Localized.MonthName(day.Month) : null,
            _ => ShortName(day.Month),
        };
    }

    /// <summary>Three letters, or the full name if another month begins with the same ones, like June and July in Czech and French.</summary>
    private static string ShortName(int month)
    {
        var name = Localized.MonthName(month);
        return name.Length > 3 && Enumerable.Range(1, 12).Count(other => Localized.MonthName(other).StartsWith(name[..3], StringComparison.Ordinal)) == 1 ? name[..3] : name;
    }

    private VadDate FirstDayOf(int bucket)
    {
        var before = XP.Length - 1 - bucket;
        var today = VadDate.Now();
        if (Type == XPDurationType.Days) return today.SubDays(before);
        if (Type == XPDurationType.Weeks) return today.SubDays(7 * before + (today.DayOfWeek + 6) % 7);
        var months = today.Year * 12 + today.Month - 1 - before;
        return new VadDate(months / 12, months % 12 + 1);
    }
}
