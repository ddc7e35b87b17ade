/*
 * Checks what a player sees and what is saved between two runs. A test activates EndOfRun, sets
 * the time played with Play, and lets Show run the notices to their end and collect their
 * headings. Play time, progress and daily statistics are shared static state, so the order
 * matters: what is there when EndOfRun becomes active is old, and what the run adds is news.
 */
using Quenta.Backend;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Tests.Content;
using Quenta.Ui;

namespace Quenta.Tests.Game;

public sealed class EndOfRunTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();
    private readonly EndOfRun _notices;

    public EndOfRunTests()
    {
        // Both settings are fixed before the notices are created, so that the tests don't depend
        // on the build or on a random group.
        VadLogger.IsDevelopment = false;
        VadPlayerPrefs.SetUserAbGroupRandomNumber(10040);
        _notices = _headless.Stage.Scenes.Add(new EndOfRun());
    }

    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
    }

    [Fact]
    public void Notices_appear_one_at_a_time_in_order()
    {
        Play(297);
        _notices.DidBecomeActive();
        // None of today's progress has been shown, so reaching the goal is news.
        GameInfo.lastShownDailyGoalProgress = 0;
        var progress = new SongProgressInfo("song", "Greensleeves", PlayMode.Practice, PlayType.Normal, 40, 75, 75, 100, isPercentage: true, SongMode.Melody);
        // The copy needs a name of its own, because Show drops a heading that equals the one
        // before it.
        Assert.Equal(["Greensleeves", "Daily goal completed!", "Next"], Show(new RunReport { CurrentProgress = progress, NextSongProgress = progress with { name = "Next" }, EarnsXP = true }));
        // Saving uses up the time, so the next run can't count it again.
        Assert.Equal(0, GameInfo.totalPlayTimeForStats);
    }

    [Fact]
    public void A_run_without_news_is_saved_and_shows_no_notice()
    {
        Play(20);
        _notices.DidBecomeActive();
        Assert.Empty(Show(new RunReport { EarnsXP = true }));
        // Twenty seconds of play are worth 4 points of the daily goal, and they are kept although
        // no card appears.
        Assert.Equal(4, VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0));
    }

    [Fact]
    public void Yesterdays_goal_is_not_celebrated_today()
    {
        Play(297);
        PlayTime.SaveTotalPlaytimeAndXPToDisk(triggerXP: true, new RunSetup());
        // The goal was reached and saved on the day before; the 20 seconds played after this must
        // not bring its card.
        _headless.Clock.SetNow(new DateTime(2024, 3, 8, 12, 0, 0));
        _notices.DidBecomeActive();
        Play(20);
        Assert.Empty(Show(new RunReport { EarnsXP = true }));
    }

    [Fact]
    public void A_badge_with_a_new_level_is_shown_once()
    {
        // The 245 XP of an earlier day fall short of the badge, and the first 45 seconds add what
        // is missing. The second 45 add more, but no new badge.
        VadPlayerPrefs.SetDailyStats([new DailyStats { dt = VadDate.DaysAgo(3), xp = 245 }, new DailyStats { dt = VadDate.Now() }], []);
        _notices.DidBecomeActive();
        Play(45);
        Assert.Equal(["Legend"], Show(new RunReport { EarnsXP = true }));
        Assert.True(VadPlayerPrefs.HasNewActivity());
        Play(45);
        Assert.Empty(Show(new RunReport { EarnsXP = true }));
    }

    /// <summary>The menu starts to synchronize, and the player starts a song before the answer arrives.</summary>
    [Fact]
    public void Results_of_other_machines_are_not_celebrated()
    {
        _notices.DidBecomeActive();
        DailyStatsRequest.updateDailyStats([new APIDailyStats { dt = VadDate.Now(), xp = 600 }]);
        // Announces the 600 XP from elsewhere, which then count as already known and not as earned
        // in this run.
        PlayerData.Changed();
        Play(20);
        Assert.Empty(Show(new RunReport { EarnsXP = true }));
    }

    [Fact]
    public void A_record_on_another_machine_has_to_be_broken()
    {
        // The run lifts today's 249 XP over 250, which brings a card, but stays far below
        // yesterday's 900, so no record is announced.
        DailyStatsRequest.updateDailyStats([new APIDailyStats { dt = VadDate.Yesterday(), xp = 900 }, new APIDailyStats { dt = VadDate.Now(), xp = 249 }]);
        _notices.DidBecomeActive();
        Play(20);
        // For 250 XP
        Assert.Equal(["Nice!"], Show(new RunReport { EarnsXP = true }));
    }

    /// <summary>
    /// With 40 of 44 points shown, 4 are new. If 300 were shown, more than there are now, they
    /// belong to the day before, and all 44 are new.
    /// </summary>
    [Theory]
    [InlineData(40, 4)]
    [InlineData(300, 44)]
    public void After_midnight_all_XP_are_new(int shownBefore, int added)
    {
        VadPlayerPrefs.SetDailyStats([new DailyStats { dt = VadDate.Now(), xp = 44 }], []);
        GameInfo.lastShownDailyGoalProgress = shownBefore;
        Assert.Equal(added, NoticePlan.Make(record: 0, hasSeenRecord: false).Added);
    }

    /// <summary>
    /// Each character stands for a step of the first level, x for one that is done. In "-x" the
    /// first step is missing, so the second doesn't count either.
    /// </summary>
    [Theory]
    [InlineData("xx", 2)]
    [InlineData("-x", 0)]
    public void The_first_level_is_counted_unless_the_player_has_left_out_a_step(string done, int completed)
    {
        APIClientSingleton.Instance.SetData(Items.Shipped);
        var steps = APIClientSingleton.Instance.HJListRG().levels[0].tutorial;
        foreach (var (i, mark) in done.Index())
            if (mark == 'x') VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = steps[i].parts[0].info.drills[^1].annotationId, practice = 100 }, AnnotationScoreType.None);
        GameInfo.Choose(new Choice { LetsGo = true, ChallengeId = steps[0].id });
        Assert.Equal(completed, LevelUp.getLevelUpProgress().Completed);
    }

    [Fact]
    public void A_new_level_is_saved_before_any_notice()
    {
        // No frame runs after this call, so the new level must have been saved at once and not
        // when a card closes.
        RunNews.Tell(NoticePlan.Make(record: 0, hasSeenRecord: false), new RunSetup(), new UserLevel { total = 1 }, new UserLevel { total = 2 }, hasNewBadge: false);
        Assert.Contains(VadPlayerPrefs.GetDailyProgressList()[0].values, step => step is { type: AnnotationScoreDetailedType.LevelUp_Total, toSeries: 2 });
    }

    /// <summary>With Enter or a click, every card still appears, but stays only as long as the player wants.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_player_who_has_read_a_card_can_skip_it(bool clicks)
    {
        Play(297);
        _notices.DidBecomeActive();
        GameInfo.lastShownDailyGoalProgress = 0;
        var start = FrameTime.Now;
        // Runs beside the notices and presses every .2 seconds; it has to start before Show, which
        // returns only when all cards are gone.
        _headless.Stage.Scenes.StartTask(Press());
        Assert.Equal(["Daily goal completed!"], Show(new RunReport { EarnsXP = true }));
        Assert.InRange(FrameTime.Now - start, 0, 4.5);

        System.Collections.IEnumerator Press()
        {
            while (true)
            {
                yield return Wait.Seconds(.2);
                if (clicks) _headless.Stage.Input.Down(new(640, 400));
                else _headless.Press(Key.Enter);
                _headless.Stage.Input.Up(new(640, 400));
            }
        }
    }

    /// <summary>Elsewhere Escape pauses the game, but here that pause would come only in the next run.</summary>
    [Fact]
    public void Escape_leaves_a_lost_run()
    {
        _notices.DidBecomeActive();
        var task = _notices.StartTask(_notices.ShowTransitionNotificationsIfNeeded(new RunReport { LostAt = .1f }));
        // Gives the notices a second to appear before the key is pressed.
        _headless.Run(1);
        _headless.Press(Key.Escape);
        Assert.True(_headless.RunUntil(() => task.IsDone, longest: 2));
        // The notices don't leave by themselves; this tells their owner that the player wants to.
        Assert.True(_notices.WantsExit);
    }

    /// <summary>
    /// Sets the time instead of adding to it; nothing is really played.
    /// </summary>
    private static void Play(float seconds) => GameInfo.totalPlayTimeForStats = seconds;

    /// <summary>The headings in the order in which they appeared; two at once would be joined into one text.</summary>
    private List<string> Show(RunReport report)
    {
        var seen = new List<string>();
        var task = _notices.StartTask(_notices.ShowTransitionNotificationsIfNeeded(report));
        // The condition is asked again and again while the stage runs, so it also serves to watch
        // the cards. A heading is noted only when it changes, and no text between two cards is
        // skipped.
        Assert.True(_headless.RunUntil(() =>
        {
            var now = string.Join('+', _notices.All().OfType<Notice>().Where(card => card.IsActive).Select(card => card.Children[1].Words));
            if (now != "" && now != seen.LastOrDefault()) seen.Add(now);
            return task.IsDone;
        }, longest: 60));
        return seen;
    }
}
