using System.Collections;
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>The way to the tuner and back. The tuner lies on top of the menu, which arrives anew afterwards.</summary>
public sealed class TunerVisit(MenuController menu, UITransitionOverlay cover)
{
    private const float TimeToFade = .3f;
    private const int SecondsAwake = 5;

    private FrameTask? _coming;
    private FrameTask? _leaving;

    public void ShowTuner()
    {
        if (_coming is { IsDone: false } || _leaving is { IsDone: false }) return;
        VadFirebase.LogEvent("menu_show_tuner");
        _coming = menu.StartTask(LoadTuner());
    }

    private void HideTuner()
    {
        if (_leaving is null or { IsDone: true }) _leaving = menu.StartTask(UnloadTuner());
    }

    private IEnumerator LoadTuner()
    {
        ScreenSleepManager.Instance.SetSleepTimeoutToNever();
        yield return cover.AnimateShow(TimeToFade);
        // On the first arrival of the day the opening picture is still there.
        yield return Wait.Until(() => VadSceneManager.GetScene(VadScene.Startup) is null);
        yield return VadSceneManager.Instance.AddSceneAsync(VadScene.Tuner);
        if (VadSceneManager.GetScene(VadScene.Tuner) is not TunerController tuner)
        {
            Arrive();
            yield break;
        }
        menu.canvas.Active = false;
        tuner.backButtonAction = HideTuner;
        yield return tuner.FadeInScene(TimeToFade);
    }

    private IEnumerator UnloadTuner()
    {
        yield return _coming;
        if (VadSceneManager.GetScene(VadScene.Tuner) is TunerController tuner) yield return tuner.FadeOutScene(TimeToFade);
        menu.canvas.Active = true;
        yield return VadSceneManager.Instance.UnloadSceneAsync(VadScene.Tuner);
        if (NavigationInfo.LetsGo) VadFirebase.LogEvent("tuner_start_lets_go");
        Arrive();
        ScreenSleepManager.Instance.SetSleepTimeoutToSystem(SecondsAwake);
    }

    private void Arrive()
    {
        // A new day may have begun meanwhile, and would begin with the tuner again.
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        menu.DidBecomeActive();
    }
}
