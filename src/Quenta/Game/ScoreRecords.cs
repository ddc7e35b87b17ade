using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>The records in which the result of a run is kept.</summary>
internal static class ScoreRecords
{
    /// <summary>Which track of a song an item is; a drill belongs to the item that it prepares for.</summary>
    public static SongMode getSongModeFromAnnotationId(string annotationId)
    {
        var id = APIClient.GetParentAnnotaionIdFromDrillAnnotationId(annotationId);
        return APIClient.IsMelody(id) && !VadPlayerPrefs.spacialRhythmAnnotationIds.Contains(id) ? SongMode.Melody : SongMode.Rhythm;
    }

    /// <summary>A song played so far, in percent. What was practised counts as played too.</summary>
    public static AnnotationScore OfSong(string id, int percent, int score)
    {
        var isPractice = GameInfo.playMode == PlayMode.Practice;
        var isMastered = GameInfo.LetsGoMasteryMode || score >= GameScoreObject.PerfectedScoreLimit;
        var record = New(id);
        record.score = score;
        record.play = percent;
        if (GameInfo.isMemory) record.mem = percent;
        if (GameInfo.isPlayByEar && !GameInfo.retired) record.ear = percent;
        if (NavigationInfo.LetsGoSpeed || NavigationInfo.LetsGoSuperSpeed) record.spd = percent;
        if (NavigationInfo.LetsGoSuperSpeed) record.ssd = percent;
        if (IsInsanity) record.ins = percent;
        if (isMastered) record.mst = percent;
        if (!isPractice) return record;

        (record.practice, record.memp, record.spdp, record.ssdp, record.insp, record.mstp) = (record.play, record.mem, record.spd, record.ssd, record.ins, record.mst);
        return record;
    }

    /// <summary>One drill done, in the way of playing that is chosen now.</summary>
    /// <param name="id">Of the drill.</param>
    /// <param name="place">Its place among the drills of its item, from 1.</param>
    /// <param name="count">How many the item has.</param>
    public static AnnotationScore OfDrill(string id, int place, int count)
    {
        var record = New(id);
        record.practice = 100;
        (record.bpm, record.tBpm) = (place, count);
        if (GameInfo.isMemory) record.memp = 100;
        if (NavigationInfo.LetsGoSpeed) record.spdp = 100;
        if (NavigationInfo.LetsGoSuperSpeed) record.ssdp = 100;
        if (IsInsanity) record.insp = 100;
        if (GameInfo.LetsGoMasteryMode) record.mstp = 100;
        return record;
    }

    /// <summary>How far a record says that the song was practised, in the way of playing that is chosen now.</summary>
    public static int GetCurrentGameModePracticeScore(AnnotationScore score) =>
        IsInsanity ? score.insp
        : GameInfo.isMemory ? score.memp
        : NavigationInfo.LetsGoSuperSpeed ? score.ssdp
        : NavigationInfo.LetsGoSpeed ? score.spdp
        : GameInfo.LetsGoMasteryMode ? score.mstp
        : score.practice;

    /// <summary>By heart or by ear, and at super speed.</summary>
    private static bool IsInsanity => (GameInfo.isMemory || GameInfo.isPlayByEar) && !GameInfo.retired && NavigationInfo.LetsGoSuperSpeed;

    private static AnnotationScore New(string id) => new() { id = id, instr = (int)GameInfo.currentInstrument };
}
