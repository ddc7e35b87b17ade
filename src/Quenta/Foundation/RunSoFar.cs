namespace Quenta.Foundation;

/// <summary>The result of a run if it ended now. The field names are part of the stored format.</summary>
public sealed class RunSoFar
{
    /// <summary>The XP and playing time of the run.</summary>
    public DailyStats day = new();

    /// <summary>Total seconds played on this machine before this run.</summary>
    public float before;

    public AnnotationScore? score;
}
