namespace Quenta.Foundation;

/// <summary>
/// All that is measured of a piece, wherever it is kept. Percentages run from 0 to 100; a name that ends in "p" is the same
/// measure in practice. Each field has its line in <see cref="ScoreMeasure.All"/>.
/// </summary>
public abstract class ScoreMeasures
{
    /// <summary>0 to 20000.</summary>
    public int score;

    public int practice;
    public int play;

    /// <summary>The best tempo reached in a trainer, and below it the tempo to reach.</summary>
    public int bpm;

    public int tBpm;

    /// <summary>Highest exercise level.</summary>
    public int elvl;

    /// <summary>From memory.</summary>
    public int mem;

    public int memp;

    /// <summary>Mastery: at 100 every note was in time.</summary>
    public int mst;

    public int mstp;

    /// <summary>At speed.</summary>
    public int spd;

    /// <summary>At super speed.</summary>
    public int ssd;

    public int spdp;
    public int ssdp;

    /// <summary>By ear.</summary>
    public int ear;

    /// <summary>By heart and at super speed.</summary>
    public int ins;

    public int insp;

    /// <summary>Seconds improvised.</summary>
    public int imp;

    /// <summary>Whether any result is better than in another score.</summary>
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
