using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Menu;

/// <summary>A piece chosen in the menu, and the track to play.</summary>
public sealed record SelectedAnnotationObject(Annotation melodyAnnotation, Annotation? rhythmAnnotation = null, bool isMelody = true)
{
    public Annotation selectedAnnotation => isMelody ? melodyAnnotation : rhythmAnnotation ?? melodyAnnotation;

    /// <summary>Plays the melody if there is no rhythm track.</summary>
    public static SelectedAnnotationObject Of(Annotation annotation, SongType songType)
    {
        if (songType == SongType.Melody || !annotation.HasRhythmChords) return new SelectedAnnotationObject(annotation);
        var twin = APIClientSingleton.Instance.FindAnnotationById(APIClient.getRhythmTrackId(annotation.Id));
        if (twin is null) VadLogger.Log("WARNING: Rhythm Annotation not found for " + annotation.Inline.DisplayName);
        return new SelectedAnnotationObject(annotation, twin, isMelody: twin is null);
    }
}
