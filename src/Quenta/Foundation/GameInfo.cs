using Quenta.Content;
using Quenta.Lessons;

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

    public static void SetGameOverInfo(GameOverInfo info) => gameOverInfo = info;

    public static void SetTrainingGameOverInfo(TrainingGameOverInfo info) => trainingGameOverInfo = info;

    public static void ResetSelectedAnnotation()
    {
        songAnnotation = null;
        selectedDrillId = null;
        activeAnnotation = null;
    }

    /// <summary>File name of the chosen song's picture; empty without a song.</summary>
    public static string CurrentSongArtUrl() =>
        songAnnotation is null ? "" : Path.GetFileNameWithoutExtension(songAnnotation.TrackHref) + ".jpg";
}
