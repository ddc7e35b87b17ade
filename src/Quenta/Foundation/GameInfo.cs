using Quenta.Content;

namespace Quenta.Foundation;

/// <summary>What is played and how. One scene writes it, the next one reads it; nothing of it is stored.</summary>
public static partial class GameInfo
{
    /// <summary>The content played: the chosen drill, else the chosen song.</summary>
    public static Annotation? activeAnnotation;

    /// <summary>The melody of the chosen song, which has the track and the picture.</summary>
    public static Annotation? songAnnotation;

    public static PlayMode playMode;
    public static PlayType playType;
    public static SongType songType;
    public static bool isOnlyDrills;
    public static string? selectedDrillId;
    public static Learn? learn;

    /// <summary>The course challenge being played; empty without one.</summary>
    public static string currentHerosJourneyChallengeId = "";

    public static GameOverInfo? gameOverInfo;
    public static TrainingGameOverInfo trainingGameOverInfo = new();

    /// <summary>Chooses what is played next: a piece, or one of its drills.</summary>
    public static void SetSelectedAnnotation(
        Annotation annotation, PlayMode mode, PlayType type, SongType sType, bool onlyDrills, string? drillId, Learn? learnObj)
    {
        var catalogue = APIClientSingleton.Instance;
        songAnnotation = APIClient.IsRhythmTwin(annotation.Id) ? catalogue.GetAnnotationById(APIClient.MelodyId(annotation.Id)) : annotation;
        if (songAnnotation.TrackHref.Length == 0) songAnnotation.TrackHref = annotation.TrackHref;
        activeAnnotation = catalogue.GetAnnotationById(string.IsNullOrEmpty(drillId) ? annotation.Id : drillId);
        playMode = mode;
        playType = type;
        songType = sType;
        isOnlyDrills = onlyDrills;
        selectedDrillId = drillId;
        learn = learnObj;
    }

    public static void SetGameOverInfo(GameOverInfo info) => gameOverInfo = info;

    public static void SetTrainingGameOverInfo(TrainingGameOverInfo info) => trainingGameOverInfo = info;

    /// <summary>File name of the chosen song's picture, which is that of its track; empty without one.</summary>
    public static string CurrentSongArtUrl() =>
        Path.GetFileNameWithoutExtension(songAnnotation?.TrackHref) is { Length: > 0 } track ? track + ".jpg" : "";
}
