/*
 * Checks in which order scenes are switched on and off by VadSceneManager, and what is left after
 * a restart through Startup. The constructor registers factories whose controllers write to the
 * shared list _calls, so a test drives the manager and then compares that list. Loading is a
 * coroutine, which Run steps on the headless stage until it is finished.
 */
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Tests.Foundation;

public sealed class SceneManagerTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();
    private readonly List<string> _calls = [];
    /// <summary>
    /// Counts runs of the Game factory, which tells a scene that was kept from one that was made
    /// again.
    /// </summary>
    private int _gamesMade;

    public SceneManagerTests()
    {
        Scenes.Register("Menu", () => new Controller("menu", _calls));
        Scenes.Register("Game", () =>
        {
            _gamesMade++;
            return new Controller("game", _calls);
        });
        // A plain Scene writes nothing to _calls, so loading Startup leaves no trace there.
        Scenes.Register("Startup", () => new Scene());
    }

    private static VadSceneManager Manager => VadSceneManager.Instance;

    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
    }

    [Fact]
    public void The_next_scene_is_on_before_the_last_one_goes()
    {
        Run(Manager.LoadMenuSceneIfNeeded());
        // Loading the menu does not switch it on; "menu on" comes with SetMenuSceneActive.
        Assert.Empty(_calls);
        Manager.SetMenuSceneActive();
        Run(Manager.LoadGameScene());
        Manager.SetMenuSceneInactive();
        Assert.False(GameInfo.isLoadingMenuScene);
        Assert.Equal(["menu on", "menu active", "game on", "game active", "menu leaves", "menu off"], _calls);

        _calls.Clear();
        Run(Manager.LoadMenuSceneIfNeeded());
        Manager.SetMenuSceneActive();
        // The menu is already on when the game goes off. The game scene stays loaded, so the next
        // LoadGameScene switches the same one on again and _gamesMade remains 1.
        Manager.SetGameSceneInactive();
        Run(Manager.LoadGameScene());
        Assert.Equal(["menu on", "menu active", "game off", "game on", "game active"], _calls);
        Assert.Equal(1, _gamesMade);
    }

    [Fact]
    public void After_a_restart_the_old_scenes_count_as_gone()
    {
        Run(Manager.LoadGameScene());
        var manager = Manager;
        Manager.LoadScene(VadScene.Startup);
        // One step lets the scene change happen; clearing the list afterwards drops whatever the
        // change itself recorded.
        _headless.Step();
        _calls.Clear();
        Manager.SetMenuSceneActive();
        Manager.SetMenuSceneInactive();
        Manager.SetGameSceneActive();
        Manager.SetGameSceneInactive();
        Assert.Empty(_calls);
        Assert.Same(manager, Manager);

        Run(Manager.LoadGameScene());
        // The first game went with the restart, so the factory had to run a second time.
        Assert.Equal(2, _gamesMade);
        Assert.Equal(["Game", "Startup"], Scenes.Loaded.Select(scene => scene.Name));
    }

    /// <summary>
    /// Fails if RunUntil gives up before the routine is done, so the lines after a call can rely on
    /// a finished load.
    /// </summary>
    private void Run(System.Collections.IEnumerator routine)
    {
        var task = CoroutineSingleton.Instance.StartTask(routine);
        Assert.True(_headless.RunUntil(() => task.IsDone));
    }

    private sealed class Controller(string name, List<string> calls) : SceneController
    {
        public override void DidBecomeActive() => calls.Add(name + " active");

        public override void WillBecomeInactive() => calls.Add(name + " leaves");

        public override void SwitchOn()
        {
            base.SwitchOn();
            calls.Add(name + " on");
        }

        public override void SwitchOff()
        {
            base.SwitchOff();
            calls.Add(name + " off");
        }
    }
}
