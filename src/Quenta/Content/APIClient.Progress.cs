using Quenta.Foundation;

namespace Quenta.Content;

public sealed partial class APIClient
{
    /// <summary>Writes the player's progress into an item; with the filter, items that the virtual guitar cannot play become unavailable.</summary>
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

        // Whoever has done all drills is almost half way.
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

    // Who can play the whole piece has no need of its drills.
    private static int CompletedDrills(AnnotationInfo info, AnnotationScore score) =>
        score.practice >= 100 || score.play >= 100 ? info.drills.Length : info.drills.Count(drill => drill.isCompleted);
}
