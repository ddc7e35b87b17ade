namespace Quenta.Content;

/// <summary>A stretch of a score, from the first triple of section, measure and event to the second.</summary>
public sealed class AnnotationRange
{
    public string AnnotationId = "";
    public int R1;
    public int R2;
    public int M1;
    public int M2;
    public int P1;
    public int P2;
}
