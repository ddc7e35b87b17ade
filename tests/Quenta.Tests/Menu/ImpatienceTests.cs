/*
 * Sends random input to the menu of a player who is logged in, and checks that the login survives
 * and that nothing covers a page unseen. InitializeAsync registers the scenes and signs up an
 * account on the test server. Each round may open the account page, acts through Impatience, and
 * then uses ComeBack and Escape to reach the menu again. At the end the server is asked whether
 * the account still exists.
 */
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Tests.Backend;
using Quenta.Tests.Content;

namespace Quenta.Tests.Menu;

/// <summary>Impatient players who are logged in.</summary>
public sealed class ImpatienceTests : OnlineProgram
{
    private string _token = "";

    /// <summary>
    /// The variable lengthens or shortens the test: 100 gives 20 rounds, as does leaving it out.
    /// The division drops the rest, so values below 5 give none.
    /// </summary>
    private static int Rounds => int.TryParse(Environment.GetEnvironmentVariable("QUENTA_TEST_EVENINGS"), out var count) ? count / 5 : 20;

    /// <summary>
    /// Null while no menu is loaded, which the test takes as a sign of a restart.
    /// </summary>
    private static SceneController? Menu => VadSceneManager.GetScene(VadScene.Menu) as SceneController;

    /// <summary>Another page or a popup covers the menu.</summary>
    private bool IsAway => VadSceneManager.GetScene(VadScene.Tuner) is not null || Headless.Stage.All().Any(view => view is { IsShown: true, TrapsFocus: true });

    public override async Task InitializeAsync()
    {
        Items.Catalogue([.. Enumerable.Range(1, 12).SelectMany(i => Items.Item($"song.{i}.annotation.0", 2))]);
        Scenes.Register(nameof(VadScene.Menu), () => new MenuController());
        Scenes.Register(nameof(VadScene.Tuner), () => new TunerController { IsCovered = true });
        Scenes.Register(nameof(VadScene.Startup), () => new Scene());
        Scenes.Register(nameof(VadScene.Game), () => new Game());
        Scenes.Register(nameof(VadScene.GameOverTraining), () => new Scene());
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        (var id, _token) = await Server.SignUp("ann");
        // The token holds two words separated by a space, and the login keeps the second. The
        // whole is needed again to ask the server.
        VadPlayerPrefs.SaveUserLoginInfo(new VadPlayerPrefs.UserLoginInfo { accountId = id, accessToken = _token.Split(' ')[1], userName = "ann", email = "ann@example.org", verified = true });
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public async Task Impatient_players_keep_their_accounts_and_see_everything_that_covers_a_page(int seed)
    {
        // The same seed gives the same choices, so a failing case can be repeated.
        var random = new Random(seed);
        Arrive();
        for (var round = 0; round < Rounds; round++)
        {
            if (Menu is null)
            {
                // The player has changed the instrument or the language, which restarts the program.
                Scenes.Remove(nameof(VadScene.Startup));
                Arrive();
            }
            // Half of the rounds start on the account page, where the most can be lost.
            if (random.Next(2) == 0)
            {
                Headless.Click("Settings");
                Headless.Run(.5);
                Headless.Click(Localized.String("SETTINGS_ACCOUNT", "Account"));
            }
            // Between 1 and 19 acts. They stop early when the menu disappears, as the next round
            // has to open it again.
            for (var acts = random.Next(1, 20); acts > 0 && Menu is not null; acts--) Impatience.Act(random, Headless);
            // Lets movements finish, so that something halfway open isn't mistaken for something
            // unseen.
            Headless.Run(2);
            Impatience.AssertNothingIsUnseen(Headless.Stage);
            ComeBack();
            // Pages can lie on top of each other, and each Escape may close just one. The limit
            // ends the loop if something refuses to close.
            for (var tries = 0; tries < 12 && IsAway; tries++)
            {
                Headless.Press(Key.Escape);
                Headless.Run(.8);
            }
            // Checked in every round, so that the message names the one that lost the login.
            Assert.True(GameInfo.isLoggedIn, $"round {round}");
        }
        // Being logged in here doesn't prove that the account survived, so the server has the last
        // word.
        Assert.Equal(200, (await Server.Ask("/accounts.getStatus", _token)).Status);
    }

    /// <summary>Returns from the game or from a trainer's results.</summary>
    private void ComeBack()
    {
        // Does nothing when the menu is enabled, nor when it is gone, which the next round
        // handles.
        if (Menu is not { Enabled: false }) return;
        VadSceneManager.Instance.SetMenuSceneActive();
        VadSceneManager.Instance.SetGameSceneInactive();
        // The results of a trainer are a scene of their own, which would otherwise stay loaded
        // beside the menu.
        VadSceneManager.Instance.UnloadSceneAsync(VadScene.GameOverTraining);
        Headless.Run(1.5);
    }

    private void Arrive()
    {
        Scenes.Add(nameof(VadScene.Menu));
        Headless.Step();
        VadSceneManager.Instance.SetMenuSceneActive();
        Headless.Run(1.5);
    }

    private sealed class Game : SceneController;
}
