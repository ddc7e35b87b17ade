using Quenta.Foundation;

namespace Quenta.Content;

public sealed partial class APIClient
{
    /// <summary>Writes the player's progress into an item; with the filter, items that the virtual guitar cannot play become unavailable.</summary>
    public void AddUserDataToAnnoation(Annotation annotation, bool filterPlayModeSongs)
    {
        var info = GetAnnotationInfo(annotation.Id);
        var score = Score(annotation.Id);
        var completedDrills = CompletedDrills(info, score);

        annotation.Available = !filterPlayModeSongs || !ContainsUnsupportedAnnotation(info);
        annotation.HasRhythmChords = info.hasRhythmChords;
        annotation.HasDrumTrack = info.hasDrumTrack;
        annotation.Drills = info.DrillIds();
        annotation.DrillsCount = info.drills.Length;
        annotation.UserCompletedDrills = completedDrills;
        annotation.UserPracticeScore = score.practice;
        annotation.UserPlayScore = Math.Max(score.play, score.practice);
        annotation.UserPlayHighScore = score.score;
        annotation.MaxSpeedCompleted = score.spd >= 100;
        annotation.AllGoodCompleted = score.score >= GameScoreObject.MasteredScoreLimit;
        annotation.AllGreatCompleted = score.score >= GameScoreObject.PerfectedScoreLimit;
        annotation.MemoryCompleted = score.mem >= 100;

        // Whoever has done all drills is almost half way.
        var best = Math.Max(annotation.UserPlayScore, completedDrills < info.drills.Length ? 0 : 40);
        annotation.UserBestOverallScore = info.onlyDrills ? completedDrills * 100 / info.drills.Length : best;

        if (info.hasRhythmChords) AddRhythmData(annotation, filterPlayModeSongs);
        else annotation.UserRhythmChordScore = 100;
    }

    public Song AddUserDataToSong(Song song, bool filterPlayModeSongs)
    {
        foreach (var annotation in song.Annotations) AddUserDataToAnnoation(annotation, filterPlayModeSongs);
        return song;
    }

    private void AddRhythmData(Annotation annotation, bool filterPlayModeSongs)
    {
        var info = GetAnnotationInfo(RhythmTwinId(annotation.Id));
        var score = Score(info.annotationId);

        annotation.Available &= !filterPlayModeSongs || !ContainsUnsupportedAnnotation(info);
        annotation.RhythmDrills = info.DrillIds();
        annotation.DrillsCountRhythm = info.drills.Length;
        annotation.UserCompletedDrillsRhythm = CompletedDrills(info, score);
        annotation.UserRhythmChordScore = Math.Max(score.play, Math.Min(score.practice, 80));
        annotation.UserRhythmPracticeScore = score.practice;
        annotation.UserRhythmPlayScore = Math.Max(score.play, score.practice);
        annotation.UserRhythmPlayHighScore = score.score;
        annotation.RhythmMaxSpeedCompleted = score.spd >= 100;
        annotation.RhythmAllGoodCompleted = score.score >= GameScoreObject.MasteredScoreLimit;
        annotation.RhythmAllGreatCompleted = score.score >= GameScoreObject.PerfectedScoreLimit;
        annotation.RhythmMemoryCompleted = score.mem >= 100;
    }

    // Who can play the whole piece has no need of its drills.
    private static int CompletedDrills(AnnotationInfo info, AnnotationScore score) =>
        score.practice >= 100 || score.play >= 100 ? info.drills.Length : info.drills.Count(drill => drill.isCompleted);

    private static AnnotationScore Score(string annotationId) => VadPlayerPrefs.GetAnnotationScoreNew(annotationId, false);
}
