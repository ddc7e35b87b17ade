namespace Quenta.Content;

/// <summary>A part of a score, from section R1, measure M1 and event P1 to R2, M2 and P2.</summary>
public sealed class AnnotationRange
{
    public int R1;
    public int R2;
    public int M1;
    public int M2;
    public int P1;
    public int P2;
}
