using Quenta.Content;

namespace Quenta.Foundation;

/// <summary>What to play, and how. One scene writes it, the next one reads it; it isn't saved.</summary>
public static partial class GameInfo
{
    /// <summary>The latest choice. Most of the properties below are part of it.</summary>
    public static Choice choice { get; private set; } = new();

    /// <summary>The content to play: the chosen drill, or else the chosen song.</summary>
    public static Annotation? activeAnnotation => choice.Piece;

    /// <summary>The melody of the chosen song, which has the track and the picture.</summary>
    public static Annotation? songAnnotation => choice.Song;

    public static PlayMode playMode => choice.PlayMode;
    public static PlayType playType => choice.PlayType;
    public static SongType songType => choice.SongType;
    public static bool isOnlyDrills => choice.IsOnlyDrills;
    public static string? selectedDrillId => choice.DrillId;
    public static Learn? learn => choice.Learn;

    public static bool isMemory => choice.IsByHeart;
    public static bool isInterval => choice.Mode == GameMode.Intervals;
    public static bool isVirtualGuitarFreeMode => choice.IsFreePlay;
    public static string currentHerosJourneyChallengeId => choice.ChallengeId;

    /// <summary>The result of the last song.</summary>
    public static GameOverInfo? gameOverInfo { get; private set; }

    /// <summary>The result of the last training.</summary>
    public static TrainingGameOverInfo trainingGameOverInfo { get; private set; } = new();

    /// <summary>The kinds of chords that progressions have introduced since the program started.</summary>
    public static string[] introducedChords { get; set; } = [];

    /// <summary>Replaces the previous choice.</summary>
    public static void Choose(Choice next)
    {
        if (next.Item is not { } item)
        {
            choice = next;
            return;
        }
        var catalogue = APIClientSingleton.Instance;
        var song = APIClient.IsRhythmTwin(item.Id) ? catalogue.GetAnnotationById(APIClient.MelodyId(item.Id)) : item;
        if (song.TrackHref.Length == 0) song.TrackHref = item.TrackHref;
        choice = next with { Song = song, Piece = catalogue.GetAnnotationById(string.IsNullOrEmpty(next.DrillId) ? item.Id : next.DrillId) };
    }

    /// <summary>Chooses another piece or drill, with the mode and options of the last one.</summary>
    public static void SetSelectedAnnotation(
        Annotation annotation, PlayMode mode, PlayType type, SongType sType, bool onlyDrills, string? drillId, Learn? learnObj) =>
        Choose(choice with { Item = annotation, PlayMode = mode, PlayType = type, SongType = sType, IsOnlyDrills = onlyDrills, DrillId = drillId, Learn = learnObj });

    public static void SetGameOverInfo(GameOverInfo? info) => gameOverInfo = info;

    public static void SetTrainingGameOverInfo(TrainingGameOverInfo info) => trainingGameOverInfo = info;
}
