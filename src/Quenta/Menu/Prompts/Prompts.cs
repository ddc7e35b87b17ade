using System.Collections;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>Messages and questions on arrival in the menu, one after the other. If the version is too old, nothing else follows.</summary>
internal sealed class Prompts : View
{
    private readonly Action _restart;
    private readonly Action _letsGo;
    private readonly Action<TrainerItem> _train;

    /// <summary>The player may know only older versions. All others have answered these questions at their first start.</summary>
    private readonly bool _isOldPlayer = VadPlayerPrefs.HasResults();
    private bool _isTooOld;

    /// <param name="restart">Restarts the program, for another instrument.</param>
    /// <param name="letsGo">Starts the next challenge of the course.</param>
    public Prompts(Action restart, Action letsGo, Action<TrainerItem> train)
    {
        (_restart, _letsGo, _train) = (restart, letsGo, train);
        Anchor = Anchor.Fill;
        Overflow = 0;
    }

    private static bool IsNewVersionWanted => VadFirebase.NeedAppUpdate() && VadPlayerPrefs.LastShownUpdatePopupVersion() < VadFirebase.updateAppVersion;

    public IEnumerator Show()
    {
        RefuseOldVersion();
        if (_isTooOld) yield break;
        var hasJustLoggedIn = GameInfo.showSelectInstrument;
        if (hasJustLoggedIn)
        {
            GameInfo.showSelectInstrument = false;
            yield return Ask(new SelectInstrumentPopup(_restart), static popup => popup.Ask());
        }
        if (IsNewVersionWanted)
        {
            VadPlayerPrefs.SetLastShownUpdatePopupVersion(VadFirebase.updateAppVersion!);
            yield return Ask(new AppUpdatePopup(), static popup => popup.StartTask(popup.ShowWithUpdateUrl(VadFirebase.updateAppUrl)));
        }
        var hasQuestions = _isOldPlayer || hasJustLoggedIn;
        if (hasQuestions && NeverSeenGameModePopup.IsWanted) yield return Ask(new NeverSeenGameModePopup(_restart), static popup => popup.Ask());
        else if (hasQuestions && NeverSeenLetsGoPopup.IsWanted) yield return Ask(new NeverSeenLetsGoPopup(_letsGo), static popup => popup.Ask());
        else if (PromoteTrainerPopup.IsWanted) yield return Ask(new PromoteTrainerPopup(_train), static popup => popup.Ask());
    }

    /// <summary>If this version is no longer supported, says so, in a popup that can't be closed.</summary>
    public void RefuseOldVersion()
    {
        if (_isTooOld || !VadFirebase.NeedForceUpdate()) return;
        _isTooOld = true;
        Add(new ForceUpdatePopup()).ShowWithUpdateUrl(VadFirebase.updateAppUrl);
    }

    private IEnumerator Ask<T>(T popup, Action<T> show) where T : VadPopup
    {
        try
        {
            show(Add(popup));
            yield return Wait.Until(() => !popup.isShowing);
        }
        finally
        {
            // Even if the answer leaves the menu before the popup is closed.
            popup.Destroy();
        }
    }
}
