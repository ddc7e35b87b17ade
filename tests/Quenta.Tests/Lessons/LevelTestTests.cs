/*
 * Checks the test that finds a player's level, first the rules of LevelTest alone and then whole
 * runs in the game scene. The first tests drive LevelTest's clock by hand with Step and TryAgain.
 * The others let a Pupil open the test through Open, play pages until Level reports the wanted
 * one, and then time out, quit or leave. What counts afterwards is what VadPlayerPrefs has stored
 * and which level Course offers next.
 */
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Lessons;
using Quenta.Platform;

namespace Quenta.Tests.Lessons;

public class LevelTestTests
{
    /// <summary>
    /// The first attempt ends between 10.9 and 11.1 seconds, a repeated one between 8.9 and 9.1, so
    /// the first has about two seconds more. After a time-out, Step reports nothing further until
    /// TryAgain restarts the clock.
    /// </summary>
    [Fact]
    public void The_first_attempt_has_time_to_read_the_chords()
    {
        var test = new LevelTest(level: 3, steps: 4);

        Assert.False(test.Step(10.9));
        Assert.True(test.Step(.2));
        Assert.False(test.Step(1));
        test.TryAgain();
        Assert.False(test.Step(8.9));
        Assert.True(test.Step(.2));
        Assert.Equal(2, test.TimeOuts);
    }

    [Theory]
    [InlineData(4, false)]
    [InlineData(5, true)]
    public void A_player_who_needs_many_attempts_has_reached_the_last_page(int timeOuts, bool expected)
    {
        var test = new LevelTest(level: 3, steps: 4);
        for (var i = 0; i < timeOuts; i++)
        {
            // Sixty seconds is far beyond the limit, so each round adds exactly one time-out. The
            // fifth makes the current page the last.
            test.Step(60);
            test.TryAgain();
        }
        Assert.Equal(expected, test.IsLastPage);
    }

    /// <summary>
    /// Level 0 is the first page of the test, but the lowest level that can be found is 1.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 1)]
    [InlineData(6, 6)]
    public void Every_page_has_a_level(int level, int expected) => Assert.Equal(expected, new LevelTest(level, steps: 1).LevelFound);

    [Fact]
    public void A_player_can_be_too_slow_try_again_and_quit()
    {
        using var pupil = new Pupil();
        Open(pupil);
        Assert.True(pupil.LearnUntil(() => Level(pupil) == 3, 60));
        // Reaching page 3 stores 2, the level of the page just completed. The page still open
        // doesn't count.
        Assert.Equal(2, VadPlayerPrefs.GetUserAssessmentLevel());

        pupil.Stage.Run(1);
        // One semitone above the expected note is a wrong note, which brings up the advice.
        pupil.Play(((LearnTestPage)pupil.Page!).Walk!.Current.FirstPitch + 1);
        Assert.True(IsAdvised());
        // Together with the second above, this passes the 11 seconds of a first attempt, so the
        // page now waits for a decision.
        pupil.Stage.Run(12);
        // Time doesn't go on, and chords don't count, until the player has decided.
        Strum(pupil);
        pupil.Stage.Click("Try again");
        pupil.Stage.Run(1);
        Assert.Equal((0, false), (((LearnTestPage)pupil.Page!).Walk!.Count, IsAdvised()));
        Assert.True(pupil.LearnUntil(() => Level(pupil) == 4, 60));
        Assert.Equal(3, VadPlayerPrefs.GetUserAssessmentLevel());

        // The page of level 4 times out, and quitting there leaves 3, the last level passed, as
        // the result.
        pupil.Stage.Run(15);
        pupil.Stage.Click("Quit");
        pupil.Stage.Run(2);
        Assert.IsType<LearnQuestionPage>(pupil.Page);
        Assert.NotNull(pupil.Stage.Stage.FindWords("3"));
        Assert.Equal(3, VadPlayerPrefs.GetUserAssessmentLevel());

        bool IsAdvised() => pupil.Page!.Find<LessonAdvice>()!.Text != "";
    }

    [Fact]
    public void A_test_that_was_left_starts_at_its_first_page_again()
    {
        using var pupil = new Pupil();
        Open(pupil);
        Assert.True(pupil.LearnUntil(() => Level(pupil) == 2, 60));
        pupil.Leave();
        pupil.Stage.RunUntil(() => pupil.Lesson is null, 10);

        Open(pupil);
        // The slide index is 0 although the pupil had reached level 2: leaving keeps no place in
        // the test.
        Assert.Equal(0, pupil.Page!.learnSlide.index);
    }

    [Fact]
    public void On_the_on_screen_guitar_the_level_is_shown_but_changes_nothing()
    {
        using var pupil = new Pupil(isVirtual: true);
        Open(pupil);
        Assert.True(pupil.LearnUntil(() => Level(pupil) == 3, 60));
        pupil.Stage.Run(40);
        pupil.Stage.Click("Quit");
        pupil.Stage.Run(2);

        Assert.NotNull(pupil.Stage.Stage.FindWords("2"));
        Assert.Equal("", VadPlayerPrefs.GetCurrentHeroesJourneyChallenge());
        // The stored level is read with the real guitar chosen again, so the 0 shows that the run
        // on the screen left nothing there.
        VadPlayerPrefs.SetIsVirtualInstrument(false);
        Assert.Equal(0, VadPlayerPrefs.GetUserAssessmentLevel());
    }

    /// <summary>
    /// Level 4 is stored beforehand. A chosen song of level 8 outweighs it only if the song has a
    /// score; a song that was merely selected doesn't, and neither does one of level 1.
    /// </summary>
    [Theory]
    [InlineData(1, false, 4)]
    [InlineData(8, false, 4)]
    [InlineData(8, true, 8)]
    public void The_course_continues_at_the_level_found_unless_the_player_is_beyond_it(int level, bool hasPlayed, int expected)
    {
        using var pupil = new Pupil();
        var song = APIClientSingleton.Instance.HJList().Challenges.First(challenge => challenge.level == level && challenge.challengeType == "melody_song");
        VadPlayerPrefs.SetCurrentHeroesJourneyChallenge(song.id);
        if (hasPlayed) VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = song.parts[0].song.Annotations[0].Id, play = 100 }, AnnotationScoreType.SongPlay);
        VadPlayerPrefs.SetUserAssessmentLevel(4);

        Open(pupil);
        pupil.LearnUntil(() => Level(pupil) == 0, 10);
        // Letting the first page time out brings up the Quit button. This page alone would find
        // level 1, so the expected 4 comes from the stored level.
        pupil.Stage.Run(15);
        pupil.Stage.Click("Quit");
        pupil.Stage.Run(2);

        Assert.Equal(expected, new Course(APIClientSingleton.Instance.HJList(), VadPlayerPrefs.GetCurrentHeroesJourneyChallenge()).Next!.level);
    }

    [Fact]
    public void A_test_on_the_course_moves_the_player_on()
    {
        using var pupil = new Pupil();
        Open(pupil);
        // The test was opened without a step of the course, so the step is put into the current
        // choice while the lesson runs, before its end reads it.
        GameInfo.Choose(GameInfo.choice with { ChallengeId = APIClientSingleton.Instance.HJList().levels[0].plus[0].id });
        Assert.True(pupil.LearnUntil(() => pupil.Lesson is null, 120));
        Assert.Equal(6, new Course(APIClientSingleton.Instance.HJList(), VadPlayerPrefs.GetCurrentHeroesJourneyChallenge()).Next!.level);
    }

    private static void Open(Pupil pupil)
    {
        FrameTasks.Start(DirectPlay.Open("HJChallengeForLearnAssessmentTest"));
        pupil.Stage.RunUntil(() => pupil.Page is not null);
    }

    /// <summary>
    /// Null while no test page is open, between pages and on completed pages. A comparison with a
    /// number is then false, so LearnUntil keeps going.
    /// </summary>
    private static int? Level(Pupil pupil) => pupil.Page is LearnTestPage { isCompleted: false, learnSlide: LearnSlideInteractive slide } ? slide.assessmentLevel : null;

    private static void Strum(Pupil pupil)
    {
        // Each note is sent as a detection of its own, one right after the other, without a frame
        // between them.
        foreach (var note in ((LearnTestPage)pupil.Page!).Walk!.Current.Notes) pupil.Play(note.pitchNumber);
    }
}
