namespace Quenta.Foundation;

/// <summary>
/// All values of a score, wherever it is stored. Percentages are from 0 to 100; a name that ends in "p" is the same value in
/// practice. Each field needs a line in <see cref="ScoreMeasure.All"/>.
/// </summary>
public abstract class ScoreMeasures
{
    /// <summary>0 to 20000.</summary>
    public int score;

    public int practice;
    public int play;

    /// <summary>The best tempo reached in a trainer; the next field is the target tempo.</summary>
    public int bpm;

    public int tBpm;

    /// <summary>The highest exercise level.</summary>
    public int elvl;

    /// <summary>From memory.</summary>
    public int mem;

    public int memp;

    /// <summary>Mastery; 100 means that every note was in time.</summary>
    public int mst;

    public int mstp;

    /// <summary>At speed.</summary>
    public int spd;

    /// <summary>At super speed.</summary>
    public int ssd;

    public int spdp;
    public int ssdp;

    /// <summary>Played by ear.</summary>
    public int ear;

    /// <summary>From memory and at super speed.</summary>
    public int ins;

    public int insp;

    /// <summary>Seconds of improvising.</summary>
    public int imp;

    /// <summary>Whether any value is better than in another score.</summary>
    internal bool Exceeds(ScoreMeasures other)
    {
        foreach (var measure in ScoreMeasure.All)
            if (measure.Counts != Counting.Latest && measure.Of(this) > measure.Of(other)) return true;
        return false;
    }

    internal bool Differs(ScoreMeasures other)
    {
        foreach (var measure in ScoreMeasure.All)
            if (measure.Of(this) != measure.Of(other)) return true;
        return false;
    }

    internal T CopyTo<T>(T other) where T : ScoreMeasures
    {
        foreach (var measure in ScoreMeasure.All) measure.Of(other) = measure.Of(this);
        return other;
    }
}
