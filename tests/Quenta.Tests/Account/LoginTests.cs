using Quenta.Account;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Tests.Account;

/// <summary>The form as a player fills it in, with the real server behind it.</summary>
public sealed class LoginTests : IAsyncLifetime
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();
    private readonly LiveServer _server = new();
    private readonly LoginController _form = new();
    private int _loggedIn;

    public Task InitializeAsync()
    {
        Device.Web = new HttpWeb();
        (BackendClient.API_URL, BackendClient.API_KEY) = (_server.Url, LiveServer.ApiKey);
        _form.onLoggedIn = () => _loggedIn++;
        _form.onBackButtonPressed = _form.Hide;
        _headless.Stage.Scenes.Add(_form);
        return Task.CompletedTask;
    }

    public async Task DisposeAsync()
    {
        _headless.Dispose();
        Device.Web = new NoWeb();
        _installation.Dispose();
        await _server.DisposeAsync();
    }

    [Fact]
    public async Task A_new_player_is_logged_in_once_he_has_opened_his_letter()
    {
        Open();
        Type("ann@example.org");
        _headless.Click("Create Account");
        _headless.Run(.5);
        _headless.Press(Key.Enter);
        Type("1234567");
        _headless.Press(Key.Enter);
        _headless.Run(1);
        Assert.False(Says("A verification email has been sent. Check your inbox."));
        Type("8");
        _headless.Press(Key.Enter);
        Assert.True(_headless.RunUntil(() => Says("A verification email has been sent. Check your inbox.")));
        _headless.Run(7);
        Assert.Equal(0, _loggedIn);
        await _server.Follow(_server.LatestLink);
        Assert.True(_headless.RunUntil(() => _loggedIn == 1, 20));
        Assert.Equal((true, true, "ann", true, 100_000), (GameInfo.isLoggedIn, _form.createdAccount, GameInfo.loginInfo!.userName, GameInfo.loginInfo.verified, GameInfo.maxXP));
        Assert.Equal(GameInfo.loginInfo.accessToken, Device.Credentials["AccessToken"]);
    }

    [Fact]
    public async Task What_is_wrong_is_said_where_it_can_be_mended()
    {
        await _server.SignUp("ann");
        await _server.SignUp("bo");
        Open();
        Fill("ann@example.org", "wrong password");
        Assert.True(_headless.RunUntil(() => Says("Bad email/password combination.")));
        Type("x");
        Assert.False(Says("Bad email/password combination."));

        _headless.Click("Create Account");
        _headless.Run(.5);
        _headless.Press(Key.Enter);
        Type("any password");
        _headless.Press(Key.Enter);
        Assert.True(_headless.RunUntil(() => Says("An account has already been created with this email.")));
        _headless.Click("Login");
        _headless.Run(.5);
        _headless.Press(Key.Enter);
        Type("long enough");
        _headless.Press(Key.Enter);
        Assert.True(_headless.RunUntil(() => _loggedIn == 1));

        _form.ShowUpdateUsername();
        _headless.Press(Key.End);
        for (var i = 0; i < 3; i++) _headless.Press(Key.Backspace);
        Type("bo");
        _headless.Press(Key.Enter);
        Assert.True(_headless.RunUntil(() => Says("This username is already taken. Try another one.")));
        Type("bby");
        _headless.Press(Key.Enter);
        Assert.True(_headless.RunUntil(() => _loggedIn == 2));
        Assert.Equal("bobby", GameInfo.loginInfo!.userName);

        BackendClient.API_URL = "http://localhost:1";
        Open();
        Fill("ann@example.org", "long enough");
        Assert.True(_headless.RunUntil(() => Says("Unable to connect to the server.")));
    }

    [Fact]
    public async Task Who_has_forgotten_his_password_gets_in_by_a_letter_and_who_goes_back_waits_no_longer()
    {
        await _server.SignUp("ann");
        Open();
        Type("ann@example.org");
        _headless.Click("Forgot password?");
        Assert.True(_headless.RunUntil(() => Says("A verification email has been sent. Check your inbox.")));
        _headless.Run(.5);
        _headless.Press(Key.Escape);
        Assert.False(_form.Visible);
        _headless.Run(7);
        await _server.Follow(_server.LatestLink, "new password");
        _headless.Run(12);
        Assert.Equal(0, _loggedIn);

        Open();
        Type("ann@example.org");
        _headless.Click("Forgot password?");
        Assert.True(_headless.RunUntil(() => Says("A verification email has been sent. Check your inbox.")));
        await _server.Follow(_server.LatestLink, "newer password");
        // Back from the browser.
        _headless.Stage.SendFocus(true);
        Assert.True(_headless.RunUntil(() => _loggedIn == 1, 1.5));
        Assert.False(_form.createdAccount);
    }

    private void Open()
    {
        _form.Show(showKeyboard: true, isLogin: true);
        _headless.Run(.1);
    }

    private bool Says(string words) => _headless.Stage.FindWords(words) is not null;

    private void Type(string text) => _headless.Stage.Input.Text(text);

    private void Fill(string email, string password)
    {
        Type(email);
        _headless.Press(Key.Enter);
        Type(password);
        _headless.Press(Key.Enter);
    }
}
