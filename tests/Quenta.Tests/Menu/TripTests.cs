/*
 * Plays whole sessions at random and checks that they can be left. For each seed a trip sets up an
 * Evening, starts a step of the course, and then does its deeds: presses, Escape, playing or
 * tuning. Before a deed, Arrive brings the menu back if the program has restarted, and
 * BecomesSilent sometimes checks the sound. At the end Leave is repeated until IsHome, and no
 * error may have been logged. Top decides for most helpers which view the player can reach.
 */
using System.Numerics;
using Quenta.Audio;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Tests.Game;
using Quenta.Ui;

namespace Quenta.Tests.Menu;

/// <summary>Players who press anything in the whole program, and play and tune in between. There must always be a way back to the menu, and the music must end with the exercise.</summary>
public sealed class TripTests
{
    private const int Deeds = 60;

    /// <summary>How often each control was pressed, by its text. The rarest comes next.</summary>
    private readonly Dictionary<string, int> _pressed = [];

    /// <summary>More on request. A trip takes as long as ten evenings.</summary>
    private static int Trips => int.TryParse(Environment.GetEnvironmentVariable("QUENTA_TEST_EVENINGS"), out var count) ? Math.Max(4, count / 10) : 4;

    /// <summary>
    /// Four trips are the least, because seeds 0 to 3 cover both instruments, each on and off the
    /// screen. Every further four seeds move on to another step of the course. A value of 120 gives
    /// 12 trips, while 30 or no number gives 4.
    /// </summary>
    [Fact]
    public void Every_trip_through_the_program_can_end_in_the_menu()
    {
        for (var seed = 0; seed < Trips; seed++)
        {
            var random = new Random(seed);
            using var evening = new Evening(new PlayerInstrument((Instrument)(seed / 2 % 2), IsOnScreen: seed % 2 == 1));
            var errors = ErrorLog.Count;
            // This empty scene does none of the work of starting, so Arrive has to do it.
            Scenes.Register(nameof(VadScene.Startup), () => new Scene());
            Scenes.Register(nameof(VadScene.Menu), () => new MenuController());
            Scenes.Register(nameof(VadScene.GameOverTraining), () => new TrainingGameOverController());
            Scenes.Register(nameof(VadScene.Tuner), () => new TunerController { IsCovered = true });
            VadPlayerPrefs.SetHasSeenTunerToday(true);
            NavigationInfo.displayView = NavigationInfo.View.HerosJourney;
            var steps = APIClientSingleton.Instance.HJList().Challenges.ToArray();
            VadPlayerPrefs.SetCurrentHeroesJourneyChallenge(steps[(1 + seed / 4) % steps.Length].id);
            VadSceneManager.Instance.LoadScene(VadScene.Startup);
            Arrive(evening.Stage);
            // The player starts a step of the course, and at first only listens.
            evening.Press(Key.Enter);
            evening.Stage.Run(25);
            for (var deed = 0; deed < Deeds; deed++)
            {
                Arrive(evening.Stage);
                // The seed and the deed are compared only to show up in the message of a failure.
                // The same seed gives the same random numbers again. The check itself lets time
                // pass.
                if (deed == 0 || random.Next(4) == 0) Assert.Equal((seed, deed, true), (seed, deed, BecomesSilent(evening)));
                Do(random, evening);
            }
            for (var tries = 0; tries < 40 && !IsHome(evening.Stage.Stage); tries++) Leave(evening.Stage);
            Assert.Equal((seed, true, errors), (seed, IsHome(evening.Stage.Stage), ErrorLog.Count));
            // Nothing of the last exercise may be left behind: no choice, no automatic start, no
            // open microphone.
            Assert.Equal((new Choice(), false, false), (GameInfo.choice, NavigationInfo.LetsGoAutoStart, evening.Guitar.IsRecording));
        }
    }

    /// <summary>
    /// The last view that is shown and traps the focus wins. Without one, the stage itself is on
    /// top, which is how the others tell that no dialog is open.
    /// </summary>
    private static View Top(Stage stage) => stage.All().LastOrDefault(static view => view is { IsShown: true, TrapsFocus: true }) ?? stage;

    private static bool IsHome(Stage stage) => Top(stage) == stage && Scenes.Find(nameof(VadScene.Tuner)) is null && Scenes.Find(nameof(VadScene.Menu)) is { Enabled: true };

    /// <summary>In the menu, during a pause, and while the highway waits, what still sounds soon ends, and nothing new begins.</summary>
    private static bool BecomesSilent(Evening evening)
    {
        var stage = evening.Stage.Stage;
        var waits = Top(stage) == stage && stage.Find<NotesController>() is { IsShown: true, RunState.isMoving: false };
        // Anywhere else sound is allowed, so there is nothing to check.
        if (!waits && !IsHome(stage) && Top(stage) is not PauseMenu) return true;
        // A teacher may finish a sentence.
        if (!evening.Stage.RunUntil(() => evening.IsSilent, 15)) return false;
        // Forgetting what was heard so far makes the next two seconds count alone.
        evening.Sounds.Clear();
        evening.Stage.Run(2);
        return evening.Sounds.Count == 0;
    }

    /// <summary>Some settings restart the program.</summary>
    private static void Arrive(Headless stage)
    {
        // Without this return, a call during normal play would load the menu again. It goes on
        // only if the startup scene is there or no scene is loaded.
        if (Scenes.Find(nameof(VadScene.Startup)) is null && Scenes.Loaded.Any()) return;
        stage.Step();
        VadPlayerPrefs.LoadInstrument();
        FrameTasks.Start(VadSceneManager.Instance.LoadMenuSceneIfNeeded());
        stage.Step();
        VadSceneManager.Instance.UnloadSceneAsync(VadScene.Startup);
        VadSceneManager.Instance.SetMenuSceneActive();
        stage.Run(1);
    }

    private static void Leave(Headless stage)
    {
        Arrive(stage);
        if (Top(stage.Stage) is PauseMenu) stage.Click(Localized.String("PAUSE_EXIT", "Exit"));
        else stage.Press(Key.Escape);
        stage.Run(1.5);
    }

    private void Do(Random random, Evening evening)
    {
        var stage = evening.Stage;
        // Draws 2 and 3 mean playing, but only with a tuner or an enabled game. Otherwise they
        // fall through to pressing a control, which 4 to 7 always do.
        switch (random.Next(8))
        {
            case 0:
                Impatience.Act(random, stage);
                break;
            case 1:
                stage.Press(Key.Escape);
                break;
            case 2 or 3 when Scenes.Find(nameof(VadScene.Tuner)) is not null:
                evening.Guitar.PlayOpenStrings(stage);
                break;
            case 2 or 3 when Scenes.Find(nameof(VadScene.Game)) is { Enabled: true }:
                evening.PlayUntil(() => Scenes.Find(nameof(VadScene.Game)) is not { Enabled: true }, random.Next(10));
                break;
            default:
                // The random part is below 1, so it only breaks ties: a control pressed once never
                // comes before one not yet pressed. With no control in reach MinBy gives null, and
                // the deed is only to wait.
                if (Controls(stage.Stage).MinBy(control => _pressed.GetValueOrDefault(Name(control)) + random.NextDouble()) is not { } rare) break;
                _pressed[Name(rare)] = _pressed.GetValueOrDefault(Name(rare)) + 1;
                Click(stage, rare);
                break;
        }
        stage.Run(random.NextDouble() * 1.5);
    }

    private static IEnumerable<Control> Controls(Stage stage) => Top(stage).All().OfType<Control>().Where(control =>
    {
        // A control counts only if its middle is on the stage, since that is where Click presses.
        var (x, y) = (Middle(control).X, Middle(control).Y);
        return control is { IsShown: true, Usable: true } && x > 0 && y > 0 && x < stage.Width && y < stage.Height;
    });

    /// <summary>
    /// Controls with the same text share one count. One without any text goes by its view's name.
    /// </summary>
    private static string Name(View view) => view.All().Select(inner => inner.Words).FirstOrDefault(words => !string.IsNullOrEmpty(words)) ?? view.Name;

    private static Vector2 Middle(View view) => view.ToStage(new Vector2(view.Size.Width, view.Size.Height) / 2);

    private static void Click(Headless stage, View view)
    {
        // The place is kept for the release, even if the view moves during the step.
        var place = Middle(view);
        stage.Stage.Input.Down(place);
        stage.Step();
        stage.Stage.Input.Up(place);
    }
}
