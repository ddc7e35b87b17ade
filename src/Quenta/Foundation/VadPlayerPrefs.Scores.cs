namespace Quenta.Foundation;

/// <summary>The best result on every piece, drill and exercise.</summary>
public static partial class VadPlayerPrefs
{
    /// <summary>Ids that begin like this belong to pieces that exist only while the program runs; their results aren't saved.</summary>
    public const string PassingPiece = "score.";

    /// <summary>
    /// Adds a new result; better values replace the old ones. Pass in a new score, because improvised seconds are added to the
    /// stored ones.
    /// </summary>
    public static void PatchAnnotationScore(AnnotationScore newScore, AnnotationScoreType scoreType)
    {
        if (newScore.id.StartsWith(PassingPiece, StringComparison.Ordinal)) return;
        RefreshCourseMaps();
        var now = newScore.Clone();
        now.instr = (int)GameInfo.currentInstrument;
        var isFirst = !Record.Scores.TryGetValue(now.id, out var old);
        old ??= NewScore(now.id);
        var best = now.Merge(old);
        if (!isFirst && !best.Differs(old)) return;

        ScoreEvents.Log(old, now);
        Record.Store(best);
        if (scoreType != AnnotationScoreType.None && best.Exceeds(old))
        {
            foreach (var step in ProgressSteps.Between(old, best, scoreType)) AddProgress(step);
        }
        SaveUserData();
    }

    /// <summary>A copy of the stored score, or a new one. You may change it, but must not pass it to <see cref="PatchAnnotationScore"/>.</summary>
    public static AnnotationScore GetAnnotationScoreNew(string annotationId, bool useOtherModeUserData) =>
        RecordOf(useOtherModeUserData).Scores.TryGetValue(annotationId, out var score) ? score.Clone() : NewScore(annotationId);

    public static int GetPracticeScore(string annotationId) => Record.Scores.GetValueOrDefault(annotationId)?.practice ?? 0;

    public static int GetPlayScore(string annotationId) => Record.Scores.GetValueOrDefault(annotationId)?.play ?? 0;

    /// <summary>Records the XP of a day, on all instruments, as a progress step.</summary>
    /// <param name="day">Null for today.</param>
    public static void SetXPProgress(int xp, int currentStreak, VadDate? day = null) => AddProgress(XPStep(xp, currentStreak), day);

    private static AnnotationScoreProgress XPStep(int xp, int currentStreak) => new()
    {
        contentId = nameof(AnnotationScoreDetailedType.XP_XP),
        type = AnnotationScoreDetailedType.XP_XP,
        toPercentage = xp * 100 / dailyGoalXP,
        fromSeries = xp >= dailyGoalXP ? currentStreak - 1 : currentStreak,
        toSeries = currentStreak,
        maxSeries = 1,
        toScore = xp,
    };

    /// <summary>Records a new level as a progress step; the type is one of the level-ups.</summary>
    public static void SetLevelUpProgress(AnnotationScoreDetailedType type, int prevLevel, int newLevel, int prevTotal, int total)
    {
        AddProgress(new AnnotationScoreProgress
        {
            contentId = type.ToString(),
            type = type,
            toPercentage = 100,
            fromSeries = prevLevel,
            toSeries = newLevel,
            maxSeries = 10,
            fromScore = prevTotal,
            toScore = total,
        });
        // Without this, friends would never see the new level.
        SetHasFlushedUserLevelToBackend(false);
    }

    private static void AddProgress(AnnotationScoreProgress step, VadDate? day = null)
    {
        if (step.fromPercentage >= step.toPercentage && step.fromSeries >= step.toSeries && step.fromScore >= step.toScore) return;
        RealRecord().ProgressOn(day ?? VadDate.Now()).Add(step);
    }

    private static AnnotationScore NewScore(string id) => new() { id = id, instr = (int)GameInfo.currentInstrument };
}
