using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Game;

/// <summary>Leads from drill to drill and then to the song itself, or from one exercise to the next.</summary>
internal static class DrillChain
{
    private static string DrillId => GameInfo.selectedDrillId ?? "";

    private static AnnotationInfo Item => APIClientSingleton.Instance.GetAnnotationInfo(APIClient.GetParentAnnotaionIdFromDrillAnnotationId(DrillId));

    /// <summary>Saves the chosen drill as completed, and returns the number of completed ones.</summary>
    public static SongProgressInfo? Keep(RunState run)
    {
        var item = Item;
        var index = item.IndexOfDrill(DrillId);
        if (index < 0)
        {
            ErrorLog.Write($"{item.annotationId} has no drill {DrillId}: it was played, but can't be counted");
            return null;
        }
        var progress = Progress(index, index + 1, item.CompletedDrillsForCurrentGameMode(), item.drills.Length);
        VadPlayerPrefs.PatchAnnotationScore(Score(run), GameInfo.isOnlyDrills ? AnnotationScoreType.Exercise : AnnotationScoreType.SongDrill);
        return progress;
    }

    /// <summary>The record of the chosen drill as completed.</summary>
    public static AnnotationScore Score(RunState run) => ScoreRecords.OfDrill(run, Item.IndexOfDrill(DrillId) + 1, Item.drills.Length);

    /// <summary>Chooses what follows. False if this was the end.</summary>
    /// <param name="progress">The player's progress with what follows; null if that is just the next drill.</param>
    public static bool SelectNext(out SongProgressInfo? progress)
    {
        progress = null;
        var item = Item;
        var index = item.IndexOfDrill(DrillId);
        if (index < 0) return false;
        if (index + 1 < item.drills.Length) Select(GameInfo.songAnnotation!, item.drills[index + 1].annotationId);
        else progress = GameInfo.isOnlyDrills ? SelectNextExercise() : SelectSong();
        return progress is not null || index + 1 < item.drills.Length;
    }

    private static SongProgressInfo SelectSong()
    {
        var song = GameInfo.songAnnotation!.TrackOf(GameInfo.songType);
        GameInfo.SetSelectedAnnotation(song, PlayMode.Practice, GameInfo.playType, GameInfo.songType, onlyDrills: false, drillId: null, learnObj: null);
        var practice = VadPlayerPrefs.GetPracticeScore(song.Id);
        return new SongProgressInfo(song.Id, GameInfo.songAnnotation!.DisplyName, PlayMode.Practice, PlayType.Normal, practice, practice, practice, 100, isPercentage: true,
            ScoreRecords.getSongModeFromAnnotationId(song.Id));
    }

    /// <summary>Null if the player follows the course, because the next challenge then comes from there.</summary>
    private static SongProgressInfo? SelectNextExercise()
    {
        var catalogue = APIClientSingleton.Instance;
        if (NavigationInfo.LetsGo || catalogue.GetAnnotationForPlusDrill(DrillId, true, NavigationInfo.LetsGoSpeed, NavigationInfo.LetsGoSuperSpeed) is not { } next) return null;
        if (catalogue.GetAnnotationDrillIds(next) is not [var first, ..]) return null;
        Select(next, first);
        var item = Item;
        var completed = item.CompletedDrillsForCurrentGameMode();
        return Progress(completed, completed, completed, item.drills.Length);
    }

    private static void Select(Annotation item, string drillId) =>
        GameInfo.SetSelectedAnnotation(item, PlayMode.Drill, GameInfo.playType, GameInfo.songType, GameInfo.isOnlyDrills, drillId, learnObj: null);

    private static SongProgressInfo Progress(int from, int to, int best, int count) => new(
        GameInfo.activeAnnotation!.Id, GameInfo.songAnnotation!.DisplyName, PlayMode.Drill, GameInfo.isOnlyDrills ? PlayType.Exercises : PlayType.Normal, from, to, best, count,
        isPercentage: false, GameInfo.isOnlyDrills ? SongMode.None : ScoreRecords.getSongModeFromAnnotationId(GameInfo.activeAnnotation.Id));
}
