namespace Quenta.Foundation;

/// <summary>How long machines of each model take from a sound played to its detection.</summary>
internal sealed class DetectionInfo
{
    public List<DetectionDelay> DetectionDelays = [];
}

internal sealed class DetectionDelay
{
    /// <summary>Name of the model.</summary>
    public string dmdl = "";

    /// <summary>Milliseconds, as text.</summary>
    public string qt50 = "";
}
