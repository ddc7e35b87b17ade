using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>Says that the program may not use the microphone or the camera, and where to allow it.</summary>
public sealed class PermissionsPopup : SmallPopup
{
    private VadPermission.Type _type;

    public PermissionsPopup() : base(new SoundingSign(Icon.Microphone, Look.String))
    {
        Controls =
        [
            new PushButton(Localized.String("PERMISSIONS_POPUP_ALLOW", "Allow")) { Clicked = OnSettingsButtonPressed },
            new QuietButton(Localized.String("PERMISSIONS_POPUP_LATER", "Not now")) { Ground = Ground.Panel, Clicked = OnCloseButtonPressed },
        ];
    }

    public void ShowWithPermissionType(VadPermission.Type type, string description)
    {
        _type = type;
        Title = Localized.String(type == VadPermission.Type.Camera ? "PERMISSIONS_POPUP_CAMERA" : "PERMISSIONS_POPUP_MICROPHONE");
        Text = description;
        Log("show");
        ShowAnimated();
    }

    public override void OnCloseButtonPressed()
    {
        Log("close");
        HideAnimated();
    }

    private void OnSettingsButtonPressed()
    {
        Log("settings");
        // The system asks again, or stays silent where the player has to look into its settings.
        StartTask(PermissionsHandler.RequestPermission(_type));
        HideAnimated();
    }

    private void Log(string what) => VadFirebase.LogEvent("permissions_popup_" + what, "permission_type", _type.ToString());
}
