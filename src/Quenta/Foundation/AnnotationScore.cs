using System.Text.Json.Serialization;

namespace Quenta.Foundation;

/// <summary>The best results on a piece, drill or trainer exercise. The field names are part of the stored format.</summary>
public sealed class AnnotationScore : ScoreMeasures
{
    public string id = "";

    [JsonPropertyOrder(1)]
    public int instr;

    /// <summary>Older fields, which are converted to <see cref="ScoreMeasures.mst"/> and <see cref="ScoreMeasures.spd"/>.</summary>
    [JsonPropertyOrder(1)]
    public bool allGood;

    [JsonPropertyOrder(1)]
    public bool maxSpeed;

    /// <summary>Won in Mastery mode, or with a score that is high enough for it.</summary>
    [JsonIgnore]
    public bool IsMastered => mst >= 100 || score >= GameScoreObject.MasteredScoreLimit;

    public AnnotationScore Clone() => (AnnotationScore)MemberwiseClone();

    /// <summary>
    /// Combines a new result with an older one; the best values win. Some values are added up, so never merge a score with a copy
    /// of itself.
    /// </summary>
    public AnnotationScore Merge(AnnotationScore older)
    {
        var best = Clone();
        foreach (var measure in ScoreMeasure.All) measure.Of(best) = measure.Merge(measure.Of(this), measure.Of(older));
        return best;
    }
}
