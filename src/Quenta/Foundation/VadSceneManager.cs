using System.Collections;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>The only place that loads, unloads and switches scenes.</summary>
public sealed class VadSceneManager : Singleton<VadSceneManager>
{
    private static readonly TimeSpan LongestStay = TimeSpan.FromHours(7);

    // Looked up each time: after a restart the old ones are gone.
    private static SceneController? menuController => GetScene(VadScene.Menu) as SceneController;

    private static SceneController? gameController => GetScene(VadScene.Game) as SceneController;

    /// <summary>Gives the player a way on when a scene can't be shown.</summary>
    public Action<VadScene>? Failed { get; set; }

    /// <summary>Empty for a value that is no scene.</summary>
    public static string NameForScene(VadScene scene) => Enum.GetName(scene) ?? "";

    public static Scene? GetScene(VadScene scene) => Scenes.Find(NameForScene(scene));

    /// <summary>Loads the menu, still switched off, unless it is there.</summary>
    public IEnumerator LoadMenuSceneIfNeeded()
    {
        yield return LoadBelow(VadScene.Menu);
        if (menuController is null) Failed?.Invoke(VadScene.Menu);
    }

    /// <summary>Loads the game unless it is there, and switches it on.</summary>
    /// <param name="failed">Called when it can't be shown, by who knows another way on.</param>
    public IEnumerator LoadGameScene(Action? failed = null)
    {
        yield return LoadBelow(VadScene.Game);
        if (SetGameSceneActive()) yield break;
        if (failed is null) Failed?.Invoke(VadScene.Game);
        else failed();
    }

    public void SetMenuSceneActive()
    {
        if (menuController is { } menu && !Open(menu)) Failed?.Invoke(VadScene.Menu);
    }

    public void SetMenuSceneInactive()
    {
        if (menuController is not { } menu) return;
        menu.WillBecomeInactive();
        menu.SwitchOff();
    }

    /// <summary>False when there is none, or none that can be shown.</summary>
    public bool SetGameSceneActive() => gameController is { } game && Open(game);

    /// <summary>The game isn't told: leaving it is its own doing.</summary>
    public void SetGameSceneInactive() => gameController?.SwitchOff();

    /// <summary>Loads a scene in place of all others; with <see cref="VadScene.Startup"/> the program begins anew.</summary>
    public void LoadScene(VadScene scene) => CoroutineSingleton.Instance.StartTask(Load(scene, Scenes.Replace(NameForScene(scene))));

    /// <summary>Whoever comes back after hours begins the day anew, on the course; false while the day goes on.</summary>
    /// <param name="since">When the player was last seen; null while he is there.</param>
    public bool RestartAfterHours(DateTime? since)
    {
        if (!(FrameTime.WallClock - since > LongestStay)) return false;
        NavigationInfo.displayView = NavigationInfo.View.HerosJourney;
        LoadScene(VadScene.Startup);
        return true;
    }

    /// <summary>Loads a scene on top of the others.</summary>
    public IEnumerator AddSceneAsync(VadScene scene) => Load(scene, Scenes.Add(NameForScene(scene)));

    /// <summary>Loads a scene that is seen when those above it have gone.</summary>
    public IEnumerator AddSceneBelow(VadScene scene) => Load(scene, Scenes.AddBelow(NameForScene(scene)));

    public SceneChange UnloadSceneAsync(VadScene scene) => Scenes.Remove(NameForScene(scene));

    private static bool Open(SceneController scene)
    {
        try
        {
            scene.SwitchOn();
            scene.DidBecomeActive();
            return true;
        }
        catch (Exception error)
        {
            ErrorLog.Write($"{scene.Name} can't be shown", error);
            return false;
        }
    }

    private IEnumerator Load(VadScene scene, SceneChange change)
    {
        yield return change;
        if (change.Scene is null) Failed?.Invoke(scene);
    }

    // The menu and the game lie below what opens on top of them, and below the start while that fades out.
    private static IEnumerator LoadBelow(VadScene scene)
    {
        if (GetScene(scene) is null) yield return Scenes.AddBelow(NameForScene(scene));
    }
}
