namespace Quenta.Foundation;

/// <summary>How long a sound takes from the program through loudspeaker and microphone back to the program, in seconds.</summary>
public static partial class GameInfo
{
    /// <summary>From playing a sample until it leaves the loudspeaker.</summary>
    public const float outputDelay = 0.025f;

    /// <summary>From a sound until the program detects it.</summary>
    public static float inputDelay { get; private set; } = 0.175f;

    /// <summary>The known delay of this device model, in seconds despite the name; 0 or less if there is none.</summary>
    public static float localDetectionDelayMS { get; private set; } = -1;

    public static bool needDetectionMeasurement { get; private set; }

    /// <summary>Sets the known delay of this device model, in seconds.</summary>
    public static void SetLocalDetectionDelay(float seconds) => localDetectionDelayMS = seconds;

    /// <summary>Sets the measured total delay, in seconds.</summary>
    public static void SetDelayNumbers(float newTotalDelay) => inputDelay = newTotalDelay - outputDelay;

    /// <summary>
    /// Uses the delay measured on this machine, or else the one known for its model. Returns it in milliseconds, or -1 if it has to
    /// be measured first.
    /// </summary>
    public static int LoadInputDelay(string source)
    {
        var measured = VadPlayerPrefs.GetInputDelay(source);
        if (measured > 0)
        {
            SetDelayNumbers(measured / 1000f);
            VadPlayerPrefs.SetHasForcedMeasureDetectionDelay(false);
            needDetectionMeasurement = false;
            return measured;
        }
        needDetectionMeasurement = localDetectionDelayMS <= 0 || VadPlayerPrefs.HasForcedMeasureDetectionDelay();
        if (needDetectionMeasurement) return -1;
        SetDelayNumbers(localDetectionDelayMS);
        return (int)(localDetectionDelayMS * 1000f);
    }

    /// <summary>The total of output and input.</summary>
    public static float GetTotalDelayTime() => inputDelay + outputDelay;
}
