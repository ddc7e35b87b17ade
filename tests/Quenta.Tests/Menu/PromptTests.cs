/*
 * Checks which questions and messages meet the player on entering the menu, and that they do not
 * return once answered. A test prepares stored flags, scores or remote values, calls Arrive as
 * often as the player would start the menu, and looks for words on the stage. Flags in
 * VadPlayerPrefs last between those arrivals, which is how a question knows that it was asked
 * before. Tell supplies the version limits that the update messages depend on.
 */
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Tests.Content;

namespace Quenta.Tests.Menu;

/// <summary>Questions and messages when the player comes to the menu.</summary>
public sealed class PromptTests : IDisposable
{
    private const string Page = "https://quenta.example/new";

    private readonly Installation _installation = new();
    private readonly Headless _headless = new();

    /// <summary>
    /// The scenes that an answer may lead to must be registered by name beforehand. Startup is an
    /// empty scene, enough to see that it was entered. The tuner counts as seen, so it does not
    /// come up before the expected question.
    /// </summary>
    public PromptTests()
    {
        Items.Catalogue(Items.Item("song.1.annotation.0"));
        Scenes.Register(nameof(VadScene.Menu), () => new MenuController());
        Scenes.Register(nameof(VadScene.Startup), () => new Scene());
        VadPlayerPrefs.SetHasSeenTunerToday(true);
    }

    /// <summary>
    /// The plain system keeps a list of opened addresses, so a test can compare the whole list and
    /// also notice a page opened twice.
    /// </summary>
    private static List<string> Browser => ((PlainSystem)Device.System).Opened;

    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
    }

    /// <summary>
    /// Choosing the piano leads to the startup scene, while the guitar stays in the menu and raises
    /// a second question, real or virtual. The second Arrive proves that the answer was remembered.
    /// </summary>
    [Theory]
    [InlineData("Piano", Instrument.Piano)]
    [InlineData("Guitar", Instrument.Guitar)]
    public void A_player_who_logged_in_at_the_first_start_is_asked_once_for_the_instrument(string answer, Instrument played)
    {
        GameInfo.showSelectInstrument = true;
        Arrive();
        _headless.Click(answer);
        _headless.Run(1);
        Assert.Equal(played, VadPlayerPrefs.GetCurrentInstrument());
        Assert.Equal(played == Instrument.Piano, VadSceneManager.GetScene(VadScene.Startup) is not null);
        Assert.Equal(played == Instrument.Guitar, IsAsked("Real or virtual guitar?"));
        Arrive();
        Assert.False(IsAsked("Instrument"));
    }

    [Fact]
    public void An_outdated_version_cannot_be_used()
    {
        Arrive();
        Tell("hard", "2.0");
        // The menu is already open when the limit becomes known, so a forced fetch is needed for
        // the message to appear now.
        VadFirebase.FetchAsync(force: true);
        _headless.Run(1);
        // Escape and a click on the menu behind are two ways past the message. The view would have
        // changed to the song list if the click had got through.
        _headless.Press(Key.Escape);
        _headless.Click("Songs");
        _headless.Run(1);
        Assert.True(IsAsked("This version is too old"));
        Assert.NotEqual(NavigationInfo.View.SongsList, NavigationInfo.displayView);
        _headless.Press(Key.Enter);
        Assert.Equal([Page], Browser);

        // The next start knows this at once.
        Arrive();
        Assert.True(IsAsked("This version is too old"));
    }

    [Fact]
    public void Each_new_version_is_offered_once()
    {
        Tell("soft", "1.1");
        Arrive();
        Assert.True(IsAsked("A new version is here"));
        _headless.Click("Not now");
        _headless.Run(1);
        Arrive();
        Assert.False(IsAsked("A new version is here"));
        // Refusing 1.1 silences that version alone, so the higher limit brings the question back.
        Tell("soft", "1.2");
        Arrive();
        _headless.Click("Get it");
        Assert.Equal([Page], Browser);
        // The browser may not have opened.
        _headless.Run(1);
        Assert.True(IsAsked("If no page opens, type this address into your browser:\n" + Page));
        _headless.Stage.SendFocus(false);
        _headless.Run(1);
        Assert.False(IsAsked("A new version is here"));
    }

    [Fact]
    public void A_player_who_has_never_opened_the_course_can_start_its_next_challenge()
    {
        APIClientSingleton.Instance.SetData(Items.Shipped);
        Scenes.Register(nameof(VadScene.Game), () => new Game());
        VadPlayerPrefs.SetHasSeenGameModePopup(true);
        VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = "song.86.annotation.0", play = 100 }, AnnotationScoreType.SongPlay);
        // Starting from the song list makes the last check meaningful: the view must have moved to
        // the course when its challenge began.
        NavigationInfo.displayView = NavigationInfo.View.SongsList;
        Arrive();
        Assert.True(IsAsked("What should I play?"));
        _headless.Press(Key.Enter);
        _headless.Run(2);
        Assert.NotNull(VadSceneManager.GetScene(VadScene.Game));
        Assert.Equal(NavigationInfo.View.HerosJourney, NavigationInfo.displayView);
    }

    [Fact]
    public void A_player_with_some_skill_is_offered_one_untried_trainer_a_day()
    {
        LearnControllerData.trimTrainingAnnotationsForGuitarMode(Items.Shipped);
        APIClientSingleton.Instance.SetData(Items.Shipped);
        Scenes.Register(nameof(VadScene.Game), () => new Game());
        VadPlayerPrefs.SetUserAssessmentLevel(2);
        Arrive();
        // An assessed level of 2 is not enough for an offer. The loop below completes the parts of
        // the first level's plus challenges, which raises the melody star level to 1.
        Assert.False(IsAsked("Try it"));
        foreach (var part in APIClientSingleton.Instance.HJList().levels[0].plus.SelectMany(challenge => challenge.parts))
            foreach (var id in part.info.DrillIds().Append(part.song.Annotations[0].Id))
                VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = id, play = 100, practice = 100 }, AnnotationScoreType.None);
        // These two popups could otherwise take the place of the trainer's offer.
        VadPlayerPrefs.SetHasSeenGameModePopup(true);
        VadPlayerPrefs.SetHasSeenLetsGoPopup(true);
        Assert.Equal(1, VadPlayerPrefs.GetUserStarLevel().melody);

        List<LearnType> offered = [];
        for (var day = 1; day <= 9; day++)
        {
            // Noon keeps the seconds that run within a round away from midnight, so both arrivals
            // fall on the same date. The tuner flag is set again because it holds for one day.
            _headless.Clock.SetNow(new DateTime(2024, 4, day, 12, 0, 0));
            VadPlayerPrefs.SetHasSeenTunerToday(true);
            Arrive();
            if (!IsAsked("Try it")) continue;
            _headless.Click("Try it");
            _headless.Run(2);
            offered.Add(GameInfo.learn!.learnType);
            // The player finds another trainer without help.
            if (day == 1) _headless.Stage.Find<MenuController>()!.Flow.Training(TrainerItem.Of(LearnType.MelodyRiff), null, new Choice());
            // A second arrival on the same day must stay without an offer, even though untried
            // trainers remain.
            Arrive();
            Assert.False(IsAsked("Try it"));
        }
        // MelodyRiff is missing because it was started by hand on day 1. That leaves seven offers
        // in nine days, so two rounds end at the continue above.
        Assert.Equal([LearnType.ChordsTraining, LearnType.EarTraining, LearnType.ScalesTraining, LearnType.NotesMemoryTraining, LearnType.RhythmRiff, LearnType.ArpeggioIntervals, LearnType.ChordIntervals], offered);
    }

    private static void Tell(string kind, string version)
    {
        // The values must be in place before Initialize. "hard" blocks the program below the given
        // version, whereas "soft" merely offers the new one.
        VadFirebase.RemoteValues = () => new Dictionary<string, string>
        {
            [$"quenta_android_{kind}_update_min_version"] = version, ["quenta_android_app_update_link"] = Page,
        };
        VadFirebase.Initialize();
    }

    private bool IsAsked(string title) => _headless.Stage.FindWords(title) is not null;

    /// <summary>
    /// Replace puts a fresh menu in place of the current one, so calling this again within a test
    /// acts like another start with the same saved data.
    /// </summary>
    private void Arrive()
    {
        Scenes.Replace(nameof(VadScene.Menu));
        _headless.Step();
        VadSceneManager.Instance.SetMenuSceneActive();
        _headless.Run(2);
    }

    /// <summary>
    /// Does nothing when it becomes active, so a test can see that the game was entered without
    /// playing it.
    /// </summary>
    private sealed class Game : SceneController
    {
        public override void DidBecomeActive()
        {
        }
    }
}
