/*
 * Turns stored results into the records that are sent; ToAnnotationScore and ToDailyStats of those
 * records go the opposite way.
 */
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>Converts stored progress to the server's format.</summary>
public static class ToServer
{
    public static APIAnnotationScore ToAPIAnnotationScore(this AnnotationScore score, bool isVg) =>
        score.CopyTo(new APIAnnotationScore { annotationId = score.id, isVg = isVg, instr = score.instr });

    /// <summary>
    /// Without a machine name parts is null, and the JSON then has no such field.
    /// </summary>
    public static APIDailyStats ToAPIDailyStats(this DailyStats day, bool isVg) => new()
    {
        dt = day.dt, isVg = isVg, xp = day.xp, tm = day.tm,
        parts = day.machine is { } machine ? [new APIPart { machine = machine, xp = day.ownXP, tm = day.ownTime }] : null,
    };
}
