using System.Collections;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Whether the program may listen.</summary>
public static class PermissionsHandler
{
    /// <summary>True also while nobody was asked: the system asks when the microphone is opened.</summary>
    public static bool HasPermission(VadPermission.Type type) => type == VadPermission.Type.Microphone
        && Device.System.MicrophonePermission is not (PermissionState.Denied or PermissionState.DeniedForGood);

    /// <summary>A desktop has no question to wait for.</summary>
    public static IEnumerator RequestPermission(VadPermission.Type type)
    {
        yield break;
    }
}
