namespace Quenta.Foundation;

/// <summary>Addresses of films, as they are set from outside.</summary>
internal sealed class AnnotationLinks
{
    public List<AnnotationLink> Links = [];
}

internal sealed class AnnotationLink
{
    public string AnnotationId = "";
    public string DefaultHref = "";
    public List<LocalizedHref> LocalizedHref = [];
}

internal sealed class LocalizedHref
{
    public string Locale = "";
    public string Href = "";
}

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
