namespace Quenta.Foundation;

/// <summary>How long a sound takes out of the program and back into it, in seconds.</summary>
public static partial class GameInfo
{
    /// <summary>From playing a sample until it leaves the loudspeaker.</summary>
    public static float outputDelay = 0.025f;

    /// <summary>From a sound until its detection.</summary>
    public static float inputDelay = 0.175f;

    /// <summary>The measured way around: out and in.</summary>
    public static float totaDelay = 0.2f;

    /// <summary>The delay known for this device, in seconds despite the name; not above 0 when there is none.</summary>
    public static float localDetectionDelayMS = -1;

    public static bool needDetectionMeasurement;

    /// <summary>The whole way around; 0 in instant-pause mode unless the real one is asked for.</summary>
    public static float GetTotalDelayTime(bool forceRealDelay) =>
        isInstantPauseMode && !forceRealDelay ? 0 : inputDelay + outputDelay;

    /// <summary>From playing a sample to detecting the player's answer to it.</summary>
    public static float GetOutputToInputDelay() => isInstantPauseMode ? 0 : outputDelay + GetDetectionDelay();

    public static float GetDetectionDelay() =>
        isInstantPauseMode || isVirtualGuitarMode || isVirtualPianoMode ? 0 : inputDelay;
}
