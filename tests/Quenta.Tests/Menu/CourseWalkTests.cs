/*
 * Walks through the first three levels by pressing Enter again and again, for both instruments,
 * real and on the screen. The test fixes the order of the challenges from the map, then waits
 * until each unfinished one has been entered. WonGame stores the chosen id, writes full results
 * for it and returns to the menu, which must then offer the next one. The scores in VadPlayerPrefs
 * connect the two sides.
 */
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Lessons;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Tests.Content;

namespace Quenta.Tests.Menu;

/// <summary>A beginner who presses only what the program offers. A test double replaces the game, and always wins.</summary>
public sealed class CourseWalkTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();

    public CourseWalkTests()
    {
        Scenes.Register(nameof(VadScene.Menu), () => new MenuController());
        Scenes.Register(nameof(VadScene.Game), () => new WonGame());
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        NavigationInfo.displayView = NavigationInfo.View.HerosJourney;
    }

    private static HJ Map => APIClientSingleton.Instance.HJList();

    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
    }

    [Theory]
    [InlineData(Instrument.Guitar, false)]
    [InlineData(Instrument.Guitar, true)]
    [InlineData(Instrument.Piano, false)]
    [InlineData(Instrument.Piano, true)]
    public void Three_levels_can_be_completed_in_order(Instrument instrument, bool isVirtual)
    {
        // The instrument comes before the data and the menu, so that both are made for it.
        GameInfo.instrument = new PlayerInstrument(instrument, isVirtual);
        APIClientSingleton.Instance.SetData(Items.Shipped);
        Scenes.Add(nameof(VadScene.Menu));
        _headless.Step();
        VadSceneManager.Instance.SetMenuSceneActive();
        _headless.Run(1);

        // Kept as an array of ids, so that the expected order stays fixed while scores change.
        var way = new Course(Map, "").Stops.Where(stop => stop.Level <= 3).SelectMany(stop => stop.Challenges).Select(challenge => challenge.id).ToArray();
        foreach (var next in way)
        {
            var done = Done();
            // Trainers share exercises, so one challenge can complete another.
            if (done.Contains(next)) continue;
            // Presses Enter about every tenth of a second, for at most 20 seconds. Entering a
            // wrong challenge doesn't end the wait, but the message names the last one.
            Assert.True(_headless.RunUntil(() => Press() && VadPlayerPrefs.GetCurrentHeroesJourneyChallenge() == next, 20, .1), $"{next} was not offered, but {VadPlayerPrefs.GetCurrentHeroesJourneyChallenge()}");
            // What was complete before must still be: the first argument is the larger set.
            Assert.Subset(Done(), done);
            Assert.Contains(next, Done());
        }
        // With three levels done, the course must lead on to level 4.
        Assert.Equal(4, new Course(Map, way[^1]).Next?.level);
    }

    private static HashSet<string> Done() => [.. Map.Challenges.Where(challenge => challenge.IsCompleted()).Select(challenge => challenge.id)];

    /// <summary>Enter presses the offered button, wherever it is.</summary>
    private bool Press()
    {
        // Returns true so that the key press can stand in front of the condition that is being
        // waited for.
        _headless.Press(Key.Enter);
        return true;
    }

    /// <summary>Completes the chosen challenge and everything that follows, then returns to the menu.</summary>
    private sealed class WonGame : SceneController
    {
        public override void DidBecomeActive()
        {
            // Stored before the results, within the same call, so the test can check completion as
            // soon as it sees the id.
            VadPlayerPrefs.SetCurrentHeroesJourneyChallenge(GameInfo.currentHerosJourneyChallengeId);
            // A fixed seed gives the trainer the same exercises in each run.
            if (GameInfo.learn is { Trainer: not null } training) Train(new TrainerRun(training, GameInfo.choice.Mode, new Random(1)));
            else do
            {
                // Set up anew for each drill, because SelectNext changes the choice that the setup
                // is made from.
                var run = new RunState { Setup = ChosenRun.SetUp() };
                if (GameInfo.playMode == PlayMode.Drill) DrillChain.Keep(run);
                else VadPlayerPrefs.PatchAnnotationScore(ScoreRecords.OfSong(run, 100, 18000), AnnotationScoreType.SongPlay);
            }
            while (GameInfo.learn is null && GameInfo.playMode == PlayMode.Drill && DrillChain.SelectNext(out _));
            // Leaves the game after this method has returned, rather than switching scenes while
            // this one is still becoming active.
            Stage!.Post(() =>
            {
                VadSceneManager.Instance.SetMenuSceneActive();
                VadSceneManager.Instance.SetGameSceneInactive();
            });
        }

        private static void Train(TrainerRun run)
        {
            // The trainer hands out slides until none are left. Each round is finished as passed,
            // or it wouldn't move on as for a winner.
            while (run.NextSlides() is { Count: > 0 } slides)
            {
                // Search trainers also keep which notes were found, so passing alone would leave
                // their results incomplete. The condition is the same for all slides.
                foreach (var slide in slides.OfType<LearnSlideInteractive>().Where(_ => GameInfo.learn is { Trainer.Way: TrainerWay.Search }))
                    run.Results.Found(run.Exercise, slide.guitarConfig.notesAnnotationId);
                run.Finish(isPassed: true);
            }
        }
    }
}
