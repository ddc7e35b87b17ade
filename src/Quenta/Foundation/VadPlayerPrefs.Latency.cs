namespace Quenta.Foundation;

/// <summary>How long sounds take through loudspeaker and microphone, as measured on this machine.</summary>
public static partial class VadPlayerPrefs
{
    private const int ShortestDelay = 50;
    private const int MostDelays = 81;
    private const int DelaysOfFirstMeasurement = 5;

    private static bool _logFirstInputMeasurement;

    /// <summary>Adds a measured delay in milliseconds; only the first 81 count.</summary>
    public static void AddDetectionTime(int millis)
    {
        var delays = Record.Data.detectTimes;
        if (millis < ShortestDelay || delays.Count >= MostDelays) return;
        delays.Add(millis);
        _logFirstInputMeasurement |= delays.Count == DelaysOfFirstMeasurement;
        SaveUserData();
    }

    public static void ClearDetectionTimes()
    {
        Record.Data.detectTimes.Clear();
        SaveUserData();
    }

    /// <summary>The median in milliseconds; -1 if nothing was measured. The source is for the statistics.</summary>
    public static int GetInputDelay(string source)
    {
        var delays = Record.Data.detectTimes.Order().ToArray();
        if (delays.Length == 0) return -1;
        var median = delays[delays.Length / 2];
        if (_logFirstInputMeasurement)
        {
            _logFirstInputMeasurement = false;
            SetHasForcedMeasureDetectionDelay(false);
            VadFirebase.LogEvent(
                "first_input_delay_measurement",
                new VadParameter("duration", median),
                new VadParameter("source", source),
                new VadParameter("device_model", DeviceInfo.deviceModel));
        }
        return median;
    }
}
