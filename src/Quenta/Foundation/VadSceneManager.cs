using System.Collections;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>The only place that loads, unloads and switches scenes.</summary>
public sealed class VadSceneManager : Singleton<VadSceneManager>
{
    private static readonly TimeSpan LongestStay = TimeSpan.FromHours(7);

    // Looked up each time, because a restart replaces the scenes.
    private static SceneController? menuController => GetScene(VadScene.Menu) as SceneController;

    private static SceneController? gameController => GetScene(VadScene.Game) as SceneController;

    /// <summary>Offers the player a way to continue when a scene can't be shown.</summary>
    public Action<VadScene>? Failed { get; set; }

    /// <summary>Empty for an invalid value.</summary>
    public static string NameForScene(VadScene scene) => Enum.GetName(scene) ?? "";

    public static Scene? GetScene(VadScene scene) => Scenes.Find(NameForScene(scene));

    /// <summary>Loads the menu if necessary; it stays switched off.</summary>
    public IEnumerator LoadMenuSceneIfNeeded()
    {
        yield return LoadBelow(VadScene.Menu);
        if (menuController is null) Failed?.Invoke(VadScene.Menu);
    }

    /// <summary>Loads the game if necessary, and switches it on.</summary>
    /// <param name="failed">Called if the game can't be shown; replaces <see cref="Failed"/>.</param>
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

    /// <summary>False if there is no game, or it can't be shown.</summary>
    public bool SetGameSceneActive() => gameController is { } game && Open(game);

    /// <summary>Switches the game off without notifying it, because the game itself requests this.</summary>
    public void SetGameSceneInactive() => gameController?.SwitchOff();

    /// <summary>Replaces all scenes with this one. <see cref="VadScene.Startup"/> restarts the program.</summary>
    public void LoadScene(VadScene scene) => CoroutineSingleton.Instance.StartTask(Load(scene, Scenes.Replace(NameForScene(scene))));

    /// <summary>Restarts the program, on the course, if the player has been away for hours; false otherwise.</summary>
    /// <param name="since">When the player was last seen; null if the player never left.</param>
    public bool RestartAfterHours(DateTime? since)
    {
        if (!(FrameTime.WallClock - since > LongestStay)) return false;
        NavigationInfo.displayView = NavigationInfo.View.HerosJourney;
        LoadScene(VadScene.Startup);
        return true;
    }

    /// <summary>Loads a scene on top of the others.</summary>
    public IEnumerator AddSceneAsync(VadScene scene) => Load(scene, Scenes.Add(NameForScene(scene)));

    /// <summary>Loads a scene that becomes visible when those above it are gone.</summary>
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

    // The menu and the game are below scenes that open on top of them, and below the opening screen while it fades out.
    private static IEnumerator LoadBelow(VadScene scene)
    {
        if (GetScene(scene) is null) yield return Scenes.AddBelow(NameForScene(scene));
    }
}
