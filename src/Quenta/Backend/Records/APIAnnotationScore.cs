using System.Text.Json.Serialization;
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>The best results on a piece, drill or exercise, as stored in the player's account.</summary>
public sealed class APIAnnotationScore : ScoreMeasures
{
    public string annotationId = "";
    public bool isVg;

    [JsonPropertyOrder(int.MaxValue)]
    public int instr;

    public AnnotationScore ToAnnotationScore() => CopyTo(new AnnotationScore { id = annotationId, instr = instr });
}
