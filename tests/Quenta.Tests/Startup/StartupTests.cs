/*
 * Plays whole starts of the program on a headless stage: Startup is loaded through the scene
 * manager, reads the content and hands over to Tutorial or Menu, which are bare scenes here. A
 * test prepares stored data or flags, calls Start and then waits with Run, because reading takes
 * real time while the opening follows the stage's clock. The scene registry, the assets and the
 * API client are shared statically, so the constructor sets up what a start needs and Dispose
 * gives the assets back.
 */
using System.Diagnostics;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Startup;
using Quenta.Ui;

namespace Quenta.Tests.Startup;

public sealed class StartupTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();
    /// <summary>
    /// Taken before a test can swap the assets, so that Dispose can restore them.
    /// </summary>
    private readonly IAssets _assets = Device.Assets;

    public StartupTests()
    {
        Scenes.Register("Startup", () => new StartupManager());
        Scenes.Register("Tutorial", () => new Scene());
        Scenes.Register("Menu", () => new Menu());
        // The client outlives a test; if it were still ready from an earlier one, waiting for
        // isReady would prove nothing.
        APIClientSingleton.Instance.isReady = false;
    }

    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
        Device.Assets = _assets;
    }

    [Fact]
    public void The_first_start_leads_to_the_onboarding()
    {
        var pressed = 0;
        // Replaces the empty Tutorial with one whose button counts, to show whether a key gets
        // through to it.
        Scenes.Register("Tutorial", () => new Scene { Children = [new PushButton("Start") { Clicked = () => pressed++ }] });
        Start();
        Assert.Contains("single string", Words());
        // The next page can't be seen or clicked before the opening is gone.
        Run(() => Scenes.Loaded.Count() == 2);
        _headless.Press(Key.Tab);
        _headless.Press(Key.Enter);
        Assert.Equal(0, pressed);
        // Relies on Startup being the last of the loaded scenes while both are there; otherwise
        // the wait would end at once and Single would throw.
        Run(() => Scenes.Loaded.LastOrDefault()?.Name != "Startup");
        Assert.Equal("Tutorial", Scenes.Loaded.Single().Name);
        Assert.True(APIClientSingleton.Instance.isReady);
        Assert.Equal(DeviceInfo.appVersion, VadPlayerPrefs.GetFirstOpenVersion().ToString());
        Assert.Equal(1, VadPlayerPrefs.TickQuoteNumber());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_player_with_results_is_not_new_and_a_key_or_a_click_ends_the_opening(bool hasKeys)
    {
        // One stored practice score is all that tells this player from a new one. The tutorial is
        // never marked as shown here, so the last assertion proves that the start did it.
        VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = "song.1.annotation.0", practice = 20 }, AnnotationScoreType.None);
        _installation.Restart();
        Start();
        if (hasKeys) _headless.Press(Key.Space);
        else _headless.Stage.Input.Down(new(640, 360));
        Run(() => APIClientSingleton.Instance.isReady);
        // The opening takes more than two seconds by itself.
        _headless.Run(1);
        Assert.True(Scenes.Loaded.OfType<Menu>().Single().Enabled);
        Assert.True(VadPlayerPrefs.HasShownTutorial());
    }

    [Fact]
    public void Later_starts_lead_to_the_course_and_restarts_to_their_target()
    {
        VadPlayerPrefs.SetHasShownTutorial(true);
        Start();
        Assert.Contains(Localized.String("MOTIVATIONAL_QUOTE_1"), Words());
        Run(() => Scenes.Find("Startup") is null);
        Assert.True(Scenes.Loaded.OfType<Menu>().Single().Enabled);
        Assert.Equal(NavigationInfo.View.HerosJourney, NavigationInfo.displayView);

        // An ordinary start sets the view to HerosJourney, as asserted above. With the Force flag
        // the chosen view must survive, and the flag is used up: it turns into LetsGoAutoStart, so
        // a further start isn't forced again.
        NavigationInfo.displayView = NavigationInfo.View.Settings;
        NavigationInfo.ForceLetsGoAutoStart = true;
        Start();
        Assert.DoesNotContain("\"", Words());
        Run(() => Scenes.Find("Startup") is null);
        Assert.Equal((NavigationInfo.View.Settings, true, false), (NavigationInfo.displayView, NavigationInfo.LetsGoAutoStart, NavigationInfo.ForceLetsGoAutoStart));
        Assert.Equal(2, VadPlayerPrefs.TickQuoteNumber());
    }

    [Fact]
    public void A_player_who_closes_the_program_instead_of_choosing_an_instrument_is_asked_again()
    {
        TutorialInfo.FinishedShowingTutorial();
        TutorialInfo.LeaveInstrumentToMenu();
        _installation.Restart();
        Start();
        Run(() => Scenes.Find("Startup") is null);
        Assert.True(GameInfo.showSelectInstrument);
    }

    [Fact]
    public void A_damaged_catalogue_can_be_read_again_after_a_repair()
    {
        // Only the catalogue is broken, so Startup itself can still appear and offer the button.
        // The good assets have to be back before the click, since that starts the second reading.
        Device.Assets = new Damaged(_assets);
        Start();
        Run(() => Find("Try again") is not null);
        Assert.Contains("reinstall Quenta", Words());
        Device.Assets = _assets;
        Find("Try again")!.Click();
        Run(() => Scenes.Find("Startup") is null);
        Assert.True(APIClientSingleton.Instance.isReady);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_menu_that_cannot_be_shown_can_be_tried_again(bool whenItArrives)
    {
        var fault = new InvalidOperationException("a broken menu");
        // With whenItArrives the menu is created and throws on becoming active; without it the
        // creation itself throws. Both read the variable fault at that moment, so setting it to
        // null below repairs the next try.
        Scenes.Register("Menu", () => fault is null || whenItArrives ? new Menu { Arrived = () => _ = fault is null ? 0 : throw fault } : throw fault);
        VadPlayerPrefs.SetHasShownTutorial(true);
        SceneTrouble.Watch();
        Start();
        Run(() => _headless.Stage.FindWords("This page can't be shown. Everything you've played is saved.") is not null);
        fault = null;
        _headless.Run(1);
        // Enter alone has to reach the button that tries again.
        _headless.Press(Key.Enter);
        Run(() => Scenes.Loaded.Any(scene => scene is Menu { Enabled: true }) && Scenes.Find("Startup") is null);
        Assert.Empty(_headless.Stage.Lasting.All().OfType<SceneTrouble>());
    }

    private void Start()
    {
        VadSceneManager.Instance.LoadScene(VadScene.Startup);
        _headless.Run(.1);
    }

    // Reading takes real time, which the headless stage doesn't measure.
    private void Run(Func<bool> condition)
    {
        // Each turn advances the stage by one frame and sleeps a millisecond, which leaves the
        // reading time to go on. After 60 real seconds the loop gives up and the assertion fails
        // instead of hanging.
        for (var watch = Stopwatch.StartNew(); !condition() && watch.Elapsed.TotalSeconds < 60; Thread.Sleep(1)) _headless.Step();
        Assert.True(condition());
    }

    /// <summary>
    /// Needs Startup to be loaded, as does Find; after the handover both would throw.
    /// </summary>
    private static string Words() => string.Join("\n", Scenes.Find("Startup")!.All().Select(view => view.Words));

    private static Button? Find(string words) => Scenes.Find("Startup")!.All().OfType<Button>().FirstOrDefault(button => button.All().Any(view => view.Words == words));

    private sealed class Menu : SceneController
    {
        public Action? Arrived { get; init; }

        public override void DidBecomeActive() => Arrived?.Invoke();
    }

    private sealed class Damaged(IAssets assets) : IAssets
    {
        public bool Exists(string path) => assets.Exists(path);

        /// <summary>
        /// Five meaningless bytes instead of the data make the parsing fail, not the opening of the
        /// file.
        /// </summary>
        public Stream Open(string path) => path.EndsWith("pbdata") ? new MemoryStream([1, 2, 3, 4, 5]) : assets.Open(path);

        public IEnumerable<string> List(string folder) => assets.List(folder);
    }
}
