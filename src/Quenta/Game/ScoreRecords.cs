using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>Creates the records that store the result of a run.</summary>
internal static class ScoreRecords
{
    /// <summary>The track of a song that an item belongs to. A drill belongs to the item that it prepares for.</summary>
    public static SongMode getSongModeFromAnnotationId(string annotationId)
    {
        var id = APIClient.GetParentAnnotaionIdFromDrillAnnotationId(annotationId);
        return APIClient.IsMelody(id) && !VadPlayerPrefs.spacialRhythmAnnotationIds.Contains(id) ? SongMode.Melody : SongMode.Rhythm;
    }

    /// <summary>The record of a song played up to this percentage. Practice also counts as playing.</summary>
    public static AnnotationScore OfSong(RunState run, int percent, int score)
    {
        var setup = run.Setup;
        var isPractice = setup.Mode == PlayMode.Practice;
        var isMastered = setup.IsMastery || score >= GameScoreObject.PerfectedScoreLimit;
        var record = New(setup, setup.Piece.Id);
        record.score = score;
        record.play = percent;
        if (setup.IsByHeart) record.mem = percent;
        if (setup.IsByEar && !run.isRetired) record.ear = percent;
        if (setup.TargetTempo > 100) record.spd = percent;
        if (IsSuperSpeed(setup)) record.ssd = percent;
        if (IsInsanity(run)) record.ins = percent;
        if (isMastered) record.mst = percent;
        if (!isPractice) return record;

        (record.practice, record.memp, record.spdp, record.ssdp, record.insp, record.mstp) = (record.play, record.mem, record.spd, record.ssd, record.ins, record.mst);
        return record;
    }

    /// <summary>The record of a completed drill in the current mode.</summary>
    /// <param name="place">The number of the drill in its item, from 1.</param>
    /// <param name="count">The number of drills in the item.</param>
    public static AnnotationScore OfDrill(RunState run, int place, int count)
    {
        var setup = run.Setup;
        var record = New(setup, setup.Piece.Id);
        record.practice = 100;
        (record.bpm, record.tBpm) = (place, count);
        if (setup.IsByHeart) record.memp = 100;
        if (IsSpeed(setup)) record.spdp = 100;
        if (IsSuperSpeed(setup)) record.ssdp = 100;
        if (IsInsanity(run)) record.insp = 100;
        if (setup.IsMastery) record.mstp = 100;
        return record;
    }

    /// <summary>The practice percentage that a record has for the current mode.</summary>
    public static int GetCurrentGameModePracticeScore(RunState run, AnnotationScore score) =>
        IsInsanity(run) ? score.insp
        : run.Setup.IsByHeart ? score.memp
        : IsSuperSpeed(run.Setup) ? score.ssdp
        : IsSpeed(run.Setup) ? score.spdp
        : run.Setup.IsMastery ? score.mstp
        : score.practice;

    /// <summary>By heart or by ear, and at super speed.</summary>
    private static bool IsInsanity(RunState run) => (run.Setup.IsByHeart || run.Setup.IsByEar) && !run.isRetired && IsSuperSpeed(run.Setup);

    private static bool IsSpeed(RunSetup setup) => setup.TargetTempo == 125;

    private static bool IsSuperSpeed(RunSetup setup) => setup.TargetTempo == 150;

    private static AnnotationScore New(RunSetup setup, string id) => new() { id = id, instr = (int)setup.Instrument.Kind };
}
