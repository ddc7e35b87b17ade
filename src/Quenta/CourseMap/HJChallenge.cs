using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>A step of a course: a song, an exercise, a lesson or a trainer.</summary>
public sealed class HJChallenge
{
    /// <summary>The id under which the player's progress is stored.</summary>
    public string id = "";

    public int level;

    /// <summary>A type such as "lesson" or "melody_song"; its ending may name the mode.</summary>
    public string challengeType = "";

    public string displayName = "";

    /// <summary>Index of its list in the level, from 0 for tutorial to 4 for plus.</summary>
    public int cidx;

    /// <summary>The pieces to play; empty for a trainer.</summary>
    public HJChallengePart[] parts = [];

    public Learn? learn;

    /// <summary>The mode that the course requires.</summary>
    public GameMode Mode => parts is [{ challengeType: ChallengeType.Song } part, ..] ? ModeOf(part.songDisplayType) : challengeType switch
    {
        "fretboard_interval_training" => GameMode.Intervals,
        _ when challengeType.EndsWith("_memory", StringComparison.Ordinal) => GameMode.Memory,
        _ when challengeType.EndsWith("_hearing", StringComparison.Ordinal) => GameMode.PlayByEar,
        _ when challengeType.EndsWith("_super_speed", StringComparison.Ordinal) => GameMode.SuperSpeed,
        _ when challengeType.EndsWith("_speed", StringComparison.Ordinal) => GameMode.Speed,
        _ => GameMode.Normal,
    };

    /// <summary>What starts it from the course. Repeating a completed challenge doesn't change the player's place on the course.</summary>
    public Choice Choice => IsCompleted()
        ? new Choice { Mode = Mode, IsOfCourse = true }
        : new Choice { Mode = Mode, IsOfCourse = true, LetsGo = true, ChallengeId = id };

    /// <summary>Whether this challenge is completed, by the current scores or by those of the other play mode.</summary>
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

    /// <summary>The position, from 1, of the trainer's last completed exercise, and the number of exercises.</summary>
    public (int Completed, int Total) getCompletedCountFromLearn(bool useOtherUserData = false)
    {
        if (learn?.Trainer is not { } trainer) return (0, 0);
        var items = trainer.IsProgression && learn.levels.Length > 0 ? [.. learn.levels.Select(trainer.LevelId)] : learn.challengeIds;
        return (Array.FindLastIndex(items, item => IsExerciseCompleted(trainer, item, useOtherUserData)) + 1, items.Length);
    }

    /// <summary>The exercises for this step: those not completed yet, or all of them if there are none left.</summary>
    /// <param name="trainer">The trainer for this step's mode.</param>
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
