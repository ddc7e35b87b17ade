/*
 * Drives the course screen with keys and clicks, without a window, and checks what the player sees
 * and which challenge is chosen. The constructor registers the scenes and loads the shipped
 * course, Arrive opens the menu, and Play goes into the offered challenge and returns from it as
 * won or left. A small Game scene replaces the real one and only stores the chosen id, while Win
 * writes the scores. Settings that the menu reads when it opens must be made before Arrive.
 */
using Quenta.Audio;
using Quenta.Backend;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Tests.Content;
using Quenta.Tests.Game;
using Quenta.Ui;

namespace Quenta.Tests.Menu;

/// <summary>The course as a player uses it, with a game that the player wins or leaves.</summary>
public sealed class CourseScreenTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();
    /// <summary>
    /// Giving it a list makes the output record the sounds, which Successes and the preview test
    /// count.
    /// </summary>
    private readonly SilentAudioOutput _sound = new() { Played = [] };

    public CourseScreenTests()
    {
        Device.Audio = _sound;
        Scenes.Register(nameof(VadScene.Menu), () => new MenuController());
        Scenes.Register(nameof(VadScene.Game), () => new Game());
        // An empty scene is enough for most tests here. Those that need the real tuner register it
        // again before they open it.
        Scenes.Register(nameof(VadScene.Tuner), () => new Scene());
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        APIClientSingleton.Instance.SetData(Items.Shipped);
        NavigationInfo.displayView = NavigationInfo.View.HerosJourney;
    }

    private HerosJourneyChallengesView Challenges => _headless.Stage.Find<HerosJourneyChallengesView>()!;

    private bool IsOffered => _headless.Stage.Find<SelectedContentViewPopup>()!.ContentViewIsActive();

    /// <summary>
    /// The success sound is recognized by its volume alone, so another sound played at exactly .6
    /// would be counted too.
    /// </summary>
    private int Successes => _sound.Played!.Count(sound => sound.Volume == .6f);

    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
        // Device is static, so the recording output must not stay behind for the tests that
        // follow.
        Device.Audio = new SilentAudioOutput();
    }

    [Fact]
    public void A_win_is_celebrated_and_leads_on_but_leaving_is_not()
    {
        Arrive();
        _headless.Click("1 LevelUp");
        _headless.Run(1.5);
        Assert.True(IsOffered);
        Play(isWon: false);
        // Leaving brings the player back to the list of challenges, without a sound and without a
        // card on top.
        Assert.Equal((0, true, false), (Successes, Challenges.isShowing, IsOffered));

        _headless.Press(Key.Enter);
        _headless.Run(1);
        Play(isWon: true);
        // After the win there is one success sound in total, and the next card is already open.
        Assert.Equal((1, true, true), (Successes, Challenges.isShowing, IsOffered));
        Assert.NotNull(_headless.Stage.FindWords("1 / 8"));

        // News from another machine must not interrupt this.
        PlayerData.Changed();
        _headless.Run(2);
        Assert.Equal((1, true), (Successes, IsOffered));

        // Escape goes back one layer at a time: first the card closes, then the list below it.
        _headless.Press(Key.Escape);
        _headless.Run(1);
        Assert.Equal((true, false), (Challenges.isShowing, IsOffered));
        _headless.Press(Key.Escape);
        _headless.Run(1);
        Assert.False(Challenges.isShowing);
    }

    [Fact]
    public void Drills_completed_on_another_machine_are_counted_at_once()
    {
        Arrive();
        // The levels are counted from 0 here but from 1 on the map, so levels[1] belongs to the
        // button "2 Melody".
        var drills = APIClientSingleton.Instance.HJList().levels[1].melody[0].parts[0].info.drills;
        // The score arrives after the menu has opened, so the map must count again when it hears
        // of the change.
        AnnotationScoresRequest.updateAnnotationScores([new APIAnnotationScore { annotationId = drills[0].annotationId, practice = 100 }]);
        PlayerData.Changed();
        _headless.Click("2 Melody");
        _headless.Run(1.5);
        Assert.NotNull(_headless.Stage.FindWords($"1 / {drills.Length}"));
    }

    [Fact]
    public void On_a_new_day_the_tuner_opens_before_the_celebration_and_the_update_is_offered_later()
    {
        Scenes.Register(nameof(VadScene.Tuner), () => new TunerController { IsCovered = true });
        Arrive();
        _headless.Press(Key.Enter);
        // Set after the menu has opened and the challenge has been started, so that the tuner
        // becomes due on the way back and not before.
        VadPlayerPrefs.SetHasSeenTunerToday(false);
        VadFirebase.RemoteValues = () => new Dictionary<string, string> { ["quenta_android_soft_update_min_version"] = "9.0", ["quenta_android_app_update_link"] = "https://quenta.example/new" };
        VadFirebase.FetchAsync(force: true);
        Play(isWon: true);
        Assert.NotNull(VadSceneManager.GetScene(VadScene.Tuner));
        // The win is already stored, but its celebration waits behind the tuner.
        Assert.Equal(0, Successes);
        _headless.Press(Key.Escape);
        _headless.Run(5);
        Assert.Equal((1, true, true), (Successes, Challenges.isShowing, IsOffered));
        // The update must not compete with the celebration. It is offered after the next return,
        // which has nothing to celebrate.
        Assert.Null(_headless.Stage.FindWords("A new version is here"));

        Play(isWon: false);
        Assert.NotNull(_headless.Stage.FindWords("A new version is here"));
    }

    [Fact]
    public void Leaving_a_challenge_opened_from_the_results_shows_its_card()
    {
        Arrive();
        _headless.Click("1 LevelUp");
        _headless.Run(1.5);
        _headless.Press(Key.Enter);
        _headless.Run(1);
        var steps = APIClientSingleton.Instance.HJList().Challenges.Take(2).ToArray();
        Win(steps[0].parts[0]);
        // Makes the menu go straight on to the next challenge, as the results do. The first step
        // was won above, so that is the second one.
        NavigationInfo.LetsGoAutoStart = true;
        VadSceneManager.Instance.SetGameSceneInactive();
        VadSceneManager.Instance.SetMenuSceneActive();
        _headless.Run(2);
        Assert.Equal(steps[1].id, GameInfo.currentHerosJourneyChallengeId);
        Play(isWon: false);

        // The choice is empty after leaving. Enter then brings back the second step, which shows
        // that the map stayed there and didn't return to the first.
        Assert.Equal("", GameInfo.currentHerosJourneyChallengeId);
        _headless.Press(Key.Enter);
        _headless.Run(1);
        Assert.Equal(steps[1].id, GameInfo.currentHerosJourneyChallengeId);
    }

    [Fact]
    public void A_click_on_the_words_of_the_sign_also_starts_the_next_challenge()
    {
        Arrive();
        // Clicks the text itself rather than the sign around it, since a label on top could keep
        // the click for itself.
        _headless.Click(_headless.Stage.Find<NextSign>()!.All().OfType<Label>().First().Text);
        _headless.Run(1);
        // The stored id is written by the Game scene when it becomes active, so this also shows
        // that the game was entered.
        Assert.Equal(APIClientSingleton.Instance.HJList().Challenges.First().id, VadPlayerPrefs.GetCurrentHeroesJourneyChallenge());
    }

    [Fact]
    public void Arrow_keys_move_between_stops_and_between_cards()
    {
        Arrive();
        // Four steps right and one left end three stops further on, which tests both directions at
        // once.
        foreach (var _ in "1234") _headless.Press(Key.Right);
        _headless.Press(Key.Left);
        _headless.Press(Key.Enter);
        _headless.Run(1.5);
        Assert.NotNull(_headless.Stage.FindWords("Rhythm"));
        // The list opens with its first card, so two steps down lead to the third, which is
        // rhythm[2].
        _headless.Press(Key.Down);
        _headless.Press(Key.Down);
        _headless.Run(1.5);
        _headless.Press(Key.Enter);
        _headless.Run(1);
        Assert.Equal(APIClientSingleton.Instance.HJList().levels[1].rhythm[2].id, VadPlayerPrefs.GetCurrentHeroesJourneyChallenge());
    }

    [Fact]
    public void A_trainer_on_the_course_uses_the_mode_of_its_step()
    {
        Arrive();
        var popup = _headless.Stage.Find<SelectedContentViewPopup>()!;
        // One challenge of each type is enough, as the mode depends on the step that is opened.
        foreach (var challenge in APIClientSingleton.Instance.HJList().Challenges.Where(challenge => challenge.learn is { Trainer: not null }).DistinctBy(challenge => challenge.challengeType).ToList())
        {
            popup.Open(ContentOffer.OfChallenge(challenge));
            // The type is the same on both sides. It is there to name the trainer when the modes
            // differ.
            Assert.Equal((challenge.challengeType, challenge.Mode), (challenge.challengeType, popup.Find<TrainerChoices>()!.Mode));
        }
    }

    /// <summary>Except for trainers with notes to find on the neck, where a preview would give them away.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Opening_the_card_of_a_trainer_plays_a_preview(bool isVirtual)
    {
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: isVirtual);
        // The instrument has changed since the constructor loaded the course, so the data is set
        // again before it is trimmed for that instrument.
        APIClientSingleton.Instance.SetData(Items.Shipped);
        LearnControllerData.trimTrainingAnnotationsForGuitarMode(Items.Shipped);
        var preview = new ContentPreview();
        _headless.Stage.Scenes.Add(new Scene { Children = [preview] });
        foreach (var challenge in APIClientSingleton.Instance.HJList().Challenges.Where(challenge => challenge.learn?.Trainer is { } trainer && trainer.Way != TrainerWay.Search))
        {
            var offer = ContentOffer.OfChallenge(challenge);
            preview.Play(offer.Heard, offer.Choice);
            _headless.Run(.1);
            // Forgets what has sounded so far, such as the end of the previous preview, so that
            // the three sounds must come from this one.
            _sound.Played!.Clear();
            Assert.True(_headless.RunUntil(() => _sound.Played.Count >= 3, 8), $"{challenge.challengeType} {challenge.id} is silent");
        }
    }

    [Theory]
    [InlineData("https://films.example/1", true)]
    [InlineData("file:///bin/sh", false)]
    [InlineData("", false)]
    public void A_card_opens_the_film_about_its_piece_without_the_preview(string address, bool hasFilm)
    {
        var piece = APIClientSingleton.Instance.HJList().levels[0].plus[0].parts[0].song.Annotations[0].Id;
        // The links must be fetched before the card opens. In this string doubled braces insert a
        // value, and single ones belong to the JSON.
        VadFirebase.RemoteValues = () => new Dictionary<string, string> { ["annotation_links"] = $$"""{"Links":[{"AnnotationId":"{{piece}}","DefaultHref":"{{address}}"}]}""" };
        VadFirebase.FetchAsync(force: true);
        Arrive();
        _headless.Click("1 LevelUp");
        _headless.Run(1.5);
        // The card opens in all three cases, but only the https address brings a button for the
        // film. The others end here.
        Assert.Equal((true, hasFilm), (IsOffered, _headless.Stage.FindWords("Film") is not null));
        if (!hasFilm) return;
        _headless.Click("Film");
        _headless.Run(1);
        Assert.Equal([address], ((PlainSystem)Device.System).Opened);
        Assert.Equal((false, false), (IsOffered, _headless.Stage.Find<ContentPreview>()!.IsPlaying));

        // The preview doesn't start later, either.
        _headless.Press(Key.Down);
        _headless.Run(.1);
        _headless.Click("Film");
        _headless.Run(1);
        Assert.Equal((false, false), (IsOffered, _headless.Stage.Find<ContentPreview>()!.IsPlaying));
    }

    [Fact]
    public void A_challenge_has_the_same_name_and_level_on_its_card_and_in_its_popup()
    {
        // Goes through the courses in AllHJLists, not just the current one. Challenges without
        // parts are left out.
        Assert.All(APIClientSingleton.Instance.AllHJLists().SelectMany(course => course.Challenges).Where(challenge => challenge.parts.Length > 0),
            challenge => Assert.Equal((ChallengeFacts.TitleOf(challenge), challenge.level), (ContentOffer.OfChallenge(challenge).Title, ContentOffer.OfChallenge(challenge).Level)));
    }

    [Fact]
    public void Escape_closes_popups_even_while_they_are_opening()
    {
        Arrive();
        _headless.Click("1 LevelUp");
        _headless.Run(1.5);
        _headless.Press(Key.Down);
        // So short that the next card is still opening when Escape arrives.
        _headless.Run(.1);
        _headless.Press(Key.Escape);
        _headless.Run(1.5);
        Assert.Equal((true, false), (Challenges.isShowing, IsOffered));

        // This also works while it is opening.
        _headless.Press(Key.Down);
        // Long enough for the card to count as open, though its movement may not be over.
        _headless.Run(.4);
        Assert.True(IsOffered);
        _headless.Press(Key.Escape);
        _headless.Run(1);
        Assert.Equal((true, false), (Challenges.isShowing, IsOffered));
    }

    /// <summary>Inside a tab, the blurred page would be too low, and the bar would stay bright.</summary>
    [Fact]
    public void Popups_of_the_tabs_lie_above_the_bar()
    {
        Arrive();
        Assert.Empty(_headless.Stage.FindWords("Pages")!.All().OfType<VadPopup>());
    }

    [Theory]
    [InlineData("Settings")]
    [InlineData("Activity")]
    public void Views_covered_by_a_page_cannot_be_clicked(string page)
    {
        Arrive();
        // The places are measured before the page opens, because afterward the test must click
        // where the buttons were, whatever lies on top.
        var covered = _headless.Stage.All().OfType<Button>().Where(button => button is { IsActive: true, Name: "Tuner" or "1 LevelUp" })
            .Select(button => button.ToStage(new(button.Size.Width / 2, button.Size.Height / 2))).ToArray();
        // If a button were renamed, the loop below would check less without failing.
        Assert.Equal(2, covered.Length);
        _headless.Click(page);
        _headless.Run(1);
        foreach (var place in covered)
        {
            // Uses the bare position, since a click by name would look for the button instead of
            // what covers it.
            _headless.Stage.Input.Down(place);
            _headless.Stage.Input.Up(place);
            _headless.Run(1);
            Assert.Equal((false, null), (Challenges.isShowing, VadSceneManager.GetScene(VadScene.Tuner)));
        }
    }

    /// <summary>An invisible page would take every click in the menu.</summary>
    [Theory]
    [InlineData("Settings")]
    [InlineData("Activity")]
    public void A_page_that_was_closing_when_a_game_started_is_gone_afterward(string page)
    {
        Arrive();
        _headless.Click(page);
        _headless.Run(1);
        _headless.Press(Key.Escape);
        // No time passes between the two keys, so the game starts while the page is still closing.
        _headless.Press(Key.Enter);
        Play(isWon: false);
        _headless.Click("1 LevelUp");
        _headless.Run(1);
        Assert.True(Challenges.isShowing);
    }

    /// <summary>Otherwise the cover would stay closed.</summary>
    [Fact]
    public void Without_a_microphone_the_next_challenge_leads_back_to_the_map()
    {
        // Must be set before arriving, because the menu starts the next challenge by itself as
        // soon as it opens.
        Device.System = new Forbidding();
        NavigationInfo.LetsGoAutoStart = true;
        Arrive();
        Assert.Null(_headless.Stage.FindWords("Cover"));
        Assert.NotNull(_headless.Stage.FindWords("No microphone."));
        Assert.Null(VadSceneManager.GetScene(VadScene.Game));
    }

    [Fact]
    public void A_player_who_has_tuned_all_strings_can_go_straight_to_the_next_challenge()
    {
        Scenes.Register(nameof(VadScene.Tuner), () => new TunerController());
        var guitar = new LiveGuitar();
        Device.Microphone = guitar;
        // Starts on the list of songs, to show that the tuner leads to the course from elsewhere
        // too.
        NavigationInfo.displayView = NavigationInfo.View.SongsList;
        Arrive();
        _headless.Click("Tuner");
        _headless.Run(1);
        guitar.PlayOpenStrings(_headless);
        _headless.Click("Go");
        _headless.Run(3);
        // Replaced before the check, so that a failure there doesn't leave the guitar in the
        // static Device.
        Device.Microphone = new NoMicrophone();
        Assert.True(VadSceneManager.GetScene(VadScene.Game) is { Enabled: true } && GameInfo.choice.LetsGo);
    }

    [Fact]
    public void After_the_last_challenge_the_player_returns_to_the_map()
    {
        // Wins the whole last stop in advance, so that no challenge is left to follow its last
        // card.
        foreach (var part in APIClientSingleton.Instance.HJList().levels[^1].plus.SelectMany(challenge => challenge.parts)) Win(part);
        Arrive();
        _headless.Click("To level 12");
        _headless.Run(1);
        _headless.Click("12 LevelUp");
        _headless.Run(1);
        // End jumps to the last card, and Enter there must close the list.
        _headless.Press(Key.End);
        _headless.Run(1);
        _headless.Press(Key.Enter);
        _headless.Run(1);
        Assert.False(Challenges.isShowing);
    }

    private void Arrive()
    {
        Scenes.Add(nameof(VadScene.Menu));
        // The scene needs a step to load before it can become active. The time after that lets the
        // opening movements finish.
        _headless.Step();
        VadSceneManager.Instance.SetMenuSceneActive();
        _headless.Run(1.5);
    }

    /// <summary>Starts the offered challenge, and returns from it.</summary>
    private void Play(bool isWon)
    {
        // The challenge may already have been started from the map, and then another Enter would
        // be one too many.
        if (IsOffered) _headless.Press(Key.Enter);
        _headless.Run(1);
        Assert.True(VadSceneManager.GetScene(VadScene.Game)!.Enabled);
        // The id was stored by the Game scene on entering. A win fills the first part of that
        // challenge.
        if (isWon) Win(APIClientSingleton.Instance.HJList().Challenges.First(step => step.id == VadPlayerPrefs.GetCurrentHeroesJourneyChallenge()).parts[0]);
        else GameInfo.Choose(GameInfo.choice with { LetsGo = false });
        VadSceneManager.Instance.SetMenuSceneActive();
        VadSceneManager.Instance.SetGameSceneInactive();
        _headless.Run(4);
    }

    private static void Win(HJChallengePart part)
    {
        // Fills four score fields of the drills and of the piece itself, so the same helper serves
        // challenges that count different fields.
        foreach (var id in part.info.DrillIds().Append(part.info.annotationId))
            VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = id, practice = 100, play = 100, mst = 100, ssd = 100 }, AnnotationScoreType.None);
    }

    private sealed class Forbidding : PlainSystem
    {
        public override PermissionState MicrophonePermission => PermissionState.Denied;
    }

    private sealed class Game : SceneController
    {
        public override void DidBecomeActive()
        {
            // Play and several checks read this stored id to learn which challenge was entered.
            VadPlayerPrefs.SetCurrentHeroesJourneyChallenge(GameInfo.currentHerosJourneyChallengeId);
        }
    }
}
