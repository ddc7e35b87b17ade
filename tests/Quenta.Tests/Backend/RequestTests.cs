/*
 * Checks the requests of the program word for word, and what it stores or keeps after each kind of
 * answer. RecordedWeb takes the place of the network: a test registers answers, drives a request
 * routine with Run or StepInto, and compares the log and the stored state. StepInto stops at each
 * wait, after the answer is there but before the routine has handled it, so a test can change data
 * in the middle of a transfer. The login, the address and the web are static, so the constructor
 * sets them for each case and Dispose takes the web away again.
 */
using System.Collections;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Tests.Backend;

public sealed class RequestTests : IDisposable
{
    /// <summary>
    /// The query that requests of a logged-in player share. Its access_token is empty because the
    /// token travels in the Authorization header, shown as [TOKEN t1].
    /// </summary>
    private const string Player = "access_token=&api_key=42&source=app";

    private readonly Installation _installation = new();
    private readonly RecordedWeb _web = new();

    public RequestTests()
    {
        Device.Web = _web;
        BackendClient.API_URL = RecordedWeb.Address;
        BackendClient.API_KEY = "42";
        // A fixed number, since it appears as ab_group in the expected addresses.
        VadPlayerPrefs.SetUserAbGroupRandomNumber(10041);
        VadPlayerPrefs.SaveUserLoginInfo(new VadPlayerPrefs.UserLoginInfo { accountId = "17", accessToken = "t1", email = "ann@example.org", verified = true });
        GameInfo.isLoggedIn = true;
    }

    public void Dispose()
    {
        // Device.Web is static; without this, later tests would go on writing to this recorder.
        Device.Web = new NoWeb();
        _installation.Dispose();
    }

    [Fact]
    public void Requests_have_the_form_that_the_server_expects()
    {
        // No answers are registered, so each request ends with status 0. Only the text and the
        // order of what was sent matter here.
        Run(new RelationshipsRequest().getRelationships());
        Run(new NotificationsRequest().getNotifications());
        Run(new UserSearchRequest().searchUser("bo & co"));
        Run(new SetRelationshipRequest().setRelationshipState("18", APIRelationship.Neither));
        Run(new CreateInviteRequest().createInvite());
        Run(new DeleteAccountRequest().deleteAccount());
        Run(new DailyProgressRequest().getUserDailyProgress("18"));
        Run(BackendClient.UpdateLoginInfo());
        Assert.Equal(
        [
            $"GET /relationships.getRelationships?{Player}&with=users,userLevels,userDailyProgress [TOKEN t1]",
            $"GET /notifications.getNotifications?{Player}&until_time=2100-01-01T00:00:00 [TOKEN t1]",
            $"GET /users.searchUser?{Player}&user_name=bo%20%26%20co&with=userLevels,userDailyProgress [TOKEN t1]",
            $$"""POST /relationships.setRelationship?{{Player}} [TOKEN t1] {"accountId":"0","otherId":"18","state":"default","otherState":""}""",
            $"GET /invites.createInvite?{Player} [TOKEN t1]",
            $"GET /accounts.deleteAccount?{Player} [TOKEN t1]",
            $"GET /dailyProgress.getDailyProgress?{Player}&account_id=18 [TOKEN t1]",
            "GET /accounts.getStatus?api_key=42&source=app&platform=android&ab_group=10041&app_version=1.0.0&platform=android&ab_group=10041&instrument=0 [TOKEN t1]",
        ], _web.Sent);
    }

    [Fact]
    public void Progress_is_sent_with_every_field_and_stops_at_an_error()
    {
        // The account's prevActivity "a" differs from the stored "", and the daily stats are
        // downloaded. Of their four entries only the one of 2024-03-07 is usable: the others are
        // null, have month 13 or have no date, and must neither stop the routine nor be sent back.
        _web.Answer("accounts.getAccount", 200, """{"account":{"id":"17","activityTime":"b","verified":true},"prevActivity":"a"}""")
            .Answer("dailyStats.getDailyStats", 200, """{"dailyStats":[null,{"dt":{"Year":2024,"Month":3,"Day":7},"xp":40,"tm":null},{"dt":{"Year":2024,"Month":13,"Day":1},"xp":9},{"dt":null,"xp":9}]}""")
            .Answer("dailyStats.setDailyStats", 200)
            .Answer("annotationScores.getScores", 200, "null");
        VadPlayerPrefs.AddToTotalExercisePoints(30, 300.5f);
        Run(BackendClient.ValidateAccessTokenAndRefreshDataIfNeeded("t1"));
        // Taken from the stored data, because the expected request contains it and the test does
        // not choose it.
        var machine = VadPlayerPrefs.GetRealGuitarUserData().dailyStats[^1].machine;
        // The player's 30 XP are added to the 40 of the server for the same day, which gives 70,
        // while parts lists just the 30 earned here. A tm of null counts as 0, so 300.5 remains.
        Assert.Equal(
        [
            $"GET /accounts.getAccount?{Player}&platform=android&ab_group=10041&app_version=1.0.0&instrument=0 [TOKEN t1]",
            $"GET /dailyStats.getDailyStats?{Player} [TOKEN t1]",
            $"POST /dailyStats.setDailyStats?{Player} [TOKEN t1] " + $$"""{"dailyStats":[{"dt":{"Year":2024,"Month":3,"Day":7,"DayOfWeek":4},"isVg":false,"xp":70,"tm":300.5,"parts":[{"machine":"{{machine}}","xp":30,"tm":300.5}]},{"dt":{"Year":2024,"Month":3,"Day":7,"DayOfWeek":4},"isVg":true,"xp":0,"tm":0}]}""",
            $"GET /annotationScores.getScores?{Player} [TOKEN t1]",
        ], _web.Sent);
        // The scores came with status 200 but as JSON null, which counts as an error. The routine
        // ends there, and the new activity is not stored.
        Assert.True(BackendClient.requestError);
        Assert.Equal("", VadPlayerPrefs.GetUserPrevActivity());
        // The daily stats had been accepted before the error, so they no longer wait to be sent.
        Assert.Empty(VadPlayerPrefs.getUpdatedDailyStats().Real);
    }

    [Theory]
    [InlineData(400, 3, false)]
    [InlineData(413, 3, true)]
    [InlineData(500, 1, false)]
    public void Data_that_the_server_refuses_does_not_hold_up_the_rest(int status, int requests, bool isFull)
    {
        // Marks the level as sent, so that the counts below concern daily stats, scores and daily
        // progress alone.
        VadPlayerPrefs.SetHasFlushedUserLevelToBackend(true);
        _web.Answer("dailyStats.set", status).Answer("annotationScores.set", 200).Answer("dailyProgress.set", 200);
        VadPlayerPrefs.AddToTotalExercisePoints(10, 10);
        VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = "song.1.annotation.0", play = 10 }, AnnotationScoreType.SongPlay);
        Run(BackendClient.reloadData(false));
        // After 400 or 413 for the daily stats the other two requests still go out, which makes 3;
        // after 500 the transfer stops at the first. Only 413 marks the account as full, and
        // requestError is set in all three cases.
        Assert.Equal((requests, isFull, true), (_web.Sent.Count, BackendClient.isAccountFull, BackendClient.requestError));
        // Refused data still counts as not sent, so the 10 XP are not lost.
        Assert.Equal(10, VadPlayerPrefs.getUpdatedDailyStats().Real[^1].xp);
    }

    [Fact]
    public void Results_during_a_transfer_are_sent_the_next_time()
    {
        VadPlayerPrefs.SetHasFlushedUserLevelToBackend(true);
        foreach (var path in (string[])["dailyStats.set", "annotationScores.set", "dailyProgress.set"]) _web.Answer(path, 200);
        Play(10);
        var sending = BackendClient.reloadData(false);
        while (_web.Sent.Count < 3) Assert.True(StepInto(sending));
        // The routine is paused at its third request, so these results are in none of the bodies
        // sent so far. Finishing the transfer must not mark them as sent.
        Play(20);
        while (StepInto(sending))
        {
        }
        // The first request already had its answer when the player went on playing; the last one hadn't.
        Run(BackendClient.reloadData(false));
        // The second transfer sends all three kinds again, 3 + 3 = 6. The third finds nothing new
        // and adds no request.
        Assert.Equal(6, _web.Sent.Count);
        Run(BackendClient.reloadData(false));
        Assert.Equal(6, _web.Sent.Count);

        // Changes every kind of data that the transfer sends, so that each of the three requests
        // has something to carry.
        static void Play(int result)
        {
            VadPlayerPrefs.AddToTotalExercisePoints(result, result);
            VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = "song.1.annotation.0", play = result }, AnnotationScoreType.SongPlay);
        }
    }

    [Fact]
    public void Years_of_progress_are_sent_in_parts_and_again_after_the_server_was_restored()
    {
        const int Days = 450;
        foreach (var path in (string[])["dailyStats.", "annotationScores.", "dailyProgress.", "userLevels."]) _web.Answer(path, 200);
        _web.Answer("accounts.getAccount", 200, """{"account":{"id":"17","activityTime":"2024-03-07","verified":true},"prevActivity":"2024-03-06"}""");
        // One step for each day, with updated off: nothing waits to be sent, and only a full
        // upload can bring these days to the server.
        VadPlayerPrefs.GetDailyProgressList().AddRange(Enumerable.Range(1, Days).Select(ago => new DailyProgressList
        {
            dt = VadDate.DaysAgo(ago), values = [new AnnotationScoreProgress { contentId = $"song.{ago}", toPercentage = 50, updated = false }],
        }));
        // Equal to the prevActivity in the server's answer, so the first run sees no gap between
        // the two and sends no days.
        VadPlayerPrefs.SetUserPrevActivity("2024-03-06");
        Run(BackendClient.ValidateAccessTokenAndRefreshDataIfNeeded("t1"));
        Assert.Empty(Steps());
        // The server gives the same answer as before, so what differs is what the first run
        // stored. Now its prevActivity looks like that of an older state, and all days are sent.
        Run(BackendClient.ValidateAccessTokenAndRefreshDataIfNeeded("t1"));
        var parts = Steps();
        // The length is that of the whole log line, address included. Max throws on an empty
        // array, so a run that sends nothing fails here too.
        Assert.InRange(parts.Max(part => part.Length), 1, 100_000);
        // Splitting at the start of a contentId gives one piece more than there are ids, hence the
        // - 1. The sum over all parts must be the 450 days.
        Assert.Equal(Days, parts.Sum(part => part.Split("\"song.").Length - 1));

        string[] Steps() => [.. _web.Sent.Where(request => request.Contains("setDailyProgress"))];
    }

    [Fact]
    public void Only_an_unknown_login_is_revoked_and_late_answers_are_ignored()
    {
        // Each Answer for the same path takes precedence over the earlier ones, so the login meets
        // 403, 401 and 200 in turn. Only 401 revokes it.
        _web.Answer("accounts.getStatus", 403);
        Run(BackendClient.UpdateLoginInfo());
        Assert.False(BackendClient.accessTokenRevoked);
        _web.Answer("accounts.getStatus", 401);
        Run(BackendClient.UpdateLoginInfo());
        Assert.True(BackendClient.accessTokenRevoked);
        // An empty token in a good answer must not replace the stored "t1".
        _web.Answer("accounts.getStatus", 200, """{"status":"verified","accessToken":""}""");
        Run(BackendClient.UpdateLoginInfo());
        Assert.Equal("t1", GameInfo.loginInfo!.accessToken);

        _web.Answer("accounts.getStatus", 200, """{"status":"verified","accessToken":"t1","userName":"ann"}""");
        var asking = BackendClient.UpdateLoginInfo();
        // Sends the request and gets the answer, but leaves it unhandled. DeleteAll then logs the
        // player out, and the rest of the routine must not bring the login back.
        StepInto(asking);
        VadPlayerPrefs.DeleteAll();
        Run(asking);
        Assert.False(GameInfo.isLoggedIn);
        Assert.Equal(("", null, false), (BackendClient.accessToken, Device.Credentials["AccessToken"], Device.Settings.Has("UserLoginInfo")));
    }

    [Fact]
    public void Events_are_sent_in_one_request_and_kept_only_without_an_answer()
    {
        // Removes events that are there already, so that the counts and the body contain only
        // those of this test.
        VadPlayerPrefs.GetUserEvents().Clear();
        foreach (var text in (string[])["""{"eventName":"a"}""", "{damaged", """{"eventName":"b"}"""]) VadPlayerPrefs.AddUserEvent(text);
        Run(new PostUserEvents().postUserEvents());
        // No answer is registered yet, so all three stay, even the damaged one, which was left out
        // of the request.
        Assert.Equal(3, VadPlayerPrefs.GetUserEvents().Count);
        // A pattern, because the id and the time differ from run to run; the anchors still fix
        // everything else.
        Assert.Matches("""^POST /events\?api_key=42&source=app \[TOKEN t1\] \{"userPseudoId":"[a-z0-9]{30}","clientTimestamp":"[-0-9]{10}T[:0-9]{8}Z","eventData":\[\{"eventName":"a"\},\{"eventName":"b"\}\]\}$""", _web.Sent[0]);
        _web.Answer("events", 500);
        var sending = new PostUserEvents().postUserEvents();
        StepInto(sending);
        // Added while the first events are on their way. An error 500 is an answer too, so those
        // are dropped, but this one was not in the request and must stay.
        VadPlayerPrefs.AddUserEvent("""{"eventName":"c"}""");
        while (StepInto(sending))
        {
        }
        Assert.Equal("""{"eventName":"c"}""", Assert.Single(VadPlayerPrefs.GetUserEvents()));
    }

    /// <summary>
    /// The same status has different meanings: 404 is a wrong email or password at login, a missing
    /// account at resetPassword and a plain server error at updateEmail. A login also needs a token
    /// in the body, so 200 with "{}" fails, while updateUserName succeeds with an empty body.
    /// </summary>
    [Theory]
    [InlineData("login", 0, "", RequestErrorType.NetworkError)]
    [InlineData("login", 404, "", RequestErrorType.EmailPassword)]
    [InlineData("login", 401, "", RequestErrorType.ServerError)]
    [InlineData("login", 200, "<html>", RequestErrorType.ServerErrorMessage)]
    [InlineData("login", 200, "{}", RequestErrorType.ServerErrorMessage)]
    [InlineData("login", 200, """{"accessToken":"t2"}""", RequestErrorType.None)]
    [InlineData("createAccount", 400, "", RequestErrorType.ServerErrorMessage)]
    [InlineData("createAccount", 401, "", RequestErrorType.AccountExists)]
    [InlineData("createAccount", 409, "", RequestErrorType.ServerError)]
    [InlineData("createAccount", 422, "", RequestErrorType.UnreachableEmail)]
    [InlineData("login", 429, "", RequestErrorType.TooManyPasswords)]
    [InlineData("resetPassword", 404, "", RequestErrorType.NoAccount)]
    [InlineData("resetPassword", 429, "", RequestErrorType.TooManyAttempts)]
    [InlineData("updateEmail", 404, "", RequestErrorType.ServerError)]
    [InlineData("updateEmail", 409, "", RequestErrorType.AccountExists)]
    [InlineData("updateEmail", 422, "", RequestErrorType.UnreachableEmail)]
    [InlineData("updateUserName", 409, "", RequestErrorType.UserNameExists)]
    [InlineData("updateUserName", 200, "", RequestErrorType.None)]
    public void Each_error_has_its_reason(string method, int status, string body, RequestErrorType reason)
    {
        _web.Answer("accounts." + method, status, body);
        var requests = new AccountRequests();
        // createAccount and resetPassword would go on to wait for the player's email. Their cases
        // here are all errors, so the routines end and Run returns.
        Run(method switch
        {
            "login" => requests.sendLoginRequest("a@b.co", "12345678"),
            "createAccount" => requests.sendCreateAccountRequestAndWaitForWerify("ann@example.org", "pa\"ss\\12"),
            "resetPassword" => requests.sendResetPasswordRequestAndWaitForVerify("ann@example.org"),
            "updateEmail" => requests.sendUpdateEmailRequest("ann@example.org"),
            _ => requests.sendUpdateUsernameRequest("ann & co"),
        });
        Assert.Equal(reason, requests.result!.errorType);
        // The user name "ann" comes from the email's part before the @. The quote and the
        // backslash in the password, and the space and the & in the new name, check the escaping
        // in JSON and in the address.
        Assert.Equal(method switch
        {
            "login" => "GET /accounts.login?api_key=42&source=app [BASIC YUBiLmNvOjEyMzQ1Njc4]",
            "createAccount" => """POST /accounts.createAccount?api_key=42&source=app&hl=en&ab_group=10041&platform=android [] {"email":"ann@example.org","userName":"ann","password":"pa\"ss\\12"}""",
            "resetPassword" => """POST /accounts.resetPassword?api_key=42&source=app&hl=en [] {"email":"ann@example.org"}""",
            "updateEmail" => """POST /accounts.updateEmail?api_key=42&source=app&hl=en [TOKEN t1] {"email":"ann@example.org"}""",
            _ => "GET /accounts.updateUserName?user_name=ann%20%26%20co&api_key=42&source=app&access_token= [TOKEN t1]",
        }, Assert.Single(_web.Sent));
    }

    [Fact]
    public void A_new_player_waits_for_the_email_whatever_the_server_says()
    {
        _web.Answer("accounts.createAccount", 200, """{"accessToken":"t2"}""").Answer("accounts.getStatus", 401);
        var requests = new AccountRequests();
        var waiting = requests.sendCreateAccountRequestAndWaitForWerify("ann@example.org", "12345678");
        // True means that the routine is still waiting: neither the token from createAccount nor
        // 30 steps with status 401 may end it.
        for (var i = 0; i < 30; i++) Assert.True(StepInto(waiting));
        _web.Answer("accounts.getStatus", 200, """{"status":"verified","accessToken":"t2"}""");
        Run(waiting);
        Assert.Equal((RequestErrorType.None, true), (requests.result!.errorType, requests.createdAccount));
    }

    [Fact]
    public void The_XP_of_a_day_stays_its_first_step_whatever_its_source()
    {
        // The account lists the song before the XP, the reverse of the order that is expected in
        // the end.
        var today = new DailyProgressList { dt = VadDate.Now(), values = [Step("song.1.annotation.0", AnnotationScoreDetailedType.SongPlay_Normal), Step("XP_XP", AnnotationScoreDetailedType.XP_XP)] };
        DailyProgressRequest.updateDailyProgress([today]);
        VadPlayerPrefs.AddToTotalExercisePoints(30, 60);
        // Adding points moves the XP to the front and reuses the step from the account, so there
        // are still two steps and not three.
        Assert.Equal(["XP_XP", "song.1.annotation.0"], VadPlayerPrefs.GetDailyProgressList()[0].values.Select(step => step.contentId));

        static AnnotationScoreProgress Step(string id, AnnotationScoreDetailedType type) => new() { contentId = id, type = type, toScore = 20, toPercentage = 40 };
    }

    [Theory]
    [InlineData(60, true)]
    [InlineData(150, false)]
    public void Friends_also_get_the_XP_after_the_daily_goal(int known, bool isSentAgain)
    {
        VadPlayerPrefs.AddToTotalExercisePoints(150, 600);
        // The account already has the goal at 100 %, so the score alone decides: 60 is less than
        // the 150 earned here and the step must be sent again, while 150 is equal and nothing is
        // left to send.
        var account = new AnnotationScoreProgress { contentId = "XP_XP", type = AnnotationScoreDetailedType.XP_XP, toPercentage = 100, toSeries = 1, toScore = known };
        DailyProgressRequest.updateDailyProgress([new DailyProgressList { dt = VadDate.Now(), values = [account] }]);
        Assert.Equal(isSentAgain, VadPlayerPrefs.GetDailyProgressList()[0].values[0].updated);
    }

    private static void Run(IEnumerator routine)
    {
        // All the work happens in the condition; the loop ends when the outermost routine does.
        while (StepInto(routine))
        {
        }
    }

    /// <summary>Continues to the next wait, and waits; false at the end.</summary>
    private static bool StepInto(IEnumerator routine)
    {
        // A routine that yielded another one is paused inside it, so the innermost goes on first.
        // When that has ended, the call gives false and this routine continues below.
        if (routine.Current is IEnumerator inner && StepInto(inner)) return true;
        if (!routine.MoveNext()) return false;
        // A new inner routine may end without any wait. Then this routine continues at once, so
        // that true is returned only at a real wait.
        if (routine.Current is IEnumerator next) return StepInto(next) || StepInto(routine);
        (routine.Current as Task)?.Wait();
        // Anything else that is yielded, such as null, also counts as a wait but takes no time.
        return true;
    }
}
