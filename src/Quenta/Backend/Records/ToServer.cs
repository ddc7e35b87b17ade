using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>Stored progress in the form that the player's account takes.</summary>
public static class ToServer
{
    public static APIAnnotationScore ToAPIAnnotationScore(this AnnotationScore score, bool isVg) => new()
    {
        annotationId = score.id, isVg = isVg, score = score.score, practice = score.practice, play = score.play, bpm = score.bpm,
        tBpm = score.tBpm, elvl = score.elvl, mem = score.mem, memp = score.memp, ear = score.ear, mst = score.mst,
        mstp = score.mstp, ssd = score.ssd, spd = score.spd, spdp = score.spdp, ssdp = score.ssdp, ins = score.ins,
        insp = score.insp, imp = score.imp, instr = score.instr,
    };

    public static APIDailyStats ToAPIDailyStats(this DailyStats day, bool isVg) => new() { dt = day.dt, isVg = isVg, xp = day.xp, tm = day.tm };
}
