/*
 * Turns stored scores into the progress bars and achievements of a tile. TracksOf picks the track
 * and game mode for a display type, loads that track's score as stored, and lets
 * GetSongProgressFromScore sum it up together with the drills. Drills are judged by merged scores,
 * in which harder modes count too, while the track's own score stays unmerged. SongView shows the
 * summaries and hands the first track's score to AchievementsOf. Practice and play values are
 * complete at 100; the score field is measured against the limits in GameScoreObject.
 */
using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Menu;

/// <summary>The player's achievements in a piece, in display order.</summary>
public enum Achievement
{
    /// <summary>
    /// AchievementsOf yields in this same order without sorting, so a change of order is needed in
    /// both places.
    /// </summary>
    Completed,
    Mastered,
    Perfected,
    Speed,
    Memory,
    SuperSpeed,
    Insanity,
}

/// <summary>Reads the player's progress with a piece from the stored scores.</summary>
public static class SongProgress
{
    /// <summary>The stored score, in which results in harder modes also count for the easier ones.</summary>
    public static AnnotationScore GetAnnotationScoreMerged(string id)
    {
        var score = VadPlayerPrefs.GetAnnotationScoreNew(id, useOtherModeUserData: false);
        // ssd must be merged before spd, and spd before practice. With ssdp 100, ssd 0 and spd 40,
        // this line lifts ssd to 100 and the next one lifts spd to 100; the other way round, spd
        // would stay at 40.
        score.ssd = score.ssdp = Math.Max(score.ssd, score.ssdp);
        score.spd = score.spdp = Math.Max(score.ssd, Math.Max(score.spd, score.spdp));
        score.mem = score.memp = Math.Max(score.mem, score.memp);
        score.mst = score.mstp = Math.Max(score.mst, score.mstp);
        // spd already includes ssd here, so ssd needs no entry. Results in ear, ins and insp don't
        // count for the normal mode.
        score.practice = score.play = new[] { score.practice, score.play, score.mst, score.mem, score.spd }.Max();
        return score;
    }

    /// <summary>The values that count as practice, play and score in a mode.</summary>
    public static (int Practice, int Play, int Score) GetPracticePlayScoreByGameMode(GameMode mode, AnnotationScore score) => mode switch
    {
        GameMode.Mastery => (score.mstp, score.mst, score.score),
        GameMode.Speed => (score.spdp, score.spd, score.spd),
        GameMode.SuperSpeed => (score.ssdp, score.ssd, score.ssd),
        GameMode.Memory => (score.memp, score.mem, score.mem),
        GameMode.PlayByEar => (score.ear, score.ear, score.ear),
        GameMode.Insanity => (score.insp, score.ins, score.ins),
        _ => (score.practice, score.play, score.score),
    };

    public static AnnotationScoreSummary GetSongProgressFromScore(GameMode mode, AnnotationScore score, IReadOnlyCollection<string> drillIds)
    {
        var (practice, play, points) = GetPracticePlayScoreByGameMode(mode, score);
        // Because of the merging, a drill with ssd 100 also counts as completed in Speed and in
        // the normal mode.
        var completed = drillIds.Count(id => GetPracticePlayScoreByGameMode(mode, GetAnnotationScoreMerged(id)).Practice >= 100);
        // Reaching 100 in either value fills both. Below that, play is raised to practice, but not
        // the reverse: practice 60 and play 30 give 60 and 60, while practice 30 and play 60 stay
        // as they are.
        return practice >= 100 || play >= 100
            ? new AnnotationScoreSummary(points, completed, drillIds.Count, 100, 100)
            : new AnnotationScoreSummary(points, completed, drillIds.Count, practice, Math.Max(practice, play));
    }

    public static IEnumerable<Achievement> AchievementsOf(AnnotationScore score)
    {
        var isMastered = score.score >= GameScoreObject.MasteredScoreLimit;
        // A mastering score is enough for completion, even with practice and play below 100.
        if (score.practice >= 100 || score.play >= 100 || isMastered) yield return Achievement.Completed;
        if (isMastered) yield return Achievement.Mastered;
        if (score.score >= GameScoreObject.PerfectedScoreLimit) yield return Achievement.Perfected;
        // TracksOf returns unmerged scores, so ssd has to be tested here as well: ssd 100 with spd
        // 0 earns both Speed and SuperSpeed.
        if (score.spd >= 100 || score.ssd >= 100) yield return Achievement.Speed;
        if (score.mem >= 100 || score.memp >= 100) yield return Achievement.Memory;
        if (score.ssd >= 100) yield return Achievement.SuperSpeed;
        if (score.ins >= 100 || score.insp >= 100) yield return Achievement.Insanity;
    }

    /// <summary>The progress bars of a tile: one for the track that the tile plays, or one each for melody and rhythm.</summary>
    public static (AnnotationScoreSummary Progress, AnnotationScore Score)[] TracksOf(Annotation annotation, SongDisplayType type)
    {
        // The result has one or two tracks and is never empty, which SongView relies on when it
        // reads the first and the last.
        var hasBoth = annotation.Drills.Length > 0 && annotation.RhythmDrills.Length > 0;
        if (type == SongDisplayType.Default && hasBoth) return [Track(isRhythm: false, GameMode.Normal), Track(isRhythm: true, GameMode.Normal)];
        // Default gets here only if the piece lacks melody or rhythm drills, so in the last case,
        // rhythm drills mean that there is no melody to show.
        return [type switch
        {
            SongDisplayType.Melody => Track(false, GameMode.Normal),
            SongDisplayType.MelodyMemory => Track(false, GameMode.Memory),
            SongDisplayType.RhythmMemory => Track(true, GameMode.Memory),
            SongDisplayType.MelodyMastery => Track(false, GameMode.Mastery),
            SongDisplayType.RhythmMastery => Track(true, GameMode.Mastery),
            SongDisplayType.MelodySpeed or SongDisplayType.ExerciseSpeed => Track(false, GameMode.Speed),
            SongDisplayType.RhythmSpeed => Track(true, GameMode.Speed),
            SongDisplayType.MelodySuperSpeed => Track(false, GameMode.SuperSpeed),
            SongDisplayType.RhythmSuperSpeed => Track(true, GameMode.SuperSpeed),
            _ => Track(type == SongDisplayType.Rhythm || annotation.RhythmDrills.Length > 0, GameMode.Normal),
        }];

        (AnnotationScoreSummary, AnnotationScore) Track(bool isRhythm, GameMode mode)
        {
            // Melody and rhythm have separate ids, and so separate scores.
            var id = isRhythm ? APIClient.getRhythmTrackId(annotation.Id) : annotation.Id;
            var score = VadPlayerPrefs.GetAnnotationScoreNew(id, useOtherModeUserData: false);
            return (GetSongProgressFromScore(mode, score, isRhythm ? annotation.RhythmDrills : annotation.Drills), score);
        }
    }
}
