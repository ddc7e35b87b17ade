using System.Collections;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Whether the program may use the microphone.</summary>
public static class PermissionsHandler
{
    /// <summary>Also true if the player hasn't been asked: the system asks when the microphone is opened.</summary>
    public static bool HasPermission(VadPermission.Type type) => type == VadPermission.Type.Microphone
        && Device.System.MicrophonePermission is not (PermissionState.Denied or PermissionState.DeniedForGood);

    /// <summary>Does nothing, because a desktop asks by itself.</summary>
    public static IEnumerator RequestPermission(VadPermission.Type type)
    {
        yield break;
    }
}
