/*
 * Plays through the account form with simulated keys, clicks and frames, and checks what it says
 * and how often it reports a login. The constructor puts one form on the stage and counts its
 * logins. Most tests sign up a player on the server, call Open, enter text with Type or Fill, and
 * then let frames run until a message or a login appears. Emailed links are followed through
 * Server, as the player would do in a browser, while the form waits.
 */
using Quenta.Account;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Tests.Backend;

namespace Quenta.Tests.Account;

/// <summary>The account forms as a player uses them, with the real server.</summary>
public sealed class LoginTests : OnlineProgram
{
    private readonly LoginController _form = new();
    /// <summary>
    /// A count instead of a flag, so that tests can tell a second login from the first and notice
    /// one that comes too often.
    /// </summary>
    private int _loggedIn;

    public LoginTests()
    {
        _form.onLoggedIn = () => _loggedIn++;
        // Going back out of the form hides it, which the tests with Escape check through Visible.
        _form.onBackButtonPressed = _form.Hide;
        Headless.Stage.Scenes.Add(_form);
    }

    [Fact]
    public async Task A_new_player_is_logged_in_after_opening_the_email()
    {
        Open();
        Type("ann@example.org");
        Headless.Click("Create Account");
        Headless.Run(.5);
        Headless.Press(Key.Enter);
        // Seven characters are one too few: Enter sends nothing until the 8 below completes the
        // password.
        Type("1234567");
        Headless.Press(Key.Enter);
        Headless.Run(1);
        Assert.False(Says("A verification email has been sent. Check your inbox."));
        Type("8");
        Headless.Press(Key.Enter);
        Assert.True(Headless.RunUntil(() => Says("A verification email has been sent. Check your inbox.")));
        // Seven seconds of waiting must not log the player in while the link is unopened.
        Headless.Run(7, frame: .1);
        Assert.Equal(0, _loggedIn);
        await Server.Follow(Server.LatestLink);
        Assert.True(Headless.RunUntil(() => _loggedIn == 1, 20, frame: .1));
        // The user name was never typed; it matches the part of the address before the @.
        Assert.Equal((true, true, "ann", true, 100_000), (GameInfo.isLoggedIn, _form.createdAccount, GameInfo.loginInfo!.userName, GameInfo.loginInfo.verified, GameInfo.maxXP));
        Assert.Equal(GameInfo.loginInfo.accessToken, Device.Credentials["AccessToken"]);
    }

    [Fact]
    public async Task Errors_appear_at_the_field_where_they_can_be_fixed()
    {
        await Server.SignUp("ann");
        // Bob exists only so that his name is taken when ann tries to rename herself below.
        await Server.SignUp("bob");
        Open();
        Type("nobody@example.org");
        Headless.Click("Forgot password?");
        Assert.True(Headless.RunUntil(() => Says("There is no account with this email.")));
        Open();
        Fill("ann@example.org", "wrong password");
        Assert.True(Headless.RunUntil(() => Says("Bad email/password combination.")));
        // A single typed letter is enough to remove the message.
        Type("x");
        Assert.False(Says("Bad email/password combination."));

        // The address stays when the form changes, so Enter just confirms it and the next text
        // goes into the password field. The same holds on the way back to Login.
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
        // Three backspaces from the end delete "ann". The name then grows from "bo", which is not
        // accepted, to "bob", which is taken, and to "bobby", which succeeds and reports a second
        // login.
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

        // Nothing is expected to listen on this port, so connecting fails. The address is static
        // and affects later requests too, which is why this case comes last.
        BackendClient.API_URL = "http://localhost:1";
        Open();
        Fill("ann@example.org", "long enough");
        Assert.True(Headless.RunUntil(() => Says("Unable to connect to the server.")));
    }

    [Fact]
    public async Task The_answer_to_a_form_that_the_player_has_left_is_not_shown_on_another()
    {
        await Server.SignUp("ann");
        Open();
        Headless.Click("Create Account");
        Headless.Run(.5);
        Fill("ann@example.org", "long enough");
        // Escape follows the sending directly, so the refusal arrives when the login form is
        // already showing. The two seconds below give it time to do harm.
        Headless.Press(Key.Escape);
        Headless.Run(2);
        Assert.True(Says("Forgot password?"));
        Assert.False(Says("An account has already been created with this email."));
        // Only the password is typed: the address came along from the other form.
        Type("long enough");
        Headless.Press(Key.Enter);
        Assert.True(Headless.RunUntil(() => _loggedIn == 1));
    }

    [Fact]
    public async Task A_login_that_was_given_up_neither_succeeds_later_nor_blocks_the_next_one()
    {
        await Server.SignUp("ann");
        Open();
        Fill("ann@example.org", "long enough");
        // The password is right, so this login would succeed if leaving the form did not cancel
        // it.
        Headless.Press(Key.Escape);
        Headless.Run(2);
        Assert.Equal(0, _loggedIn);

        using (UseSilentServer())
        {
            Open();
            Fill("ann@example.org", "long enough");
            // The request is still unanswered here, so the frames must run without waiting for
            // background work.
            Headless.Run(1, awaitsThreads: false);
            Headless.Press(Key.Escape);
            // The second attempt goes to the real server while the first is still pending.
            BackendClient.API_URL = Server.Url;
            Open();
            Fill("ann@example.org", "long enough");
            Assert.True(Headless.RunUntil(() => _loggedIn == 1));
        }
        // With the silent server gone, the abandoned request may fail now. Its error must not
        // reach the form.
        Headless.Run(1);
        Assert.False(Says("Unable to connect to the server."));
    }

    [Fact]
    public async Task Too_many_wrong_passwords_lead_to_advice_on_how_to_log_in()
    {
        await Server.SignUp("ann");
        // The wrong guesses go straight to the server, past the form. After ten of them even the
        // right password gets the advice.
        for (var i = 0; i < 10; i++) await Server.LogIn("ann@example.org", "a stranger's guess");
        Open();
        Fill("ann@example.org", "long enough");
        Assert.True(Headless.RunUntil(() => Says("Try again in 15 minutes, or press “Forgot password?” to log in by email.")));
    }

    [Fact]
    public async Task An_email_replaces_a_forgotten_password_and_going_back_stops_the_waiting()
    {
        await Server.SignUp("ann");
        Open();
        // Without an address, the player is sent back to that field.
        Headless.Click("Forgot password?");
        Type("ann@example.org");
        Headless.Run(.5);
        Headless.Click("Forgot password?");
        Assert.True(Headless.RunUntil(() => Says("A verification email has been sent. Check your inbox.")));
        Headless.Run(.5);
        Headless.Press(Key.Escape);
        Assert.False(_form.Visible);
        // The link is opened only after the form was left. Neither these 7 seconds nor the 12
        // after the link may lead to a login.
        Headless.Run(7, frame: .1);
        await Server.Follow(Server.LatestLink, "new password");
        Headless.Run(12, frame: .1);
        Assert.Equal(0, _loggedIn);

        Open();
        Type("ann@example.org");
        Headless.Click("Forgot password?");
        Assert.True(Headless.RunUntil(() => Says("A verification email has been sent. Check your inbox.")));
        await Server.Follow(Server.LatestLink, "newer password");
        // The player returns from the browser.
        Headless.Stage.SendFocus(true);
        // The short limit shows that regaining focus makes the form ask soon; the test of a new
        // player allows 20 seconds without it.
        Assert.True(Headless.RunUntil(() => _loggedIn == 1, 1.5));
        Assert.False(_form.createdAccount);
    }

    [Fact]
    public async Task A_player_whose_letter_let_nobody_in_finds_the_form_for_the_new_password()
    {
        await Server.SignUp("ann");
        Open();
        Type("ann@example.org");
        Headless.Click("Forgot password?");
        Assert.True(Headless.RunUntil(() => Says("A verification email has been sent. Check your inbox.")));
        // A second letter is requested behind the form's back, so the latest link is not the one
        // the form waits for. Following it changes the password but does not log this form in,
        // which then returns to the login fields.
        await Server.Ask("/accounts.resetPassword", body: """{"email":"ann@example.org"}""");
        await Server.Follow(Server.LatestLink, "new password");
        Headless.Stage.SendFocus(true);
        Assert.True(Headless.RunUntil(() => Says("Forgot password?"), 3));
        Headless.Run(.5);
        Headless.Press(Key.Escape);
        Assert.False(_form.Visible);
        Open();
        Fill("ann@example.org", "new password");
        Assert.True(Headless.RunUntil(() => _loggedIn == 1));
    }

    /// <summary>
    /// Shows the login fields, also when the form was open before, and runs half a second of frames
    /// so that it is ready for input.
    /// </summary>
    private void Open()
    {
        _form.Show(showKeyboard: true, isLogin: true);
        Headless.Run(.5);
    }

    /// <summary>
    /// Expects the cursor in the email field. The first Enter moves on to the password and the
    /// second sends the form; the answer is not awaited here.
    /// </summary>
    private void Fill(string email, string password)
    {
        Type(email);
        Headless.Press(Key.Enter);
        Type(password);
        Headless.Press(Key.Enter);
    }
}
