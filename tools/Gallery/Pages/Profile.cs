/*
 * Builds gallery pages of the player's profile from made-up play data. Entries that differ only in
 * a click or a scroll go through Open, which returns an Opening at once and leaves the work to the
 * Show coroutine: store the days, add the page, click through to the profile, then run the
 * caller's own step. NewBadges and Day build their views themselves. The data goes into the static
 * APIClientSingleton and VadPlayerPrefs, so it has to be stored before a view that reads it is
 * shown.
 */
using System.Collections;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Friends;
using Quenta.Game;
using Quenta.Platform;
using Quenta.Profile;

namespace Quenta.Gallery.Pages;

/// <summary>The player's own profile, after two years.</summary>
public static class Profile
{
    public static View Weeks() => Open();

    public static View Days() => Open("PROFILE_DAYS");

    public static View Months() => Open("PROFILE_MONTHS");

    public static View Badges() => Open(page => page.Find<ScrollView>()!.Position = 500);

    public static View Share() => Open("PROFILE_LONGEST_STREAK");

    public static View BadgeToCome() => Open("SONGS_SPEED_TITLE");

    public static View Newcomer() => Open(_ => { }, played: false);

    public static View NewBadges()
    {
        // The two years of days are stored before GetAchievements is asked. The list must hold at
        // least four badges: the first goes left, and the range 1..4 puts the next three on the
        // right.
        Play();
        var one = new BadgeTransition { Width = 640, Anchor = Anchor.LeftEdge };
        var three = new BadgeTransition { Width = 640, Anchor = Anchor.RightEdge };
        var badges = AchievementsListProvider.GetAchievements();
        return new Popups.Opening
        {
            Anchor = Anchor.Fill, Children = [new Quenta.Ui.Night(), one, three],
            Opened = view =>
            {
                view.StartTask(one.Show([badges[0]]));
                view.StartTask(three.Show(badges[1..4]));
            },
        };
    }

    public static View Day()
    {
        APIClientSingleton.Instance.SetData(Catalogue.Read());
        // Steps takes the first three of these pieces by index, so the catalogue needs at least
        // three of difficulty 1 or 2.
        var songs = APIClientSingleton.Instance.ListSongs().Songs.SelectMany(song => song.Annotations).Where(piece => piece.Difficulty is 1 or 2).ToArray();
        var page = new ChallengeItemsController();
        return new Popups.Opening { Anchor = Anchor.Fill, Children = [page], Opened = _ => page.Show(new DailyProgressList { dt = VadDate.DaysAgo(2), values = [.. Steps()] }, "", 300) };

        IEnumerable<AnnotationScoreProgress> Steps()
        {
            yield return new() { type = AnnotationScoreDetailedType.XP_XP, contentId = "XP_XP", toScore = 310, toSeries = 8, toPercentage = 100 };
            yield return new() { type = AnnotationScoreDetailedType.SongPlay_Normal, contentId = songs[0].Id, toPercentage = 85 };
            yield return new() { type = AnnotationScoreDetailedType.SongDrill_Normal, contentId = songs[1].Id, fromPercentage = 40, toPercentage = 70, fromSeries = 2, toSeries = 2, maxSeries = 5, isVg = true };
            yield return new() { type = AnnotationScoreDetailedType.ScalesTraining_Normal, contentId = "unknown", fromSeries = 40, toSeries = 60, maxSeries = 60, fromPercentage = 66, toPercentage = 100 };
            yield return new() { type = AnnotationScoreDetailedType.LevelUp_Total, fromSeries = 1, toSeries = 2 };
            yield return new() { type = AnnotationScoreDetailedType.SongPlay_Memory, contentId = songs[2].Id, fromPercentage = 100, toPercentage = 100, fromScore = 15000, toScore = 17200, instr = 1 };
        }
    }

    /// <summary>
    /// The words are looked up in the current language, and the click goes to the button around
    /// them.
    /// </summary>
    private static View Open(string key) => Open(page => ((Button)Above(page.FindWords(Localized.String(key))!)).Click());

    private static View Open(Action<ChallengeController>? then = null, bool played = true)
    {
        return new Popups.Opening { Anchor = Anchor.Fill, Opened = view => view.StartTask(Show(view)) };

        IEnumerator Show(View view)
        {
            if (played) Play();
            else VadPlayerPrefs.SetDailyStats([], []);
            var page = view.Add(new ChallengeController());
            page.Show();
            yield return null;
            ((Button)Above(page.FindWords(Localized.String("PROFILE_TITLE"))!)).Click();
            yield return Wait.Seconds(.5);
            then?.Invoke(page);
        }
    }

    /// <summary>
    /// Climbs the parents until it meets a button. A view with no button above it ends in a null
    /// reference.
    /// </summary>
    private static View Above(View view) => view is Button ? view : Above(view.Parent!);

    private static void Play()
    {
        APIClientSingleton.Instance.SetData(Catalogue.Read());
        VadPlayerPrefs.SetWeeklyGoal(2);
        var random = new Random(5);
        // Days run from 729 down to 0, so the oldest comes first. The last nine are kept without a
        // gap, while an earlier day is dropped one time in six. On day 0 the sine is 0, so xp lies
        // between 40 and 239; days 3, 93, 183 and so on get 1000 more. The fixed seed repeats the
        // same pattern on each run.
        VadPlayerPrefs.SetDailyStats([.. Enumerable.Range(0, 730).Reverse().Where(day => day < 9 || random.Next(6) > 0).Select(day => new DailyStats
        {
            dt = VadDate.DaysAgo(day), xp = 40 + (int)(random.Next(200) * (1 + Math.Sin(day / 20.0))) + (day % 90 == 3 ? 1000 : 0), tm = 900,
        })], []);
    }
}
