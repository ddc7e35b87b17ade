namespace Quenta.Content;

/// <summary>One playable arrangement, drill or exercise.</summary>
public class Annotation
{
    public string Id = "";
    public string TrackHref = "";
}
