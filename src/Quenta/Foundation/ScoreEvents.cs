/*
 * Compares a score before and after a result, and logs a milestone only when the old value was
 * below its threshold and the new one reaches it. By contrast, song_score and training_score are
 * logged on each call with a positive value.
 */
namespace Quenta.Foundation;

/// <summary>Logs the analytics events for a new result.</summary>
internal static class ScoreEvents
{
    public static void Log(AnnotationScore old, AnnotationScore now)
    {
        var id = new VadParameter("annotation_id", now.id);
        var percentage = Math.Max(now.play, now.practice);
        if (percentage >= 100)
        {
            // Play and practice count together: if practice was already at 100, a first play of
            // 100 logs neither event.
            if (Math.Max(old.play, old.practice) < 100)
            {
                if (now.id.StartsWith("song", StringComparison.Ordinal) && !now.id.Contains("drill"))
                    VadFirebase.LogEvent("song_100_score", id);
                VadFirebase.LogEvent("annotation_100_score", id);
            }
            if (old.mst < 100 && now.mst >= 100) VadFirebase.LogEvent("annotation_all_good", id);
            if (old.score < GameScoreObject.PerfectedScoreLimit && now.score >= GameScoreObject.PerfectedScoreLimit)
                VadFirebase.LogEvent("annotation_all_great", id);
            if (old.spd < 100 && now.spd >= 100) VadFirebase.LogEvent("annotation_max_speed", id);
        }
        if (now.score > 0)
        {
            VadParameter[] result = [id, new("score", now.score), new("percentage", percentage)];
            VadFirebase.LogEvent("song_score", result);
            if (old.score == 0) VadFirebase.LogEvent("song_passed_first_time", result);
        }
        if (now.bpm > 0)
        {
            VadParameter[] result = [id, new("score", now.bpm), new("target", now.tBpm)];
            VadFirebase.LogEvent("training_score", result);
            if (old.bpm == 0) VadFirebase.LogEvent("training_passed_first_time", result);
            // Both sides use the new target: after 110 of 100, a target raised to 120 lets a
            // result of 120 log completion again.
            if (now.bpm >= now.tBpm && old.bpm < now.tBpm) VadFirebase.LogEvent("training_completed", result);
        }
    }
}
