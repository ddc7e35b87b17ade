using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Friends;
using Quenta.Platform;

namespace Quenta.Tests.Friends;

/// <summary>Two players meet, with the real server between them.</summary>
public sealed class FriendsTests : IAsyncLifetime
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();
    private readonly LiveServer _server = new();
    private readonly ChallengeController _activity;

    public FriendsTests()
    {
        Device.Web = new HttpWeb();
        (BackendClient.API_URL, BackendClient.API_KEY) = (_server.Url, LiveServer.ApiKey);
        _activity = _headless.Stage.Scenes.Add(new ChallengeController());
    }

    public Task InitializeAsync() => Task.CompletedTask;

    public async Task DisposeAsync()
    {
        _headless.Dispose();
        Device.Web = new NoWeb();
        _installation.Dispose();
        await _server.DisposeAsync();
    }

    [Fact]
    public async Task A_friend_is_found_followed_looked_at_and_blocked()
    {
        var (boId, bo) = await _server.SignUp("bo");
        // A name can't do anything but be read.
        await _server.Ask("/accounts.updateUserName?user_name=%3Csize%3D900%3Ebo", bo);
        await Play(40);
        await LogIn();
        Press("Friends", "Add friend");
        _headless.Stage.Input.Text("nobody");
        _headless.Press(Key.Enter);
        Assert.True(_headless.RunUntil(() => Says("There is no Quenta user with this username")));
        for (var i = 0; i < 6; i++) _headless.Press(Key.Backspace);
        _headless.Stage.Input.Text("<size=900>bo");
        _headless.Press(Key.Enter);
        Assert.True(_headless.RunUntil(() => Says("Follow")));
        _headless.Run(1);
        _headless.Click("Follow");
        Assert.True(_headless.RunUntil(() => BE.GetMe().following.Contains(boId)));
        _headless.Press(Key.Escape);
        _headless.Run(1);

        // He plays on, which his friend sees when he asks for his days.
        await Play(90);
        Press("<size=900>bo");
        Assert.True(_headless.RunUntil(() => Says("90 XP")));
        Press("<size=900>bo", "Block");
        Assert.True(_headless.RunUntil(() => BE.GetMe().blocked.Contains(boId)));
        Assert.Empty(BE.GetFollowing());
        Assert.True(Says("Unblock"));

        Task Play(int xp) => _server.Ask("/dailyProgress.setDailyProgress", bo,
            $$$"""{"dailyProgress":[{"dt":{"Year":2024,"Month":3,"Day":7,"DayOfWeek":4},"latestTimeStamp":"","values":[{"contentId":"XP_XP","type":160,"toScore":{{{xp}}},"toSeries":1,"toPercentage":80}]}]}""");
    }

    [Fact]
    public async Task An_invitation_goes_to_the_clipboard_and_who_is_not_logged_in_is_led_to_the_form()
    {
        var wantsToLogIn = 0;
        _activity.LoginWanted = () => wantsToLogIn++;
        _activity.Show();
        _headless.Run(.5);
        Press("Friends", "Invite friend");
        Assert.Equal((1, ""), (wantsToLogIn, Device.System.Clipboard));
        await LogIn();
        Press("Friends", "Invite friend");
        Assert.True(_headless.RunUntil(() => Says("Invitation copied")));
        Assert.StartsWith(_server.Url + "/create-account?invite=", Device.System.Clipboard);
    }

    private async Task LogIn()
    {
        var (id, token) = await _server.SignUp("ann");
        VadPlayerPrefs.SaveUserLoginInfo(new VadPlayerPrefs.UserLoginInfo { accountId = id, accessToken = token.Split(' ')[1], userName = "ann" });
        GameInfo.isLoggedIn = true;
        _activity.Show();
        _headless.Run(.5);
    }

    private bool Says(string words) => _headless.Stage.FindWords(words) is not null;

    private void Press(params string[] buttons)
    {
        foreach (var words in buttons)
        {
            _headless.Click(words);
            _headless.Run(1);
        }
    }
}
