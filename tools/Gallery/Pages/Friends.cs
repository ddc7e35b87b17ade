/*
 * Opens the activity screen with invented players and walks to a page by pressing labels. Open
 * starts Play once the popup is open; Play fills the shared state through MeetFriends, shows the
 * controller and then presses the given words in order. The data lives in static classes, so it is
 * written before the controller is built and remains after the page is closed.
 */
using System.Collections;
using Quenta.Backend;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Friends;
using Quenta.Platform;

namespace Quenta.Gallery.Pages;

/// <summary>Activity, friends and other players.</summary>
public static class Friends
{
    /// <summary>Days ago, XP, streak, and number of other steps.</summary>
    private static readonly (int DaysAgo, int XP, int Streak, int Steps)[] Days = [(0, 40, 9, 1), (1, 600, 9, 3), (2, 310, 8, 5), (3, 70, 7, 1), (4, 160, 6, 2), (5, 2400, 5, 0)];

    public static View Activity() => Open();

    public static View List() => Open("Friends");

    public static View Player() => Open("Friends", "hanna", "hanna");

    public static View Options() => Open("Friends", "hanna", "hanna", "More");

    public static View Followers() => Open("Friends", "hanna", "hanna", "Followers");

    public static View Search() => Open("Friends", "Add friend");

    public static View Notifications() => Open("Friends", "Notifications");

    private static View Open(params string[] presses) => new Popups.Opening
    {
        Anchor = Anchor.Fill,
        Opened = view => view.StartTask(Play(view, presses)),
    };

    private static IEnumerator Play(View view, string[] presses)
    {
        MeetFriends();
        var activity = view.Add(new ChallengeController());
        activity.Show();
        foreach (var words in presses)
        {
            // Gives the screen time to settle before the next label is pressed, and longer before
            // "Followers" and "More". Options thus waits .4 + .4 + .4 + 1 = 2.2 seconds in all.
            yield return Wait.Seconds(words is "Followers" or "More" ? 1 : .4);
            activity.Press(words);
        }
    }

    /// <summary>
    /// Logs in as ann and replaces the daily progress, the known users and the notifications. The
    /// ids must agree across these: accountId "1" is the first entry in friends.
    /// </summary>
    private static void MeetFriends()
    {
        APIClientSingleton.Instance.SetData(Catalogue.Read());
        BackendClient.API_URL = "https://quenta.example";
        GameInfo.isLoggedIn = true;
        GameInfo.loginInfo = new VadPlayerPrefs.UserLoginInfo { accountId = "1", userName = "ann" };
        // The returned list is emptied and refilled in place, so days from another page do not mix
        // with these.
        var days = VadPlayerPrefs.GetDailyProgressList();
        days.Clear();
        days.AddRange(SomeDays());
        (string Name, int Level, int DaysAgo, int Streak)[] friends = [("ann", 2, 0, 9), ("hanna", 4, 0, 23), ("jonas", 1, 0, 4), ("tilda", 3, 1, 12), ("oskar", 6, 3, 2)];
        // Ids are the position plus one, so ann is "1" and hanna "2". Ann follows the four others
        // and is followed by hanna, and each of the others follows ann. The activity times fall
        // from 9 to 5 in the order of the list.
        BE.ResetUserInfos([.. friends.Select((friend, i) => new UserInfo
        {
            id = $"{i + 1}", userName = friend.Name, activityTime = $"{9 - i}",
            userLevel = new UserLevel { melody = friend.Level, total = friend.Level },
            following = i == 0 ? ["2", "3", "4", "5"] : ["1"], followers = i == 0 ? ["2"] : ["1", "3"],
            progress = [new DailyProgressList { dt = VadDate.DaysAgo(friend.DaysAgo), latestTimeStamp = "1", values = [new AnnotationScoreProgress { type = AnnotationScoreDetailedType.XP_XP, toScore = 120, toSeries = friend.Streak, toPercentage = 100 }] }],
        })]);
        // Says that user 2, hanna, has followed user 1, the player.
        BE.SetNotifications([new APINotification { actor = new APIIdType { id = "2", type = "user" }, action = new APIIdType { id = "1", type = "follow" }, createdTime = "1" }]);
    }

    /// <summary>
    /// Turns a row of Days into one XP entry and as many blank entries as it has steps, so the day
    /// with 600 XP gets four values and the day with no steps only one. The percentage is twice the
    /// XP, capped at 100: 40 gives 80, and 70 gives 100 instead of 140.
    /// </summary>
    private static List<DailyProgressList> SomeDays() => [.. Days.Select(day => new DailyProgressList
    {
        dt = VadDate.DaysAgo(day.DaysAgo),
        values =
        [
            new AnnotationScoreProgress { type = AnnotationScoreDetailedType.XP_XP, toScore = day.XP, toSeries = day.Streak, toPercentage = Math.Min(100, day.XP * 2) },
            .. Enumerable.Range(0, day.Steps).Select(_ => new AnnotationScoreProgress()),
        ],
    })];
}
