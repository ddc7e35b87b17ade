/*
 * Drives the friends pages as a player would, with clicks and keys on a headless stage against a
 * running server, and checks both the words on screen and the data the client holds. Tests that
 * need an account log in as "ann" through LogIn, which also opens the activity, and then walk
 * through the pages with Press. Requests made with Server.Ask go around the client, so they play
 * the part of another player or of ann's other machine. Answers arrive later than the click that
 * asks for them, so a test waits with RunUntil before it relies on one.
 */
using Microsoft.Extensions.DependencyInjection;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Friends;
using Quenta.Platform;
using Quenta.Server.Data;
using Quenta.Tests.Backend;

namespace Quenta.Tests.Friends;

/// <summary>Two players meet through the real server.</summary>
public sealed class FriendsTests : OnlineProgram
{
    private readonly ChallengeController _activity;

    public FriendsTests() => _activity = Headless.Stage.Scenes.Add(new ChallengeController());

    [Fact]
    public async Task A_friend_can_be_found_followed_viewed_and_blocked()
    {
        // The second value is the whole authorization text that Ask expects; LogIn keeps only the
        // part after the space as access token.
        var (boId, bo) = await Server.SignUp("bo");
        // Tags in a name must be shown as text.
        await Server.Ask("/accounts.updateUserName?user_name=%3Csize%3D900%3Ebo", bo);
        await Play(40);
        // The total of 4 is what appears as "Level 4" on his page further down.
        await Server.Ask("/userLevels.setUserLevel", bo, """{"total":4,"melody":4}""");
        await LogIn();
        Press("Friends", "Add friend");
        Type("nobody");
        Headless.Press(Key.Enter);
        Assert.True(Headless.RunUntil(() => Says("There is no Quenta user with this username")));
        // One Backspace for each of the six letters of "nobody", so that the next name starts in
        // an empty field.
        for (var i = 0; i < 6; i++) Headless.Press(Key.Backspace);
        Type("<size=900>bo");
        Headless.Press(Key.Enter);
        Assert.True(Headless.RunUntil(() => Says("Follow")));
        Headless.Run(1);
        // He leaves the page before the answer arrives.
        Headless.Click("Follow");
        Headless.Press(Key.Escape);
        Headless.Run(1);
        // Leaving the page must not cancel the request: the follow still has to reach the client's
        // data, on ann's side and, in the next line, among his followers.
        Assert.True(Headless.RunUntil(() => BE.GetMe().following.Contains(boId)));
        Assert.Equal([GameInfo.loginInfo!.accountId], BE.GetUserById(boId)!.followers);

        // He goes on playing, and his friend sees it when she opens his days.
        await Play(90);
        Press("<size=900>bo");
        Assert.True(Headless.RunUntil(() => Says("90 XP")));
        Assert.False(BE.HasUnseenContent());
        Press("<size=900>bo");
        Assert.True(Says("Level 4"));
        Press("More", "Block");
        Assert.True(Headless.RunUntil(() => BE.GetMe().blocked.Contains(boId)));
        // Blocking ends the friendship in both directions, so ann's list and his followers must
        // both be empty again.
        Assert.Empty(BE.GetFollowing());
        Assert.True(Says("Unblock"));
        Assert.Empty(BE.GetUserById(boId)!.followers);

        // The XP are the total of the day, not an increment: after 40 and then 90 for the same
        // date, his friend sees 90 XP. With three dollar signs only {{{xp}}} is filled in, and the
        // braces of the JSON stay text.
        Task Play(int xp) => Server.Ask("/dailyProgress.setDailyProgress", bo,
            $$$"""{"dailyProgress":[{"dt":{"Year":2024,"Month":3,"Day":7,"DayOfWeek":4},"latestTimeStamp":"","values":[{"contentId":"XP_XP","type":160,"toScore":{{{xp}}},"toSeries":1,"toPercentage":80}]}]}""");
    }

    [Fact]
    public async Task A_player_who_follows_too_many_is_told_so()
    {
        await Server.SignUp("cyd");
        await LogIn();
        // The rows go straight into the database, so the client doesn't know of them and only the
        // server can refuse the next follow. The login has to come first, because the second
        // statement needs the account id of ann.
        await Server.Services.GetRequiredService<Database>().Do(async work =>
        {
            // Counts from 1 to 200 and makes an account of each number. The creation time of 0
            // marks them, and the next statement selects by it to make ann follow exactly these.
            await work.Run($"INSERT INTO accounts (id, email, verified, name, name_key, password, level, created, changes) WITH RECURSIVE n (i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 200) SELECT i, i, 1, i, i, '', '', 0, 0 FROM n");
            return await work.Run($"INSERT INTO relations SELECT {GameInfo.loginInfo!.accountId}, id, 'following', 0 FROM accounts WHERE created = 0");
        });
        Press("Friends", "Add friend");
        Type("cyd");
        Headless.Press(Key.Enter);
        Assert.True(Headless.RunUntil(() => Says("Follow")));
        Headless.Run(1);
        Headless.Click("Follow");
        Assert.True(Headless.RunUntil(() => Says("You already follow as many players as possible. Unfollow one of them first.")));
        Press("OK");
        // The refused follow must not stay on screen as if it had worked, so the button offers it
        // again.
        Assert.True(Says("Follow"));
    }

    [Fact]
    public async Task A_player_who_is_offline_can_try_again_to_follow()
    {
        await Server.SignUp("cyd");
        await LogIn();
        Press("Friends", "Add friend");
        Type("cyd");
        Headless.Press(Key.Enter);
        Assert.True(Headless.RunUntil(() => Says("Follow")));
        Headless.Run(1);
        // The connection goes only after his page has loaded, so that the search works and just
        // the follow fails.
        Device.Web = new NoWeb();
        Headless.Click("Follow");
        Headless.Run(1);
        Assert.True(Says("Follow"));
    }

    [Fact]
    public async Task A_player_can_leave_a_search_that_gets_no_answer()
    {
        await Server.SignUp("bo");
        await LogIn();
        Press("Friends", "Add friend");
        using (UseSilentServer())
        {
            Type("bo");
            Headless.Press(Key.Enter);
            // The request gets no answer, so the run must not wait for the thread that made it.
            Headless.Run(1, awaitsThreads: false);
            Headless.Press(Key.Escape);
            Headless.Run(1, awaitsThreads: false);
            Assert.False(Says("Search"));
        }
        // Leads the client back to the real server, which the second search needs to get its
        // answer.
        BackendClient.API_URL = Server.Url;
        Press("Add friend");
        Type("bo");
        Headless.Press(Key.Enter);
        // The answer comes while the page moves away.
        Headless.Press(Key.Escape);
        // Two seconds are enough for the answer to come in; it must not open his page over the one
        // to which the player has returned.
        Headless.Run(2);
        Assert.False(Says("Follow"));
    }

    [Fact]
    public async Task Friends_added_on_another_machine_appear_when_the_list_opens()
    {
        var (boId, _) = await Server.SignUp("bo");
        await LogIn();
        // The client now believes that its list is complete, and the follow is sent around it. The
        // friend can therefore appear only if opening the list asks the server again.
        BE.SetHasLoadedRelationships();
        await Server.Ask("/relationships.setRelationship", $"TOKEN {BackendClient.accessToken}", $$"""{"otherId":"{{boId}}","state":"following"}""");
        Press("Friends");
        Assert.True(Headless.RunUntil(() => Says("bo")));
    }

    [Fact]
    public async Task A_name_changed_on_another_machine_is_shown_even_without_friends()
    {
        await LogIn();
        BE.SetHasLoadedRelationships();
        await Server.Ask("/accounts.updateUserName?user_name=annie", $"TOKEN {BackendClient.accessToken}");
        new Synchronization(_activity).Start();
        Assert.True(Headless.RunUntil(() => Says("annie")));
    }

    [Fact]
    public void A_day_clicked_while_the_page_was_closing_is_not_open_next_time()
    {
        VadPlayerPrefs.AddToTotalExercisePoints(40, 160);
        _activity.Show();
        Headless.Run(1);
        Headless.Press(Key.Escape);
        // A tenth of a second into the closing, the page is still there to take the click.
        Headless.Run(.1);
        Headless.Click("40 XP");
        Headless.Run(1);
        Assert.False(_activity.Active);
        _activity.Show();
        Headless.Run(1);
        Assert.False(_activity.Find<ChallengeItemsController>()!.Active);
    }

    [Fact]
    public async Task An_invitation_goes_to_the_clipboard_and_without_a_login_to_the_form()
    {
        var wantsToLogIn = 0;
        _activity.LoginWanted = () => wantsToLogIn++;
        _activity.Show();
        Headless.Run(.5);
        Press("Friends", "Invite friend");
        // Without a login the button asks for the form exactly once and leaves the clipboard
        // alone.
        Assert.Equal((1, ""), (wantsToLogIn, Device.System.Clipboard));
        await LogIn();
        Press("Friends", "Invite friend");
        Assert.True(Headless.RunUntil(() => Says("Invitation copied")));
        Assert.StartsWith(Server.Url + "/create-account?invite=", Device.System.Clipboard);
    }

    [Fact]
    public async Task The_selected_friend_stays_when_another_one_has_played()
    {
        await LogIn();
        Hear(bo: "2", cy: "1");
        Press("Friends", "cy");
        Assert.True(Says("70 XP"));
        // Now cy has the latest activity instead of bo, which may change the order of the list.
        // The selection must follow the player, not the place: 70 XP belong to cy, 30 to bo.
        Hear(bo: "2", cy: "3");
        Assert.True(Says("70 XP"));

        void Hear(string bo, string cy)
        {
            BE.ResetUserInfos([new UserInfo { id = GameInfo.loginInfo!.accountId, userName = "ann", following = ["bo", "cy"] }, Friend("bo", bo, 30), Friend("cy", cy, 70)]);
            // Tells the page that the data is new; the half second after it lets the list be built
            // again.
            PlayerData.Changed();
            Headless.Run(.5);
        }

        static UserInfo Friend(string name, string lastActive, int xp) => new()
        {
            id = name, userName = name, activityTime = lastActive,
            progress = [new DailyProgressList { dt = VadDate.Now(), values = [new AnnotationScoreProgress { type = AnnotationScoreDetailedType.XP_XP, toScore = xp }] }],
        };
    }

    private async Task LogIn()
    {
        // The login data and the flag must be set before the activity is shown, so that it opens
        // for a player who is logged in.
        var (id, token) = await Server.SignUp("ann");
        VadPlayerPrefs.SaveUserLoginInfo(new VadPlayerPrefs.UserLoginInfo { accountId = id, accessToken = token.Split(' ')[1], userName = "ann" });
        GameInfo.isLoggedIn = true;
        _activity.Show();
        Headless.Run(.5);
    }

    private void Press(params string[] buttons)
    {
        foreach (var words in buttons)
        {
            // The second after each click lets the next page arrive before its button is looked
            // up.
            Headless.Click(words);
            Headless.Run(1);
        }
    }
}
