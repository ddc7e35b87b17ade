using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>One step of a course: a song, an exercise, a lesson or a trainer.</summary>
public sealed class HJChallenge
{
    /// <summary>The player's progress is stored under it.</summary>
    public string id = "";

    public int level;

    /// <summary>A word such as "lesson" or "melody_song"; its ending may name the way to play.</summary>
    public string challengeType = "";

    public string displayName = "";

    /// <summary>The place of its list in the level: 0 tutorial to 4 plus.</summary>
    public int cidx;

    /// <summary>What is played; empty for a trainer.</summary>
    public HJChallengePart[] parts = [];

    public Learn? learn;

    /// <summary>The way to play that the course asks for.</summary>
    public GameMode Mode => parts is [{ challengeType: ChallengeType.Song } part, ..] ? ModeOf(part.songDisplayType) : challengeType switch
    {
        "fretboard_interval_training" => GameMode.Intervals,
        _ when challengeType.EndsWith("_memory", StringComparison.Ordinal) => GameMode.Memory,
        _ when challengeType.EndsWith("_hearing", StringComparison.Ordinal) => GameMode.PlayByEar,
        _ when challengeType.EndsWith("_super_speed", StringComparison.Ordinal) => GameMode.SuperSpeed,
        _ when challengeType.EndsWith("_speed", StringComparison.Ordinal) => GameMode.Speed,
        _ => GameMode.Normal,
    };

    /// <summary>Whether the stored scores say that this challenge is done, those of the other play mode if asked.</summary>
    public bool IsCompleted(bool useOtherUserModeData = false)
    {
        if (parts is not [var part, ..])
        {
            if (learn?.Trainer is null) return true;
            var (completed, total) = getCompletedCountFromLearn(useOtherUserModeData);
            return completed == total;
        }
        if (learn?.Trainer is not null) return part.info.CompletedFinalDrill(useOtherUserModeData);
        if (part.challengeType == ChallengeType.Song) return IsSongCompleted(part, useOtherUserModeData);
        return part.info.onlyDrills
            ? part.info.CompletedFinalDrill(useOtherUserModeData, challengeType == APIClientHJList.CTExercisesSpeed, challengeType == APIClientHJList.CTExercisesSuperSpeed)
            : VadPlayerPrefs.GetAnnotationScoreNew(part.song.Annotations[0].Id, useOtherUserModeData).play >= 100;
    }

    /// <summary>The place of a trainer's last exercise that is done, from 1, and how many exercises it has.</summary>
    public (int Completed, int Total) getCompletedCountFromLearn(bool useOtherUserData = false)
    {
        if (learn?.Trainer is not { } trainer) return (0, 0);
        var items = trainer.IsProgression && learn.levels.Length > 0 ? [.. learn.levels.Select(trainer.LevelId)] : learn.challengeIds;
        return (Array.FindLastIndex(items, item => IsExerciseCompleted(trainer, item, useOtherUserData)) + 1, items.Length);
    }

    /// <summary>What a trainer trains on this step: the exercises that are left, or all of them again once they are done.</summary>
    /// <param name="trainer">The one for this step's mode.</param>
    public Learn ToTrain(TrainerItem trainer)
    {
        return trainer.ToLearn(Left(learn!.challengeIds, id => id), Left(learn.levels, trainer.LevelId));

        T[] Left<T>(T[] items, Func<T, string> idOf) => items.Where(item => !IsExerciseCompleted(trainer, idOf(item), false)).ToArray() is { Length: > 0 } left ? left : items;
    }

    private static bool IsSongCompleted(HJChallengePart part, bool useOtherUserModeData)
    {
        var id = part.song.Annotations[0].Id;
        var melody = VadPlayerPrefs.GetAnnotationScoreNew(id, useOtherUserModeData);
        var rhythm = VadPlayerPrefs.GetAnnotationScoreNew(APIClient.RhythmTwinId(id), useOtherUserModeData);
        return part.songDisplayType switch
        {
            SongDisplayType.Melody => Percent.IsFull(melody.play, melody.practice),
            SongDisplayType.Rhythm => Percent.IsFull(rhythm.play, rhythm.practice),
            SongDisplayType.MelodyMemory => Percent.IsFull(melody.mem, melody.memp),
            SongDisplayType.RhythmMemory => Percent.IsFull(rhythm.mem, rhythm.memp),
            SongDisplayType.MelodyHearing => Percent.IsFull(melody.ear),
            SongDisplayType.RhythmHearing => Percent.IsFull(rhythm.ear),
            SongDisplayType.MelodyMastery => Percent.IsFull(melody.mst),
            SongDisplayType.RhythmMastery => Percent.IsFull(rhythm.mst),
            SongDisplayType.MelodySpeed => Percent.IsFull(melody.spd, melody.ssd, melody.ssdp),
            SongDisplayType.ExerciseSpeed => Percent.IsFull(melody.spd, melody.spdp, melody.ssd),
            SongDisplayType.RhythmSpeed => Percent.IsFull(rhythm.spd, rhythm.ssd, rhythm.ssdp),
            SongDisplayType.MelodySuperSpeed or SongDisplayType.ExerciseSuperSpeed => Percent.IsFull(melody.ssd, melody.ssdp),
            SongDisplayType.RhythmSuperSpeed => Percent.IsFull(rhythm.ssd, rhythm.ssdp),
            _ => Percent.IsFull(melody.play, melody.practice, rhythm.play, rhythm.practice),
        };
    }

    private bool IsExerciseCompleted(TrainerItem trainer, string id, bool useOtherUserData)
    {
        if (trainer.ScoreIdOf(id) is not { } scored) return false;
        var score = VadPlayerPrefs.GetAnnotationScoreNew(scored, useOtherUserData);
        return trainer.Way == TrainerWay.Search ? Percent.IsFull(score.bpm) : IsPlayed(score);
    }

    private bool IsPlayed(AnnotationScore score) => Mode switch
    {
        GameMode.Memory => Percent.IsFull(score.mem),
        GameMode.PlayByEar => Percent.IsFull(score.ear),
        GameMode.SuperSpeed => Percent.IsFull(score.ssd),
        GameMode.Speed => Percent.IsFull(score.spd, score.ssd),
        _ => Percent.IsFull(score.play),
    };

    private static GameMode ModeOf(SongDisplayType display) => display switch
    {
        SongDisplayType.MelodyMemory or SongDisplayType.RhythmMemory => GameMode.Memory,
        SongDisplayType.MelodyMastery or SongDisplayType.RhythmMastery => GameMode.Mastery,
        SongDisplayType.MelodySpeed or SongDisplayType.RhythmSpeed => GameMode.Speed,
        SongDisplayType.MelodySuperSpeed or SongDisplayType.RhythmSuperSpeed => GameMode.SuperSpeed,
        _ => GameMode.Normal,
    };
}
