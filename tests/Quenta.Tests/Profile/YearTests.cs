/*
 * Simulates 365 days of play for a few random seeds and keeps its own record of the XP earned per
 * day. Play stores a session through PlayTime, adds the same XP to that record and checks the
 * notices and badge levels at once. Compare works out totals, streaks and weeks from the record
 * and looks for them in the profile, the goal rings, the history and the feed. Both go by Today,
 * which changes at five in the morning, so the clock must be set before a session is played.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Friends;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Profile;
using Quenta.Tests.Content;

namespace Quenta.Tests.Profile;

/// <summary>
/// Players live through a year: with streaks and pauses, on both kinds of guitar, past midnight, on journeys, and with a wrong
/// clock. Everything that the program shows must match what was played.
/// </summary>
public sealed class YearTests : IDisposable
{
    private static readonly DateTime Start = new(2024, 1, 1);

    private readonly Installation _installation = new();
    private readonly Headless _headless = new();
    /// <summary>
    /// Earned XP by the player's day, from which the expected values are worked out. Days stay in
    /// it even when the clock later falls behind them.
    /// </summary>
    private readonly Dictionary<DateTime, int> _xp = [];
    private readonly UserController _profile;
    private readonly GoalRings _rings;

    public YearTests()
    {
        APIClientSingleton.Instance.SetData(Items.Shipped);
        var page = _headless.Stage.Scenes.Add(new View { Anchor = Anchor.Fill });
        var share = page.Add(new ShareBadgePopup());
        _profile = page.Add(new UserController(share));
        _rings = page.Add(new GoalRings());
    }

    /// <summary>The day as the player experiences it.</summary>
    private static DateTime Today => FrameTime.WallClock.AddHours(-5).Date;

    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Everything_shown_after_a_year_matches_what_was_played(int seed)
    {
        // The seed makes a failing year repeatable.
        var random = new Random(seed);
        for (int day = 0, pause = 0; day < 365; day++)
        {
            // A pause drawn as 3 leaves this day and the next two without play; the day after that
            // is played without a new draw. Pauses last 1 to 14 days.
            if (pause > 0 || random.Next(12) == 0) pause = pause > 0 ? pause - 1 : random.Next(1, 15);
            // Half a year in, the player is nine hours further west for a while; and once the clock is three days slow.
            var hours = (day is > 180 and < 200 ? -9 : 0) + (day == 250 ? -72 : 0);
            for (var session = pause > 0 ? 0 : random.Next(1, 4); session > 0; session--)
            {
                // Without a shift, sessions fall between 08:00 and 04:00 the next morning, which
                // is all one player's day because it ends at 05:00. They need not be in order: the
                // third from last may start at 26 hours and the next at 15, so the clock can also
                // run backwards within a day.
                _headless.Clock.SetNow(Start.AddDays(day).AddHours(hours + 29 - session * random.Next(1, 8)));
                GameInfo.instrument = new PlayerInstrument(IsOnScreen: random.Next(3) == 0);
                Play(random.Next(20, 900));
            }
            if (day % 30 == 0) _installation.Restart();
            // Besides each 13th day, this checks the first and last day in the west, the day with
            // the slow clock and the day after it. Nothing sets the clock during a pause, so Today
            // is then still around the last session.
            if (day % 13 == 0 || day is 181 or 199 or 250 or 251) Compare();
        }
        Compare();
    }

    private void Play(int seconds)
    {
        var before = _xp.GetValueOrDefault(Today);
        // Read after the clock was set and before the save, so both badge lists belong to the same
        // month and differ just by this session.
        var badges = AchievementsListProvider.GetAchievements();
        GameInfo.hasReachedDailyGoal = false;
        GameInfo.lastShownDailyGoalProgress = before;
        GameInfo.totalPlayTimeForStats = seconds;
        var earned = PlayTime.Earned(triggerXP: true).XP;
        PlayTime.SaveTotalPlaytimeAndXPToDisk(triggerXP: true, new RunSetup());
        _xp[Today] = before + earned;

        var plan = NoticePlan.Make(0, hasSeenRecord: true);
        // The goal is announced only by the session that crosses 50 XP: 40 + 15 does, 55 + 10
        // doesn't.
        Assert.Equal((before + earned, earned, before < 50 && before + earned >= 50), (plan.Day, plan.Added, plan.HasReachedDayGoal));
        // Each new level of a badge is announced; only the monthly badge starts again.
        var risen = AchievementsListProvider.GetLeveledUpAchievements(badges).ToDictionary(badge => badge.badgeType, badge => badge.currentLevel);
        var now = AchievementsListProvider.GetAchievements();
        // A badge that isn't reported as risen must have kept its old level. The lists are matched
        // by index, so their order must be stable.
        for (var i = 0; i < now.Length; i++) Assert.Equal(now[i].currentLevel, risen.GetValueOrDefault(now[i].badgeType, badges[i].currentLevel));
    }

    private void Compare()
    {
        _profile.UpdateData();
        _rings.UpdateDailyGoalProgressBar();
        _headless.Run(.5);
        // Results that a wrong clock has put into the future count when that day has come.
        var days = _xp.Where(day => day.Key <= Today).ToDictionary();
        // The year may begin with a pause; DefaultIfEmpty then makes the maximum 0 instead of
        // throwing.
        int total = days.Values.Sum(), most = days.Values.DefaultIfEmpty().Max(), streak = Streak(Today), week = XPOfWeek(0);

        Assert.Equal([streak, LongestStreak(), WeekStreak()], _profile.All().OfType<ShelfBadge>().Take(3).Select(badge => badge.Picture.Number));
        foreach (var milestone in new[] { 50, 250 })
        {
            // The first six badges are no milestones. A milestone that was not reached isn't found
            // by its number, which stands for a count of 0; otherwise the text starts with the
            // count, as in "12 days".
            var badge = _profile.All().OfType<ShelfBadge>().Skip(6).FirstOrDefault(badge => badge.Picture.Number == milestone && TextOf(badge).Contains(" day"));
            Assert.Equal(days.Values.Count(xp => xp >= milestone), badge is null ? 0 : int.Parse(TextOf(badge).Split(' ')[0]));
        }
        Says(_profile, Localized.Grouped(total));
        Says(_profile, Localized.Grouped(most));
        Says(_profile, $"{Localized.Grouped(week)} XP");
        Says(_rings, $"{Localized.Grouped(week)} XP");
        Says(_rings, streak == 1 ? "1 day" : $"{streak} days");
        // Oldest first: index 0 is 15 days ago and index 15 is today.
        Assert.Equal([.. Enumerable.Range(0, 16).Select(ago => days.GetValueOrDefault(Today.AddDays(ago - 15)))], XPHistory.Of(XPDurationType.Days, 16).XP);
        Assert.Equal([.. Enumerable.Range(0, 16).Select(at => XPOfWeek(15 - at))], XPHistory.Of(XPDurationType.Weeks, 16).XP);
        // Sixteen months reach back past the first simulated day, so no XP may be missing from the
        // sum.
        Assert.Equal(total, XPHistory.Of(XPDurationType.Months, 16).XP.Sum());

        var feed = ActivityRow.Of(VadPlayerPrefs.GetDailyProgressList()).Where(row => row.Month is null && row.XP > 0).ToArray();
        // The feed is compared with the whole record, including days ahead of a slow clock, unlike
        // the totals above.
        Assert.Equal(_xp.Where(day => day.Value > 0).OrderBy(day => day.Key).Select(day => (day.Key, day.Value)), feed.Select(row => (new DateTime(row.Date.Year, row.Date.Month, row.Date.Day), row.XP)).Order());
        if (days.GetValueOrDefault(Today) > 0) Assert.Equal(streak, feed.Single(row => row.Date == VadDate.Now()).Streak);

        int XPOfWeek(int ago)
        {
            // Sunday is 0 in DayOfWeek, so (0 + 6) % 7 goes back six days, while Monday goes back
            // none.
            var monday = Today.AddDays(-(((int)Today.DayOfWeek + 6) % 7) - 7 * ago);
            return Enumerable.Range(0, 7).Sum(day => days.GetValueOrDefault(monday.AddDays(day)));
        }

        int WeekStreak()
        {
            // The current week adds to the streak once it has 500 XP, but doesn't break it before
            // that.
            var weeks = XPOfWeek(0) >= 500 ? 1 : 0;
            for (var ago = 1; XPOfWeek(ago) >= 500; ago++) weeks++;
            return weeks;
        }

        int LongestStreak() => days.Keys.Select(Streak).DefaultIfEmpty().Max();

        // 30 XP keeps a streak alive, and today isn't over yet.
        int Streak(DateTime last)
        {
            var reached = 0;
            // Days with 30 to 49 XP are passed but not counted. With 0 today and 80, 35, 60 and 10
            // on the days before, the walk stops at 10 and returns 2.
            for (var day = last; days.GetValueOrDefault(day) >= 30 || day == Today; day = day.AddDays(-1))
                if (days.GetValueOrDefault(day) >= 50) reached++;
            return reached;
        }
    }

    private static string TextOf(ShelfBadge badge) => badge.All().OfType<Label>().First().Text;

    /// <summary>
    /// The words must be the entire text of some label, not just a part of it.
    /// </summary>
    private static void Says(View view, string words) => Assert.Contains(words, view.All().OfType<Label>().Select(label => label.Text));
}
