using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>Says that the program may not use the microphone or the camera, or that there is no microphone.</summary>
public sealed class PermissionsPopup : SmallPopup
{
    private readonly PushButton _answer = new();
    private readonly QuietButton _later = new(Localized.String("PERMISSIONS_POPUP_LATER", "Not now")) { Ground = Ground.Panel };
    private VadPermission.Type _type;

    public PermissionsPopup() : base(new SoundingSign(Icon.Microphone, Look.String))
    {
        _later.Clicked = OnCloseButtonPressed;
        Controls = [_answer, _later];
    }

    /// <summary>Continues without a microphone; null if that isn't possible.</summary>
    public Action? PlayOnScreen { get; set; }

    public void ShowWithPermissionType(VadPermission.Type type, string description)
    {
        _type = type;
        // Without a microphone, there is nothing to allow.
        var isMissing = type == VadPermission.Type.Microphone && Device.Microphone.Devices.Count == 0;
        Title = Localized.String(isMissing ? "TUNER_NO_MICROPHONE" : type == VadPermission.Type.Camera ? "PERMISSIONS_POPUP_CAMERA" : "PERMISSIONS_POPUP_MICROPHONE");
        Text = isMissing ? Localized.String("TUNER_NO_MICROPHONE_HELP") : description;
        (_answer.Text, _answer.Clicked) = ((string, Action))(!isMissing ? (Localized.String("PERMISSIONS_POPUP_ALLOW", "Allow"), OnSettingsButtonPressed)
            : PlayOnScreen is not null ? (Localized.String("ONBOARDING_PLAY_ON_SCREEN", "Play on the screen"), OnScreenButtonPressed)
            : (Localized.String("MESSAGE_POPUP_CLOSE", "OK"), OnCloseButtonPressed));
        _later.Active = !isMissing || PlayOnScreen is not null;
        Log("show");
        ShowAnimated();
    }

    public override void OnCloseButtonPressed()
    {
        Log("close");
        HideAnimated();
    }

    private void OnScreenButtonPressed()
    {
        Log("on_screen");
        HideAnimated();
        PlayOnScreen!();
    }

    private void OnSettingsButtonPressed()
    {
        Log("settings");
        // The system asks again, or does nothing if the player has to change its settings.
        StartTask(PermissionsHandler.RequestPermission(_type));
        HideAnimated();
    }

    private void Log(string what) => VadFirebase.LogEvent("permissions_popup_" + what, "permission_type", _type.ToString());
}
