using Quenta.Foundation;
using Quenta.Game;
using Quenta.Lessons;
using Quenta.Platform;

namespace Quenta.Tests.Lessons;

public class LevelTestTests
{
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
            test.Step(60);
            test.TryAgain();
        }
        Assert.Equal(expected, test.IsLastPage);
    }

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
        Assert.Equal(2, VadPlayerPrefs.GetUserAssessmentLevel());

        pupil.Stage.Run(13);
        // Time doesn't go on, and chords don't count, until the player has decided.
        Strum(pupil);
        pupil.Stage.Click("Try again");
        pupil.Stage.Run(1);
        Assert.Equal(0, ((LearnTestPage)pupil.Page!).Walk!.Count);
        Assert.True(pupil.LearnUntil(() => Level(pupil) == 4, 60));
        Assert.Equal(3, VadPlayerPrefs.GetUserAssessmentLevel());

        pupil.Stage.Run(15);
        pupil.Stage.Click("Quit");
        pupil.Stage.Run(2);
        Assert.IsType<LearnQuestionPage>(pupil.Page);
        Assert.NotNull(pupil.Stage.Stage.FindWords("3"));
        Assert.Equal(3, VadPlayerPrefs.GetUserAssessmentLevel());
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
        Assert.Equal(0, pupil.Page!.learnSlide.index);
    }

    private static void Open(Pupil pupil)
    {
        FrameTasks.Start(DirectPlay.Open("HJChallengeForLearnAssessmentTest"));
        pupil.Stage.RunUntil(() => pupil.Page is not null);
    }

    private static int? Level(Pupil pupil) => pupil.Page is LearnTestPage { isCompleted: false, learnSlide: Quenta.Content.LearnSlideInteractive slide } ? slide.assessmentLevel : null;

    private static void Strum(Pupil pupil)
    {
        foreach (var note in ((LearnTestPage)pupil.Page!).Walk!.Current.Notes) pupil.Play(note.pitchNumber);
    }
}
