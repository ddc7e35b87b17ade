/*
 * Writes what a run achieved to the player's records and returns the progress against the earlier
 * record. A passed drill goes to DrillChain, any other passed piece is stored at 100 percent, and
 * an unpassed run counts only with a practice charge. The song and practice paths both read the
 * old record before they patch it.
 */
using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>Saves the result of a run, and returns the player's progress.</summary>
internal static class RunResult
{
    /// <param name="isPassed">The piece was played to the end, or mastered. Otherwise, only practice may count.</param>
    public static SongProgressInfo? Keep(Run run, bool isPassed) =>
        !isPassed ? KeepPractice(run) : run.Setup.Mode == PlayMode.Drill ? DrillChain.Keep(run.Result) : KeepSong(run);

    private static SongProgressInfo KeepSong(Run run)
    {
        var id = run.Setup.Piece.Id;
        // Must come before the patch, because the game-over info and the returned progress need
        // the earlier values.
        var before = VadPlayerPrefs.GetAnnotationScoreNew(id, false);
        var counts = run.Score.Counts;
        var score = ScoreRecords.OfSong(run.Result, 100, run.Score.Total);
        VadPlayerPrefs.PatchAnnotationScore(score, GameInfo.isOnlyDrills ? AnnotationScoreType.Exercise : AnnotationScoreType.SongPlay);
        var song = APIClientSingleton.Instance.GetAnnotationById(run.Setup.Song.Id);
        GameInfo.SetGameOverInfo(new GameOverInfo(song, GameInfo.songType, run.Score.Total, counts.great, counts.late, counts.early, counts.miss, before.score)
        {
            Mode = run.Result.Setup.GameMode,
        });
        return SongProgress(run, 100, run.Setup.Mode == PlayMode.Practice ? before.practice : before.play);
    }

    /// <summary>Unfinished practice counts if it went further than ever.</summary>
    private static SongProgressInfo? KeepPractice(Run run)
    {
        // At 0 nothing was reached, and 100 isn't partial progress, so both return null, as does
        // any other charge.
        if (run.Charge is not PracticeCharge { Best: > 0 and < 100 } charge) return null;
        var id = run.Setup.Piece.Id;
        var best = ScoreRecords.GetCurrentGameModePracticeScore(run.Result, VadPlayerPrefs.GetAnnotationScoreNew(id, false));
        // With a record of 60, a best of 55 returns null, 60 returns progress without writing, and
        // 70 is written first.
        if (charge.Best < best) return null;
        if (charge.Best > best) VadPlayerPrefs.PatchAnnotationScore(ScoreRecords.OfSong(run.Result, charge.Best, 0), AnnotationScoreType.SongPlay);
        return SongProgress(run, charge.Best, best);
    }

    /// <summary>
    /// The caller passes as best the percentage from before this run.
    /// </summary>
    private static SongProgressInfo SongProgress(Run run, int progress, int best) => new(
        run.Setup.Piece.Id, run.Setup.Song.DisplyName, run.Setup.Mode, PlayType.Normal, 0, progress, best, 100, isPercentage: true,
        ScoreRecords.getSongModeFromAnnotationId(run.Setup.Piece.Id));
}
