namespace Quenta.Foundation;

/// <summary>
/// The best results on one piece, drill or trainer item. Percentages run from 0 to 100; a name that ends in "p" is the
/// same measure in practice.
/// </summary>
public sealed class AnnotationScore
{
    public string id = "";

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

    public int instr;

    /// <summary>Older marks, which the store turns into <see cref="mst"/> and <see cref="spd"/>.</summary>
    public bool allGood;

    public bool maxSpeed;

    public AnnotationScore Clone() => (AnnotationScore)MemberwiseClone();

    /// <summary>The best of both. Improvised seconds add up, so never merge a score with a copy of itself.</summary>
    public AnnotationScore Merge(AnnotationScore other)
    {
        var best = Clone();
        best.score = Math.Max(score, other.score);
        best.play = Math.Max(play, other.play);
        best.practice = Math.Max(practice, other.practice);
        best.bpm = Math.Max(bpm, other.bpm);
        best.elvl = Math.Max(elvl, other.elvl);
        best.mem = Math.Max(mem, other.mem);
        best.memp = Math.Max(memp, other.memp);
        best.ear = Math.Max(ear, other.ear);
        best.spd = Math.Max(spd, other.spd);
        best.ssd = Math.Max(ssd, other.ssd);
        best.spdp = Math.Max(spdp, other.spdp);
        best.ssdp = Math.Max(ssdp, other.ssdp);
        best.mst = Math.Max(mst, other.mst);
        best.mstp = Math.Max(mstp, other.mstp);
        best.ins = Math.Max(ins, other.ins);
        best.insp = Math.Max(insp, other.insp);
        best.imp = imp + other.imp;
        return best;
    }

    /// <summary>Whether any result is better than in another score; exercise levels and improvised time do not count.</summary>
    internal bool Exceeds(AnnotationScore other) =>
        practice > other.practice || play > other.play || score > other.score || bpm > other.bpm || ear > other.ear
        || mem > other.mem || memp > other.memp || mst > other.mst || mstp > other.mstp || spd > other.spd
        || spdp > other.spdp || ssd > other.ssd || ssdp > other.ssdp || ins > other.ins || insp > other.insp;
}
