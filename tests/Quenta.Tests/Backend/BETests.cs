/*
 * Checks what BE knows about friends and notifications. A server answer in JSON goes in through
 * toUserInfos and ResetUserInfos, and the getters are asserted after a restart of the
 * installation, so they show what was stored. BE keeps static state, so each test gets its own
 * Installation and disposes it.
 */
using Quenta.Backend;
using Quenta.Foundation;

namespace Quenta.Tests.Backend;

public sealed class BETests : IDisposable
{
    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    [Fact]
    public void Friends_are_known_after_a_restart_with_the_latest_active_first()
    {
        Assert.Equal(("me", "Me"), (BE.GetMe().id, BE.GetMe().userName));
        // Makes user 17 of the answer the player: GetMe() then holds the relationships whose
        // accountId is 17.
        GameInfo.loginInfo = new VadPlayerPrefs.UserLoginInfo { accountId = "17" };
        BE.ResetUserInfos(Read("""
            {"users":[{"id":"17","userName":"ann"},{"id":"18","userName":"bo","activityTime":"2024-03-01"},{"id":"19","userName":"cy","activityTime":"2024-03-05"},{"id":"20","userName":null}],
             "relationships":[{"accountId":"17","otherId":"18","state":"following","otherState":"following"},{"accountId":"17","otherId":"99","state":"following"},
                              {"accountId":"17","otherId":"19","state":"following","otherState":"default"},{"accountId":"17","otherId":"20","state":"blocked"},{"accountId":"5","otherId":"17"}],
             "userLevels":[{"accountId":"18","total":4}],
             "userDailyProgress":[{"accountId":"18","dailyProgress":[{"dt":{"Year":2024,"Month":3,"Day":6},"latestTimeStamp":"2024-03-06"}]},{"accountId":"19","dailyProgress":[]}]}
            """).toUserInfos());
        BE.Follow("18");
        BE.SetHasSeenLatestUserProgress("18");
        _installation.Restart();

        // The daily progress of 03-06 replaces bo's activity of 03-01, which puts bo before cy
        // with 03-05. User 99 is followed but has no entry in users, so only the ids in GetMe()
        // include it.
        Assert.Equal(["bo", "cy"], BE.GetFollowing().Select(user => user.userName));
        Assert.Equal(["18", "19", "99"], BE.GetMe().following);
        Assert.Equal((4, "2024-03-06", "18"), (BE.GetUserById("18")!.userLevel.total, BE.GetUserById("18")!.activityTime, BE.GetMe().followers.Single()));
        Assert.True(BE.HasSeenLatestUserProgress("18"));
        Assert.True(BE.HasSeenLatestUserProgress("19"));
        // Later than the 03-06 that was marked as seen, so bo's progress is unseen again.
        BE.GetUserById("18")!.activityTime = "2024-03-07";
        Assert.False(BE.HasSeenLatestUserProgress("18"));
        Assert.True(BE.HasUnseenContent());
    }

    [Fact]
    public void Only_notifications_after_the_first_ones_are_new()
    {
        Assert.False(BE.HasSeenLatestNotification());
        BE.SetHasSeenLatestNotification();
        Assert.True(BE.HasSeenLatestNotification());
        BE.SetNotifications([At("t3"), At("t2")]);
        // The first notifications to arrive after an empty list was marked count as seen too.
        // Below, t4 is newer than t3 and does not.
        Assert.True(BE.HasSeenLatestNotification());
        BE.SetNotifications([At("t4"), At("t3"), At("t2")]);
        Assert.False(BE.HasSeenLatestNotification());
        BE.SetHasSeenLatestNotification();
        Assert.True(BE.HasSeenLatestNotification());

        static APINotification At(string time) => new() { createdTime = time };
    }

    private static APIResponse Read(string json) => WireJson.Read<APIResponse>(json)!;
}
