using Quenta.Foundation;

namespace Quenta.Content;

public sealed partial class APIClient
{
    /// <summary>
    /// Adds the player's progress to an item. With the filter, items that can't be played on the virtual guitar become unavailable.
    /// </summary>
    public void AddUserDataToAnnoation(Annotation annotation, bool filterPlayModeSongs)
    {
        var info = GetAnnotationInfo(annotation.Id);
        var score = VadPlayerPrefs.GetAnnotationScoreNew(annotation.Id, false);
        var completedDrills = CompletedDrills(info, score);

        annotation.Available = !filterPlayModeSongs || !ContainsUnsupportedAnnotation(info);
        annotation.HasRhythmChords = info.hasRhythmChords;
        annotation.HasDrumTrack = info.hasDrumTrack;
        annotation.Drills = info.DrillIds();
        annotation.UserPlayScore = Math.Max(score.play, score.practice);

        // All drills together count for almost half of the score.
        var best = Math.Max(annotation.UserPlayScore, completedDrills < info.drills.Length ? 0 : 40);
        annotation.UserBestOverallScore = info.onlyDrills ? completedDrills * 100 / info.drills.Length : best;

        if (!info.hasRhythmChords) return;
        var rhythm = GetAnnotationInfo(RhythmTwinId(annotation.Id));
        annotation.Available &= !filterPlayModeSongs || !ContainsUnsupportedAnnotation(rhythm);
        annotation.RhythmDrills = rhythm.DrillIds();
    }

    public Song AddUserDataToSong(Song song, bool filterPlayModeSongs)
    {
        foreach (var annotation in song.Annotations) AddUserDataToAnnoation(annotation, filterPlayModeSongs);
        return song;
    }

    // A player who can play the whole piece doesn't need its drills.
    private static int CompletedDrills(AnnotationInfo info, AnnotationScore score) =>
        score.practice >= 100 || score.play >= 100 ? info.drills.Length : info.drills.Count(drill => drill.isCompleted);
}
