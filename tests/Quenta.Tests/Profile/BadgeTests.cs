/*
 * Checks what a badge is called, which web page it links to, and what the shelf and the XP history
 * show. Several tests change static state, such as the website, the language and the instrument,
 * and the code under test reads it when it builds a text or link. That state must therefore be set
 * before the badge text or history is requested.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Profile;
using Quenta.Ui;

namespace Quenta.Tests.Profile;

public sealed class BadgeTests : IDisposable
{
    private readonly Installation _installation = new();

    /// <summary>
    /// The website and language are static and outlive the test object. Without the reset, the
    /// first link check would no longer find an empty website, and the language loops would leave
    /// their last language behind.
    /// </summary>
    public void Dispose()
    {
        PathsInfo.WebSite = "";
        LocalizationManager.Instance.SetPreferredLocalization(PreferredLocalization.English);
        _installation.Dispose();
    }

    /// <summary>
    /// The page is a fixed code, "" for a badge without a page, or null where any code of 20 digits
    /// and capitals will do. Numbers without a picture of their own fall back to a lower one, as
    /// level 12 does to level_9, but level 0 goes up to level_1. A streak of 729, one day short of
    /// twice 365, still gets streaky_1.
    /// </summary>
    [Theory]
    [InlineData(BadgeKind.Streak, 1, "streak_001", "C9207B12B6838B95D54C")]
    [InlineData(BadgeKind.Streak, 365, "streak_365", null)]
    [InlineData(BadgeKind.Streak, 729, "streaky_1", null)]
    [InlineData(BadgeKind.Streak, 2000, "streaky_3", null)]
    [InlineData(BadgeKind.Week, 1, "wg_streak_001", "J9TMATIGPOCQCL64ZL0D")]
    [InlineData(BadgeKind.Time, 0, "time_000", "")]
    [InlineData(BadgeKind.Time, 150, "time_100", null)]
    [InlineData(BadgeKind.Level, 0, "level_1", "A73B21B0287699E98820")]
    [InlineData(BadgeKind.Level, 12, "level_9", null)]
    [InlineData(BadgeKind.XP, 50, "streak_001", null)]
    [InlineData(BadgeKind.Legend, 3, "legend_3", "")]
    [InlineData(BadgeKind.RiffMelody, 2, "riff_melody_2", "")]
    [InlineData(BadgeKind.Month, 3, "month_03", "")]
    public void Names_and_pages_on_the_website(BadgeKind kind, int number, string name, string? page)
    {
        var badge = new Badge(ShareType.Achievement, kind, number, "", "", "");
        Assert.Equal($"en_{name}.jpg", BadgeImageUrlsProvider.FileNameOf(badge));
        // Without a website there is no link, even for badges that have a page.
        Assert.Equal("", BadgeImageUrlsProvider.GetShareLinkForBadge(badge));
        PathsInfo.WebSite = "https://quenta.example";
        var link = BadgeImageUrlsProvider.GetShareLinkForBadge(badge);
        if (page == "") Assert.Equal("", link);
        else Assert.Matches($"^https://quenta.example/bdgg/{page ?? "[0-9A-Z]{20}"}$", link);
    }

    /// <summary>
    /// Two units are shown: 3725 s is 1 h, 2 min and 5 s, and the 5 s are dropped. Under an hour,
    /// minutes and seconds remain, even when both are 0.
    /// </summary>
    [Theory]
    [InlineData(3725, "1h 2m")]
    [InlineData(125, "2m 5s")]
    [InlineData(0, "0m 0s")]
    public void Play_time(int seconds, string text) => Assert.Equal(text, Badge.PlayTimeText(seconds));

    [Theory]
    [InlineData(2712, true)]
    [InlineData(3600, false)]
    public void The_profile_shows_the_play_time_until_there_is_a_badge_for_it(int seconds, bool isShown)
    {
        using var headless = new Headless();
        var badge = headless.Stage.Scenes.Add(new ShelfBadge());
        // The entry at index 3 is the play time. 2712 s is 45m 12s and is written out; at 3600 s,
        // a full hour, the text must be gone.
        badge.Show(ShelfEntry.Streaks(new UserDataSummary { totalGameTime = seconds }, level: 0)[3], () => { });
        Assert.Equal(isShown, badge.FindWords(Badge.PlayTimeText(seconds)) is not null);
    }

    /// <summary>
    /// The top is rounded up to the next ten, so 1230 stays and 1231 becomes 1240. A history
    /// without XP still gets a scale of 500.
    /// </summary>
    [Theory]
    [InlineData(1230, 1230)]
    [InlineData(1231, 1240)]
    [InlineData(0, 500)]
    public void The_scale_of_the_history_ends_at_a_round_number(int most, int top)
    {
        VadPlayerPrefs.SetDailyStats([new DailyStats { dt = VadDate.Now(), xp = most }], []);
        Assert.Equal(top, XPHistory.Of(XPDurationType.Weeks, 16).Top);
    }

    [Fact]
    public void A_pianist_mentions_the_piano_in_every_language()
    {
        GameInfo.instrument = new PlayerInstrument(Instrument.Piano);
        foreach (var language in Languages.All.Where(LocalizationManager.HasTexts))
        {
            LocalizationManager.Instance.SetPreferredLocalization(language);
            Assert.Contains("Quenta piano", Badge.PlayerLevel(3).Said);
            Assert.DoesNotContain("guitar", Badge.LongestDailyGoalStreak(3).Said);
        }
    }

    [Fact]
    public void The_history_shows_twelve_different_months()
    {
        foreach (var language in Languages.All.Where(LocalizationManager.HasTexts))
        {
            LocalizationManager.Instance.SetPreferredLocalization(language);
            // Twelve months in a row contain each calendar month once, so two months with the same
            // short mark in some language fail here. The history is requested after the language
            // is set.
            var year = XPHistory.Of(XPDurationType.Months, 12);
            Assert.Distinct(Enumerable.Range(0, 12).Select(year.MarkOf));
        }
    }

    [Fact]
    public void Reached_milestones_come_first()
    {
        // The 250 XP milestone has not been reached, so 500 directly follows 50. Entries still to
        // be reached carry the number 0 and come last.
        var shelf = ShelfEntry.Milestones(new UserDataSummary { totalDailyGoals = 2, total500XP = 1 });
        Assert.Equal([50, 500, 0, 0, 0, 0], shelf.Select(entry => entry.Badge.Number));
    }
}
