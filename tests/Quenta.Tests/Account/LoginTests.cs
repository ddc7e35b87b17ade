using Quenta.Account;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Tests.Backend;

namespace Quenta.Tests.Account;

/// <summary>The form as a player fills it in, with the real server behind it.</summary>
public sealed class LoginTests : OnlineProgram
{
    private readonly LoginController _form = new();
    private int _loggedIn;

    public LoginTests()
    {
        _form.onLoggedIn = () => _loggedIn++;
        _form.onBackButtonPressed = _form.Hide;
        Headless.Stage.Scenes.Add(_form);
    }

    [Fact]
    public async Task A_new_player_is_logged_in_once_he_has_opened_his_letter()
    {
        Open();
        Type("ann@example.org");
        Headless.Click("Create Account");
        Headless.Run(.5);
        Headless.Press(Key.Enter);
        Type("1234567");
        Headless.Press(Key.Enter);
        Headless.Run(1);
        Assert.False(Says("A verification email has been sent. Check your inbox."));
        Type("8");
        Headless.Press(Key.Enter);
        Assert.True(Headless.RunUntil(() => Says("A verification email has been sent. Check your inbox.")));
        Headless.Run(7, frame: .1);
        Assert.Equal(0, _loggedIn);
        await Server.Follow(Server.LatestLink);
        Assert.True(Headless.RunUntil(() => _loggedIn == 1, 20, frame: .1));
        Assert.Equal((true, true, "ann", true, 100_000), (GameInfo.isLoggedIn, _form.createdAccount, GameInfo.loginInfo!.userName, GameInfo.loginInfo.verified, GameInfo.maxXP));
        Assert.Equal(GameInfo.loginInfo.accessToken, Device.Credentials["AccessToken"]);
    }

    [Fact]
    public async Task What_is_wrong_is_said_where_it_can_be_mended()
    {
        await Server.SignUp("ann");
        await Server.SignUp("bob");
        Open();
        Type("nobody@example.org");
        Headless.Click("Forgot password?");
        Assert.True(Headless.RunUntil(() => Says("There is no account with this email.")));
        Open();
        Fill("ann@example.org", "wrong password");
        Assert.True(Headless.RunUntil(() => Says("Bad email/password combination.")));
        Type("x");
        Assert.False(Says("Bad email/password combination."));

        Headless.Click("Create Account");
        Headless.Run(.5);
        Headless.Press(Key.Enter);
        Type("any password");
        Headless.Press(Key.Enter);
        Assert.True(Headless.RunUntil(() => Says("An account has already been created with this email.")));
        Headless.Click("Login");
        Headless.Run(.5);
        Headless.Press(Key.Enter);
        Type("long enough");
        Headless.Press(Key.Enter);
        Assert.True(Headless.RunUntil(() => _loggedIn == 1));

        _form.ShowUpdateUsername();
        Headless.Press(Key.End);
        for (var i = 0; i < 3; i++) Headless.Press(Key.Backspace);
        Type("bo");
        Headless.Press(Key.Enter);
        Assert.False(Headless.RunUntil(() => _loggedIn == 2, 1));
        Type("b");
        Headless.Press(Key.Enter);
        Assert.True(Headless.RunUntil(() => Says("This username is already taken. Try another one.")));
        Type("by");
        Headless.Press(Key.Enter);
        Assert.True(Headless.RunUntil(() => _loggedIn == 2));
        Assert.Equal("bobby", GameInfo.loginInfo!.userName);

        BackendClient.API_URL = "http://localhost:1";
        Open();
        Fill("ann@example.org", "long enough");
        Assert.True(Headless.RunUntil(() => Says("Unable to connect to the server.")));
    }

    [Fact]
    public async Task Whoever_is_held_up_by_wrong_passwords_reads_how_he_gets_in()
    {
        await Server.SignUp("ann");
        for (var i = 0; i < 10; i++) await Server.LogIn("ann@example.org", "a stranger's guess");
        Open();
        Fill("ann@example.org", "long enough");
        Assert.True(Headless.RunUntil(() => Says("Try again in 15 minutes, or press “Forgot password?” to log in by email.")));
    }

    [Fact]
    public async Task Who_has_forgotten_his_password_gets_in_by_a_letter_and_who_goes_back_waits_no_longer()
    {
        await Server.SignUp("ann");
        Open();
        // Without an address he is sent back to it.
        Headless.Click("Forgot password?");
        Type("ann@example.org");
        Headless.Run(.5);
        Headless.Click("Forgot password?");
        Assert.True(Headless.RunUntil(() => Says("A verification email has been sent. Check your inbox.")));
        Headless.Run(.5);
        Headless.Press(Key.Escape);
        Assert.False(_form.Visible);
        Headless.Run(7, frame: .1);
        await Server.Follow(Server.LatestLink, "new password");
        Headless.Run(12, frame: .1);
        Assert.Equal(0, _loggedIn);

        Open();
        Type("ann@example.org");
        Headless.Click("Forgot password?");
        Assert.True(Headless.RunUntil(() => Says("A verification email has been sent. Check your inbox.")));
        await Server.Follow(Server.LatestLink, "newer password");
        // Back from the browser.
        Headless.Stage.SendFocus(true);
        Assert.True(Headless.RunUntil(() => _loggedIn == 1, 1.5));
        Assert.False(_form.createdAccount);
    }

    private void Open()
    {
        _form.Show(showKeyboard: true, isLogin: true);
        Headless.Run(.5);
    }

    private void Fill(string email, string password)
    {
        Type(email);
        Headless.Press(Key.Enter);
        Type(password);
        Headless.Press(Key.Enter);
    }
}
