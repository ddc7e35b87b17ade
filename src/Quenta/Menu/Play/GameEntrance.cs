using System.Collections;
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>Leads from the menu into the game. If something can't start, it says why, and the player stays in the menu.</summary>
public sealed class GameEntrance : View
{
    /// <summary>Long enough for the preview to fade out.</summary>
    private const float TimeToCover = .2f;

    private readonly SceneController _menu;
    private readonly UITransitionOverlay _cover;
    private readonly ContentPreview _preview;
    private readonly PermissionsPopup _permissions = new();
    private readonly MessagePopup _message = new();

    public GameEntrance(SceneController menu, UITransitionOverlay cover, ContentPreview preview)
    {
        (_menu, _cover, _preview) = (menu, cover, preview);
        Anchor = Anchor.Fill;
        Overflow = 0;
        Children = [_permissions, _message];
    }

    /// <summary>Switches to the on-screen instrument, for players without a microphone.</summary>
    public Action PlayOnScreen { init => _permissions.PlayOnScreen = value; }

    /// <summary>The game is loading. Other requests to start something are ignored.</summary>
    public bool IsLeaving { get; private set; }

    public void Enter(Choice choice)
    {
        // The scene runs the task, because the menu's views are switched off before it ends.
        if (!IsLeaving) _menu.StartTask(Leave(choice));
    }

    /// <summary>Opens the on-screen guitar without a piece.</summary>
    public void EnterFreely() => Enter(new Choice { IsFreePlay = true });

    /// <summary>Opens the results of a training.</summary>
    public void ShowTrainingResults()
    {
        if (!IsLeaving) _menu.StartTask(Results());
    }

    public void SayCantStart() => StartTask(_message.ShowMessage(
        Localized.String("MENU_CANT_START_TITLE", "This can't be played"),
        Localized.String("MENU_CANT_START_TEXT", "Something is missing. Please choose another piece."), messageType: MessagePopup.MessageType.Negative));

    private IEnumerator Leave(Choice choice)
    {
        IsLeaving = true;
        try
        {
            const VadPermission.Type microphone = VadPermission.Type.Microphone;
            if (!GameInfo.isVirtualInstrument) yield return PermissionsHandler.RequestPermission(microphone);
            if (GameInfo.isVirtualInstrument || PermissionsHandler.HasPermission(microphone)) yield return Load(choice);
            else _permissions.ShowWithPermissionType(microphone, Localized.String("MICROPHONE_PERMISSION_PLAY"));
        }
        finally
        {
            IsLeaving = false;
        }
    }

    private IEnumerator Results()
    {
        IsLeaving = true;
        try
        {
            _preview.Stop();
            yield return _cover.AnimateShow(TimeToCover);
            yield return VadSceneManager.Instance.AddSceneAsync(VadScene.GameOverTraining);
            if (VadSceneManager.GetScene(VadScene.GameOverTraining) is null) _cover.Hide();
            else VadSceneManager.Instance.SetMenuSceneInactive();
        }
        finally
        {
            IsLeaving = false;
        }
    }

    private IEnumerator Load(Choice choice)
    {
        var scenes = VadSceneManager.Instance;
        var isThere = false;
        try
        {
            GameInfo.Choose(choice);
            _preview.Stop();
            yield return _cover.AnimateShow(TimeToCover);
            Samples.ForgetUnused();
            SpareMemory.GiveBack();
            AudioController.StopMic();
            isThere = true;
            yield return scenes.LoadGameScene(failed: () => isThere = false);
        }
        finally
        {
            if (isThere)
            {
                scenes.SetMenuSceneInactive();
                ScreenSleepManager.Instance.SetSleepTimeoutToNever();
            }
            else
            {
                // Unload a game that failed to start, so that the next attempt creates a new one.
                GameInfo.Choose(new Choice());
                scenes.SetGameSceneInactive();
                scenes.UnloadSceneAsync(VadScene.Game);
                _cover.Hide();
                SayCantStart();
            }
        }
    }
}
