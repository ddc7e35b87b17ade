/*
 * Tests the menu's account handling against a test server: logging in and out, sending progress, a
 * full account and deletion. InitializeAsync puts a MenuAccount on a bare scene, signs a player up
 * and saves the login together with 70 points that the server doesn't have yet. A test then calls
 * SetLoggedInStatus to start the exchange, runs frames until it has an effect, and compares the
 * words on the page, the local preferences and the server's answers. Device.Web decides how the
 * network behaves, so tests swap it before that call.
 */
using Microsoft.Extensions.DependencyInjection;
using Quenta.Account;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Server.Data;
using Quenta.Tests.Backend;

namespace Quenta.Tests.Menu;

public sealed class MenuAccountTests : OnlineProgram
{
    private const string Email = "ann@example.org";

    /// <summary>
    /// Set by the scene's factory, so it is null until the menu has been loaded.
    /// </summary>
    private Place _menu = null!;
    private MenuAccount _account = null!;
    /// <summary>
    /// Two words separated by a space. Requests to the test server take the whole string, the saved
    /// login only the second word.
    /// </summary>
    private string _token = "";

    public override async Task InitializeAsync()
    {
        Scenes.Register(nameof(VadScene.Startup), () => new Scene());
        Scenes.Register(nameof(VadScene.Menu), () => _menu = new Place());
        VadSceneManager.Instance.LoadScene(VadScene.Menu);
        // The scene is created while frames run; without this, _menu would still be null in the
        // next line.
        Headless.Run(.1);
        _account = _menu.canvas.Add(new MenuAccount(_menu));
        _menu.SwitchOn();
        (var id, _token) = await Server.SignUp("ann");
        VadPlayerPrefs.SaveUserLoginInfo(new VadPlayerPrefs.UserLoginInfo { accountId = id, accessToken = _token.Split(' ')[1], userName = "ann", email = Email, verified = true });
        VadPlayerPrefs.SetHasFlushedUserLevelToBackend(true);
        // These 70 points exist only on this machine, which is what makes progress unsent in the
        // tests below.
        VadPlayerPrefs.AddToTotalExercisePoints(70, 300);
    }

    [Fact]
    public async Task Logging_out_warns_if_progress_would_be_lost()
    {
        // Without any answer the player stays logged in, but the points can't have arrived, so
        // logging out must warn.
        Device.Web = new NoWeb();
        _account.SetLoggedInStatus();
        Headless.Run(1);
        Assert.True(GameInfo.isLoggedIn);
        _account.AskToLogOut();
        Headless.Run(1);
        Assert.True(Says("Some of what you've played isn't in your account yet and would be lost."));

        // Now everything except the daily progress gets through. A partly sent result must still
        // count as unsent.
        Device.Web = new WithoutSteps();
        _account.SetLoggedInStatus();
        Headless.Run(2);
        Assert.True(Says("Some of what you've played isn't in your account yet and would be lost."));

        // With a working connection the open question changes its words by itself, and the server
        // must really hold the 70 points.
        Device.Web = new HttpWeb();
        _account.SetLoggedInStatus();
        Assert.True(Headless.RunUntil(() => Says("Everything you've played is in your account, and will be back when you log in.")));
        Assert.Equal(70, (int)(await Server.Ask("/dailyStats.getDailyStats", _token)).Body!["dailyStats"]![0]!["xp"]!);
        Headless.Click("Log out");
        Headless.Run(.5);
        // Logging out clears the login, the token and the local points, which is why the warning
        // matters.
        Assert.Equal((false, "", 0), (GameInfo.isLoggedIn, BackendClient.accessToken, VadPlayerPrefs.GetTotalExercisePoints(false)));
        Assert.Null(VadSceneManager.GetScene(VadScene.Menu));
    }

    [Fact]
    public async Task A_player_unknown_to_the_server_keeps_all_progress_and_brings_it_back_after_a_login()
    {
        _account.SetLoggedInStatus();
        Assert.True(Headless.RunUntil(() => !VadPlayerPrefs.HasUnsentProgress()));
        Assert.False(MenuAccount.NeedsLook);
        // The server now no longer knows the token, and the next exchange finds that out.
        await Server.Ask("/accounts.deleteAccount", _token);
        _account.SetLoggedInStatus();
        Assert.True(Headless.RunUntil(() => MenuAccount.NeedsLook));
        var page = _menu.canvas.Add(new AccountSettingsController(_account));
        page.Refresh();
        Headless.Run(.1);
        Assert.True(Says("Log in again"));
        // A results page built on its own offers the login too, so the hint doesn't depend on the
        // menu's page.
        Assert.Contains(new GameOverController().All().OfType<Label>(), static label => label.Text == "Log in again");
        // Only the token is dropped; the points stay until there is an account to send them to.
        Assert.Equal(("", 70), (BackendClient.accessToken, VadPlayerPrefs.GetTotalExercisePoints(false)));
        Headless.Click("Log in again");
        Headless.Run(1);
        // Only the password is missing.
        Type("secret");
        // The address comes from the saved login, and the typed word lands in the password field,
        // which therefore has the focus.
        Assert.Equal([Email, "secret"], _account.Find<LoginController>()!.All().OfType<TextField>().Where(field => field.IsActive).Select(field => field.Text));

        (var id, _token) = await Server.SignUp("ann");
        // The new account has another id and token, but the points earned before must still reach
        // it.
        Assert.False(VadPlayerPrefs.LogIn(new VadPlayerPrefs.UserLoginInfo { accountId = id, accessToken = _token.Split(' ')[1], email = Email }));
        _account.SetLoggedInStatus();
        Assert.True(Headless.RunUntil(() => !VadPlayerPrefs.HasUnsentProgress()));
        Assert.Equal(70, (int)(await Server.Ask("/dailyStats.getDailyStats", _token)).Body!["dailyStats"]![0]!["xp"]!);
    }

    /// <summary>The eleventh evening of a student who never opened the email.</summary>
    [Fact]
    public async Task A_full_account_says_what_helps_and_still_has_the_results_of_other_machines()
    {
        const string Help = "Your account is full until you confirm this address. Click it to get a new email, or to enter another address. Everything you've played is still here.";
        // Signing up leaves the account confirmed, so the confirmation is taken back directly in
        // the database.
        await Server.Services.GetRequiredService<Database>().Do(work => work.Run($"UPDATE accounts SET verified = 0"));
        // A thousand scores fill the unconfirmed account. They go straight to the server, so this
        // machine doesn't know them yet.
        var scores = Enumerable.Range(0, 1000).Select(i => $$"""{"annotationId":"song.{{i}}.annotation.0","play":90}""");
        Assert.Equal(200, (await Server.Ask("/annotationScores.setScores", _token, $$"""{"annotationScores":[{{string.Join(',', scores)}}]}""")).Status);
        var page = _menu.canvas.Add(new AccountSettingsController(_account));
        _account.SetLoggedInStatus();
        Assert.True(Headless.RunUntil(() => Says(Help)));
        // Receiving works although sending is refused: the 90 came from the server, while the
        // local points are still unsent.
        Assert.Equal((90, true), (VadPlayerPrefs.GetPlayScore("song.1.annotation.0"), VadPlayerPrefs.HasUnsentProgress()));

        // Entering the same address again sends a new link; following it confirms the account, and
        // the next exchange gets the points through.
        await Server.Ask("/accounts.updateEmail", _token, $$"""{"email":"{{Email}}"}""");
        await Server.Follow(Server.LatestLink);
        _account.SetLoggedInStatus();
        Assert.True(Headless.RunUntil(() => !VadPlayerPrefs.HasUnsentProgress() && !Says(Help)));
        Assert.Equal(70, (int)(await Server.Ask("/dailyStats.getDailyStats", _token)).Body!["dailyStats"]![0]!["xp"]!);
    }

    /// <summary>Clicks too slow to count as double clicks, mixed with keys.</summary>
    [Fact]
    public async Task An_account_can_be_deleted_only_after_a_pause_to_read()
    {
        _account.SetLoggedInStatus();
        Headless.Run(1);
        // Inserted at 0, the page lies below the account's own forms, so that these can open on
        // top of it.
        _menu.canvas.Insert(0, new AccountSettingsController(_account)).Refresh();
        Headless.Run(.1);
        // Each round clicks, waits .6, presses Tab and in every second round Enter, then waits .3.
        // Such steady, unread input must not delete anything.
        for (var i = 0; i < 30; i++)
        {
            Headless.Click("Delete account");
            Headless.Run(.6);
            Headless.Press(Key.Tab);
            if (i % 2 == 0) Headless.Press(Key.Enter);
            Headless.Run(.3);
        }
        // Status 200 shows that the account still exists.
        Assert.Equal(200, (await Server.Ask("/accounts.getStatus", _token)).Status);
        Headless.Press(Key.Escape);
        Headless.Run(1);
        // After a pause of 1.5 the first Enter still deletes nothing, as the status in between
        // shows. Only the second Enter, after another pause, does.
        Headless.Click("Delete account");
        Headless.Run(1.5);
        Headless.Press(Key.Tab);
        Headless.Press(Key.Enter);
        Headless.Run(1.5);
        Assert.Equal(200, (await Server.Ask("/accounts.getStatus", _token)).Status);
        Headless.Press(Key.Enter);
        Assert.True(Headless.RunUntil(() => !GameInfo.isLoggedIn));
    }

    [Fact]
    public void Pressing_Escape_twice_closes_the_form_and_the_page_below()
    {
        var settings = _menu.canvas.Insert(0, new SettingsController(_account));
        settings.ShowAnimated();
        _account.OnLoginButtonPressed();
        Headless.Run(1);
        Headless.Press(Key.Escape);
        // Only a tenth of a second passes, so the second Escape must reach the page even if the
        // form has just begun to close.
        Headless.Run(.1);
        Headless.Press(Key.Escape);
        Assert.False(settings.isShowingSettings);
    }

    [Fact]
    public void The_menu_stays_usable_while_the_network_is_slow()
    {
        // Disposed at the end of the test, which releases the request that is still waiting.
        using var web = new Sleeping();
        Device.Web = web;
        _account.SetLoggedInStatus();
        // The request is sent off the menu's thread, so real time has to pass, not only frames.
        // Were it sent on this thread, Frame would hang for a minute and HasAnswered would be true
        // below.
        while (!web.IsAsked)
        {
            Headless.Stage.Frame(1 / 60.0);
            Thread.Sleep(1);
        }
        // One second of menu time while the request is still blocked.
        for (var i = 0; i < 60; i++) Headless.Stage.Frame(1 / 60.0);
        Assert.Equal((false, true), (web.HasAnswered, GameInfo.isLoggedIn));
    }

    private sealed class Place : SceneController;

    /// <summary>Blocks every request until the end of the test, or so long that a blocked menu is noticed.</summary>
    private sealed class Sleeping : IWeb, IDisposable
    {
        private readonly ManualResetEventSlim _end = new();

        /// <summary>
        /// Volatile, because the test's loop reads what another thread writes.
        /// </summary>
        public volatile bool IsAsked;
        public volatile bool HasAnswered;

        public Task<WebResponse> Send(WebRequest request)
        {
            IsAsked = true;
            // Ends after a minute even if nobody calls Dispose, so a blocked menu fails the test
            // instead of hanging it.
            _end.Wait(60_000);
            HasAnswered = true;
            return Task.FromResult(WebResponse.None);
        }

        /// <summary>
        /// Opens the gate for good: waiting requests return, and later ones pass at once.
        /// </summary>
        public void Dispose() => _end.Set();
    }

    /// <summary>Fails before the last part of the progress has arrived.</summary>
    private sealed class WithoutSteps : IWeb
    {
        private readonly HttpWeb _web = new();

        /// <summary>
        /// Only the daily progress gets no answer; all other requests reach the server.
        /// </summary>
        public Task<WebResponse> Send(WebRequest request) =>
            request.Address.Contains("setDailyProgress") ? Task.FromResult(WebResponse.None) : _web.Send(request);
    }
}
