using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>Keeps what a run has earned, and says how far that has brought the player.</summary>
internal static class RunResult
{
    /// <param name="isPassed">The piece was played to the end, or mastered; else a practice alone may count.</param>
    public static SongProgressInfo? Keep(Run run, bool isPassed) =>
        !isPassed ? KeepPractice(run) : GameInfo.playMode == PlayMode.Drill ? DrillChain.Keep() : KeepSong(run);

    private static SongProgressInfo KeepSong(Run run)
    {
        var id = GameInfo.activeAnnotation!.Id;
        var before = VadPlayerPrefs.GetAnnotationScoreNew(id, false);
        var counts = run.Score.Counts;
        var score = ScoreRecords.OfSong(id, 100, run.Score.Total);
        VadPlayerPrefs.PatchAnnotationScore(score, GameInfo.isOnlyDrills ? AnnotationScoreType.Exercise : AnnotationScoreType.SongPlay);
        GameInfo.SetGameOverInfo(new GameOverInfo(
            APIClientSingleton.Instance.GetAnnotationById(GameInfo.songAnnotation!.Id), GameInfo.songType, run.Score.Total, counts.great, counts.late, counts.early, counts.miss, before.score));
        return SongProgress(100, GameInfo.playMode == PlayMode.Practice ? before.practice : before.play);
    }

    /// <summary>A practice counts before it is finished, if it has come further than ever.</summary>
    private static SongProgressInfo? KeepPractice(Run run)
    {
        if (run.Charge is not PracticeCharge { Best: > 0 and < 100 } charge) return null;
        var id = GameInfo.activeAnnotation!.Id;
        var best = ScoreRecords.GetCurrentGameModePracticeScore(VadPlayerPrefs.GetAnnotationScoreNew(id, false));
        if (charge.Best < best) return null;
        if (charge.Best > best) VadPlayerPrefs.PatchAnnotationScore(ScoreRecords.OfSong(id, charge.Best, 0), AnnotationScoreType.SongPlay);
        return SongProgress(charge.Best, best);
    }

    private static SongProgressInfo SongProgress(int progress, int best) => new(
        GameInfo.activeAnnotation!.Id, GameInfo.songAnnotation!.DisplyName, GameInfo.playMode, PlayType.Normal, 0, progress, best, 100, isPercentage: true,
        ScoreRecords.getSongModeFromAnnotationId(GameInfo.activeAnnotation.Id));
}
