namespace Quenta.Foundation;

/// <summary>How long a sound takes out of the program and back into it, in seconds.</summary>
public static partial class GameInfo
{
    /// <summary>From playing a sample until it leaves the loudspeaker.</summary>
    public const float outputDelay = 0.025f;

    /// <summary>From a sound until its detection.</summary>
    public static float inputDelay { get; private set; } = 0.175f;

    /// <summary>The measured way around: out and in.</summary>
    public static float totaDelay { get; private set; } = 0.2f;

    /// <summary>The delay known for this device, in seconds despite the name; not above 0 when there is none.</summary>
    public static float localDetectionDelayMS { get; private set; } = -1;

    public static bool needDetectionMeasurement { get; private set; }

    /// <summary>Learns the delay known for this device, in seconds.</summary>
    public static void SetLocalDetectionDelay(float seconds) => localDetectionDelayMS = seconds;

    /// <summary>Takes over a measured way around, in seconds.</summary>
    public static void SetDelayNumbers(float newTotalDelay)
    {
        totaDelay = newTotalDelay;
        inputDelay = newTotalDelay - outputDelay;
    }

    /// <summary>
    /// Takes the delay as measured here, else the one known for this device. Gives it in milliseconds, or -1 when it has
    /// to be measured first.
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

    /// <summary>The whole way around.</summary>
    public static float GetTotalDelayTime() => inputDelay + outputDelay;
}
