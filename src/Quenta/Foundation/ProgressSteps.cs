/*
 * Compares two results for the same content and describes each improvement as a step with a from
 * and a to value. Between picks a helper by activity: Practice, Play, Tempo and Riff yield a step
 * only for values that rose, while Points and the lesson case build one regardless. Step makes the
 * basic object, and Scored, Series and OfDrill then overwrite some of its fields. Where only one
 * step is wanted, Take(1) keeps the first, so the order of the yields in Practice and Riff is a
 * ranking.
 */
using Quenta.Content;
using static Quenta.Foundation.AnnotationScoreDetailedType;

namespace Quenta.Foundation;

/// <summary>Finds the progress steps between the previous best result and a new one.</summary>
internal static class ProgressSteps
{
    /// <summary>Seconds of improvising that count as 100 percent.</summary>
    private const int ImproviseTarget = 120;

    /// <summary>
    /// Several cases are lazy iterators that compare the two scores only while the result is
    /// enumerated, so enumerate it before changing either score. An activity without a case gives
    /// no steps.
    /// </summary>
    public static IEnumerable<AnnotationScoreProgress> Between(AnnotationScore old, AnnotationScore now, AnnotationScoreType activity) =>
        activity switch
        {
            AnnotationScoreType.SongDrill => Practice(old, now, SongDrill_Normal).Take(1).Select(step => OfDrill(step, now)),
            AnnotationScoreType.SongPractice => Practice(old, now, SongPractice_Normal).Take(1),
            AnnotationScoreType.SongPlay => Play(old, now),
            AnnotationScoreType.Lesson => [Step(now, Lesson_Normal, old.practice, now.practice)],
            AnnotationScoreType.Exercise => Practice(old, now, Exercise_Normal)
                .Where(step => step.type is Exercise_SuperSpeed or Exercise_Speed or Exercise_Normal)
                .Take(1).Select(step => OfDrill(step, now)),
            AnnotationScoreType.ScalesTraining => Tempo(old, now, ScalesTraining_Normal, ScalesTraining_Mastery),
            AnnotationScoreType.ChordsTraining => Tempo(old, now, ChordsTraining_Normal, ChordsTraining_Mastery),
            AnnotationScoreType.FretboardNameTraining => [Points(old, now, FretboardNameTraining_Normal)],
            AnnotationScoreType.FretboardIntervalTraining => [Points(old, now, FretboardIntervalTraining_Normal)],
            AnnotationScoreType.EarTraining => [Points(old, now, EarTraining_Normal)],
            AnnotationScoreType.RhythmRiff => Riff(old, now, RhythmRiff_Normal).Take(1),
            AnnotationScoreType.MelodyRiff => Riff(old, now, MelodyRiff_Normal).Take(1),
            AnnotationScoreType.ChordProgressions => Riff(old, now, ChordProgressions_Normal).Take(1),
            AnnotationScoreType.ArpeggioProgressions => Riff(old, now, ArpeggioProgressions_Normal).Take(1),
            _ => [],
        };

    /// <summary>A result in practice counts until the result in play, in the same mode, has caught up with it.</summary>
    private static IEnumerable<AnnotationScoreProgress> Practice(AnnotationScore old, AnnotationScore now, AnnotationScoreDetailedType normal)
    {
        // The first match wins under Take(1), so moving these lines changes which step is
        // reported. The offsets rely on the order of the enum: after each normal type come
        // mastery, memory, speed, super speed and insanity.
        if (Rose(old.insp, now.insp, now.ins)) yield return Step(now, normal + 5, old.insp, now.insp);
        if (Rose(old.ssdp, now.ssdp, now.ssd)) yield return Step(now, normal + 4, old.ssdp, now.ssdp);
        if (Rose(old.memp, now.memp, now.mem)) yield return Step(now, normal + 2, old.memp, now.memp);
        if (Rose(old.mstp, now.mstp, now.mst))
        {
            var mastery = Step(now, normal + 1, old.mstp, now.mstp);
            // Mastery in practice counts for the parent piece. Drills get this id again in
            // OfDrill, and exercises filter mastery out, so it matters for song practice.
            mastery.contentId = APIClient.GetParentAnnotaionIdFromDrillAnnotationId(now.id);
            yield return mastery;
        }
        if (Rose(old.spdp, now.spdp, now.spd)) yield return Step(now, normal + 3, old.spdp, now.spdp);
        // Plain practice has no played counterpart to catch up with, so any rise counts.
        if (old.practice < now.practice) yield return Step(now, normal, old.practice, now.practice);

        // With practice going from 60 to 80, a played result of 70 gives a step, but one of 80
        // gives none.
        static bool Rose(int old, int now, int played) => old < now && played < now;
    }

    /// <summary>
    /// Unlike practice, one play can yield several steps, for example when both the speed and the
    /// memory results rose.
    /// </summary>
    private static IEnumerable<AnnotationScoreProgress> Play(AnnotationScore old, AnnotationScore now)
    {
        if (Played(old, now)) yield return Scored(old, now, SongPlay_Normal, old.play, now.play);
        if (Mastered(old, now)) yield return Scored(old, now, SongPlay_Mastery, old.mst, now.mst);
        if (old.ins < now.ins) yield return Scored(old, now, SongPlay_Insanity, old.ins, now.ins);
        if (old.spd < now.spd) yield return Scored(old, now, SongPlay_Speed, old.spd, now.spd);
        if (old.ssd < now.ssd) yield return Scored(old, now, SongPlay_SuperSpeed, old.ssd, now.ssd);
        if (old.mem < now.mem) yield return Scored(old, now, SongPlay_Memory, old.mem, now.mem);
    }

    private static IEnumerable<AnnotationScoreProgress> Tempo(
        AnnotationScore old, AnnotationScore now, AnnotationScoreDetailedType normal, AnnotationScoreDetailedType mastery)
    {
        // At most one step results: mastery hides a mere rise in tempo.
        if (Mastered(old, now)) yield return AtTempo(Scored(old, now, mastery, old.mst, now.mst));
        else if (old.bpm < now.bpm) yield return AtTempo(Scored(old, now, normal, Percentage(old), Percentage(now)));

        AnnotationScoreProgress AtTempo(AnnotationScoreProgress step) => Series(step, old.bpm, now.bpm, now.tBpm);

        // Each score is measured against its own target, rounded down: 90 of 120 gives 75. A
        // target of zero or less gives 0, which avoids a division by zero.
        static int Percentage(AnnotationScore score) => score.tBpm <= 0 ? 0 : score.bpm * 100 / score.tBpm;
    }

    /// <summary>Trainers that count correct answers store their number in the field for the tempo.</summary>
    private static AnnotationScoreProgress Points(AnnotationScore old, AnnotationScore now, AnnotationScoreDetailedType type)
    {
        // The percentages hold the raw numbers of answers here, and the step is made even if the
        // number didn't rise.
        var step = Series(Step(now, type, old.bpm, now.bpm), old.bpm, now.bpm, now.tBpm);
        step.toScore = now.score;
        return step;
    }

    /// <summary>
    /// The callers take only the first step, so ear ranks before memory, then improvising, then
    /// plain play. The offsets again depend on the order of the enum.
    /// </summary>
    private static IEnumerable<AnnotationScoreProgress> Riff(AnnotationScore old, AnnotationScore now, AnnotationScoreDetailedType normal)
    {
        if (old.ear < now.ear) yield return Scored(old, now, normal + 2, old.ear, now.ear);
        if (old.mem < now.mem) yield return Scored(old, now, normal + 1, old.mem, now.mem);
        if (old.imp < now.imp)
        {
            // Seconds become percent, so going from 30 to 90 gives 25 to 75. There is no upper
            // limit: 150 seconds give 125. The score fields keep the seconds themselves.
            var step = Step(now, normal + 3, old.imp * 100 / ImproviseTarget, now.imp * 100 / ImproviseTarget);
            step.fromScore = old.imp;
            step.toScore = now.imp;
            yield return step;
        }
        if (Played(old, now)) yield return Scored(old, now, normal, old.play, now.play);
    }

    /// <summary>
    /// A higher total score also counts as mastery once it reaches the limit, even if the mastery
    /// percentage stays the same; the step then has equal percentages.
    /// </summary>
    private static bool Mastered(AnnotationScore old, AnnotationScore now) =>
        old.mst < now.mst || (old.score < now.score && now.score >= GameScoreObject.PerfectedScoreLimit);

    /// <summary>
    /// The counterpart of Mastered below the limit: a rise in score alone satisfies exactly one of
    /// the two. If both percentages rose, both are true.
    /// </summary>
    private static bool Played(AnnotationScore old, AnnotationScore now) =>
        old.play < now.play || (old.score < now.score && now.score < GameScoreObject.PerfectedScoreLimit);

    /// <summary>
    /// The series of 1 of 1 suits content without repetitions or tempo, and the scores repeat the
    /// percentages until a caller replaces them.
    /// </summary>
    private static AnnotationScoreProgress Step(AnnotationScore now, AnnotationScoreDetailedType type, int from, int to) => new()
    {
        contentId = now.id,
        type = type,
        fromPercentage = from,
        toPercentage = to,
        fromSeries = 1,
        toSeries = 1,
        maxSeries = 1,
        fromScore = from,
        toScore = to,
    };

    /// <summary>
    /// Shows the total scores next to the percentages, which may come from a single mode.
    /// </summary>
    private static AnnotationScoreProgress Scored(AnnotationScore old, AnnotationScore now, AnnotationScoreDetailedType type, int from, int to)
    {
        var step = Step(now, type, from, to);
        step.fromScore = old.score;
        step.toScore = now.score;
        return step;
    }

    /// <summary>
    /// Changes the step it is given and returns that same object, so that calls can be nested.
    /// </summary>
    private static AnnotationScoreProgress Series(AnnotationScoreProgress step, int from, int to, int longest)
    {
        step.fromSeries = from;
        step.toSeries = to;
        step.maxSeries = longest;
        return step;
    }

    /// <summary>A step in a drill counts for its piece.</summary>
    private static AnnotationScoreProgress OfDrill(AnnotationScoreProgress step, AnnotationScore now)
    {
        step.contentId = APIClient.GetParentAnnotaionIdFromDrillAnnotationId(now.id);
        // Both ends of the series are the current value, so the step shows a position and not a
        // rise: 3 with a target of 5 gives from 3, to 3, of 5.
        return Series(step, now.bpm, now.bpm, now.tBpm);
    }
}
