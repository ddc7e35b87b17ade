using System.Text.Json.Serialization;

namespace Quenta.Foundation;

/// <summary>The best results on one piece, drill or trainer item. Field names are the stored format.</summary>
public sealed class AnnotationScore : ScoreMeasures
{
    public string id = "";

    [JsonPropertyOrder(1)]
    public int instr;

    /// <summary>Older marks, which the store turns into <see cref="ScoreMeasures.mst"/> and <see cref="ScoreMeasures.spd"/>.</summary>
    [JsonPropertyOrder(1)]
    public bool allGood;

    [JsonPropertyOrder(1)]
    public bool maxSpeed;

    /// <summary>Won in Mastery, or with a score that is enough there.</summary>
    [JsonIgnore]
    public bool IsMastered => mst >= 100 || score >= GameScoreObject.MasteredScoreLimit;

    public AnnotationScore Clone() => (AnnotationScore)MemberwiseClone();

    /// <summary>The best of this new result and an older one. What adds up does so, so never merge a score with a copy of itself.</summary>
    public AnnotationScore Merge(AnnotationScore older)
    {
        var best = Clone();
        foreach (var measure in ScoreMeasure.All) measure.Of(best) = measure.Merge(measure.Of(this), measure.Of(older));
        return best;
    }
}
