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

    /// <summary>Empty for a value that is no scene.</summary>
    public static string NameForScene(VadScene scene) => Enum.GetName(scene) ?? "";

    public static Scene? GetScene(VadScene scene) => Scenes.Find(NameForScene(scene));

    /// <summary>Loads the menu, still switched off, unless it is there.</summary>
    public IEnumerator LoadMenuSceneIfNeeded() => LoadBelow(VadScene.Menu);

    /// <summary>Loads the game unless it is there, and switches it on.</summary>
    public IEnumerator LoadGameScene()
    {
        yield return LoadBelow(VadScene.Game);
        SetGameSceneActive();
    }

    public void SetMenuSceneActive()
    {
        if (menuController is not { } menu) return;
        menu.SwitchOn();
        menu.DidBecomeActive();
        Scenes.SetActive(menu);
    }

    public void SetMenuSceneInactive()
    {
        if (menuController is not { } menu) return;
        menu.WillBecomeInactive();
        menu.SwitchOff();
    }

    public void SetGameSceneActive()
    {
        GameInfo.isLoadingMenuScene = false;
        if (gameController is not { } game) return;
        game.SwitchOn();
        game.DidBecomeActive();
        Scenes.SetActive(game);
    }

    /// <summary>The game isn't told: leaving it is its own doing.</summary>
    public void SetGameSceneInactive()
    {
        GameInfo.isLoadingMenuScene = true;
        gameController?.SwitchOff();
    }

    /// <summary>Loads a scene in place of all others; with <see cref="VadScene.Startup"/> the program begins anew.</summary>
    public void LoadScene(VadScene scene) => Scenes.Replace(NameForScene(scene));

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
    public IEnumerator AddSceneAsync(VadScene scene, bool setActive)
    {
        var change = Scenes.Add(NameForScene(scene));
        yield return change;
        if (setActive) Scenes.SetActive(change.Scene);
    }

    public SceneChange UnloadSceneAsync(VadScene scene) => Scenes.Remove(NameForScene(scene));

    // The menu and the game lie below what opens on top of them, and below the start while that fades out.
    private static IEnumerator LoadBelow(VadScene scene)
    {
        if (GetScene(scene) is not null) yield break;
        var change = Scenes.Add(NameForScene(scene));
        yield return change;
        if (change.Scene is { Parent: { } parent } loaded) parent.Insert(0, loaded);
    }
}
