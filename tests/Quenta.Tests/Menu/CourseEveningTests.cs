/*
 * Plays steps of the course and watches which challenge is stored as the current one. The first
 * test goes from the map through a whole step and back, with the menu registered beside the game.
 * The other two stop early, to show that a challenge becomes current through playing or learning,
 * not through opening it. Evening and Pupil drive the program, and VadPlayerPrefs holds the stored
 * id.
 */
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Lessons;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Tests.Game;
using Quenta.Tests.Lessons;

namespace Quenta.Tests.Menu;

/// <summary>A step of the course in the real game, from the map through all its drills and back.</summary>
public sealed class CourseEveningTests
{
    [Theory]
    [InlineData(Instrument.Guitar, false, "exercises", SongDisplayType.Default)]
    [InlineData(Instrument.Guitar, false, "rhythm_song", SongDisplayType.RhythmSpeed)]
    [InlineData(Instrument.Guitar, true, "melody_song", SongDisplayType.Melody)]
    [InlineData(Instrument.Piano, true, "melody_song", SongDisplayType.MelodyMemory)]
    public void Results_count_on_the_map(Instrument instrument, bool isOnScreen, string type, SongDisplayType display)
    {
        using var evening = new Evening(new PlayerInstrument(instrument, isOnScreen));
        Scenes.Register(nameof(VadScene.Menu), () => new MenuController());
        // Otherwise the tuner could come before the map.
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        NavigationInfo.displayView = NavigationInfo.View.HerosJourney;
        // The type alone is not enough, because the display of the first part selects the variant.
        // First throws if the course has no such step above level 1.
        var step = APIClientSingleton.Instance.HJList().Challenges.First(challenge => challenge.level > 1 && challenge.challengeType == type && challenge.parts[0].songDisplayType == display);
        VadPlayerPrefs.SetCurrentHeroesJourneyChallenge(step.id);
        FrameTasks.Start(VadSceneManager.Instance.LoadMenuSceneIfNeeded());
        evening.Stage.Step();
        VadSceneManager.Instance.SetMenuSceneActive();
        evening.Stage.Run(1);

        evening.Press(Key.Enter);
        evening.Stage.Run(1);
        // The menu being enabled again is the sign that the step is over. The limit of 1200 rounds
        // keeps a step that never ends from hanging the test.
        for (var seconds = 0; seconds < 1200 && !VadSceneManager.GetScene(VadScene.Menu)!.Enabled; seconds++)
        {
            // Go, after the demonstration; and from the results back to the course.
            if (evening.Stage.Stage.FindWords("Level Up") is not null) evening.Stage.Click("Level Up");
            else if (seconds % 5 == 0) evening.Press(Key.Enter);
            // The condition is never true, so the player keeps playing for the whole second.
            evening.PlayUntil(() => false, 1);
        }
        evening.Stage.Run(5);
        Assert.Contains(APIClientSingleton.Instance.HJList().Challenges, challenge => challenge.id == step.id && challenge.IsCompleted());
        // Completing the step isn't enough: the choice must also have moved on, with the next card
        // open.
        Assert.NotEqual(step.id, GameInfo.currentHerosJourneyChallengeId);
        Assert.True(evening.Stage.Stage.Find<SelectedContentViewPopup>()!.ContentViewIsActive());
    }

    [Fact]
    public void Just_looking_at_a_challenge_does_not_change_the_current_one()
    {
        using var evening = new Evening();
        VadPlayerPrefs.SetCurrentHeroesJourneyChallenge("here");
        GameInfo.Choose(new Choice { ChallengeId = "later" });
        // The choice already names "later", but opening the game must leave the stored id alone
        // until some playing has been done.
        evening.Choose("song.2268.annotation.0", PlayMode.Play);
        evening.Stage.Run(5);
        Assert.Equal("here", VadPlayerPrefs.GetCurrentHeroesJourneyChallenge());
        Assert.True(evening.PlayUntil(() => VadPlayerPrefs.GetCurrentHeroesJourneyChallenge() == "later", 30));
    }

    [Fact]
    public void Just_watching_the_film_of_a_lesson_does_not_change_the_current_challenge()
    {
        using var pupil = new Pupil();
        // The lesson must start with a film, or there would be nothing to watch before the first
        // exercise.
        var lesson = Pupil.Lessons.Last(lesson => lesson.learn!.slides is [LearnSlideVideo, ..]);
        pupil.Open(lesson);
        // Waits for the first page that is not a film. Until then the stored id must stay empty,
        // and learning on must then set it.
        Assert.True(pupil.Stage.RunUntil(() => pupil.Page is not (null or LearnVideoPage), 60));
        Assert.Equal("", VadPlayerPrefs.GetCurrentHeroesJourneyChallenge());
        Assert.True(pupil.LearnUntil(() => VadPlayerPrefs.GetCurrentHeroesJourneyChallenge() == lesson.id, 60));
    }
}
