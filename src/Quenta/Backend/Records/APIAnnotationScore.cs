using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>The best results on one content item as the player's account keeps them.</summary>
public sealed class APIAnnotationScore
{
    public string annotationId = "";
    public bool isVg;
    public int score;
    public int practice;
    public int play;
    public int bpm;
    public int tBpm;
    public int elvl;
    public int mem;
    public int memp;
    public int ear;
    public int mst;
    public int mstp;
    public int ssd;
    public int spd;
    public int spdp;
    public int ssdp;
    public int ins;
    public int insp;
    public int imp;
    public int instr;

    public AnnotationScore ToAnnotationScore() => new()
    {
        id = annotationId, score = score, practice = practice, play = play, bpm = bpm, tBpm = tBpm, elvl = elvl,
        mem = mem, memp = memp, ear = ear, mst = mst, mstp = mstp, ssd = ssd, spd = spd, spdp = spdp, ssdp = ssdp,
        ins = ins, insp = insp, imp = imp, instr = instr,
    };
}
