namespace Quenta.Foundation;

/// <summary>A progress step made on one day: in a piece, a trainer, the XP or a level.</summary>
public sealed class AnnotationScoreProgress
{
    public string contentId = "";
    public bool isVg;
    public int fromPercentage;
    public int toPercentage;
    public int fromSeries;
    public int toSeries;
    public int maxSeries;
    public int fromScore;
    public int toScore;
    public bool updated;
    public int instr;
    public AnnotationScoreDetailedType type;
    public string typeString = "";

    public AnnotationScoreProgress Clone() => (AnnotationScoreProgress)MemberwiseClone();
}
