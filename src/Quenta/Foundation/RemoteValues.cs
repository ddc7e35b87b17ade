namespace Quenta.Foundation;

/// <summary>How long each device model takes from playing a sound to detecting it.</summary>
internal sealed class DetectionInfo
{
    public List<DetectionDelay> DetectionDelays = [];
}

internal sealed class DetectionDelay
{
    /// <summary>The device model.</summary>
    public string dmdl = "";

    /// <summary>Milliseconds, as a string.</summary>
    public string qt50 = "";
}
