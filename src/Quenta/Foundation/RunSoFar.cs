namespace Quenta.Foundation;

/// <summary>What a run would bring if it ended now. Field names are the stored format.</summary>
public sealed class RunSoFar
{
    /// <summary>Its XP and its time.</summary>
    public DailyStats day = new();

    /// <summary>Seconds played in all before it.</summary>
    public float before;

    public AnnotationScore? score;
}
