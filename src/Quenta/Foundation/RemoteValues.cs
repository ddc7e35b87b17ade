namespace Quenta.Foundation;

/// <summary>The addresses of films about pieces.</summary>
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
    /// <summary>A language's code, as in <see cref="Languages"/>.</summary>
    public string Locale = "";
    public string Href = "";
}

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
