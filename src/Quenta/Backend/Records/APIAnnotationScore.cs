using System.Text.Json.Serialization;
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>The best results on one content item as the player's account keeps them.</summary>
public sealed class APIAnnotationScore : ScoreMeasures
{
    public string annotationId = "";
    public bool isVg;

    [JsonPropertyOrder(int.MaxValue)]
    public int instr;

    public AnnotationScore ToAnnotationScore() => CopyTo(new AnnotationScore { id = annotationId, instr = instr });
}
