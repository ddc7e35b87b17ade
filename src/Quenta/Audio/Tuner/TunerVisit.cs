using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Audio;

/// <summary>Leads from a page to the tuner and back.</summary>
public static class TunerVisit
{
    private const float TimeToFade = .3f;

    /// <summary>Ends when the tuner has closed, or couldn't open. The page is still covered then.</summary>
    /// <param name="showPage">Hides the page below the tuner, and shows it again.</param>
    /// <param name="go">What the tuner's Go does before it returns to the page.</param>
    public static IEnumerator Begin(UITransitionOverlay cover, Action<bool> showPage, Action? go = null)
    {
        yield return cover.AnimateShow(TimeToFade);
        // The first time each day, the splash screen may still be visible.
        yield return Wait.Until(() => VadSceneManager.GetScene(VadScene.Startup) is null);
        yield return VadSceneManager.Instance.AddSceneAsync(VadScene.Tuner);
        if (VadSceneManager.GetScene(VadScene.Tuner) is not TunerController tuner) yield break;
        var isLeaving = false;
        tuner.backButtonAction = () => isLeaving = true;
        tuner.goAction = go;
        showPage(false);
        yield return tuner.FadeInScene(TimeToFade);
        yield return Wait.Until(() => isLeaving);
        // The menu must not open it again, even if a new day has begun in the meantime.
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        yield return tuner.FadeOutScene(TimeToFade);
        showPage(true);
        yield return VadSceneManager.Instance.UnloadSceneAsync(VadScene.Tuner);
    }
}
