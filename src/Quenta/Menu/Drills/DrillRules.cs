using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;

namespace Quenta.Menu;

/// <summary>Decides which drill of a piece starts, or whether the player chooses one.</summary>
public static class DrillRules
{
    /// <summary>The first drill. Null if the player has completed any drill and can therefore choose, or if the piece has none.</summary>
    public static DrillInfo? FirstOf(AnnotationInfo info, GameMode mode) => Completed(info, mode) > 0 ? null : info.drills.FirstOrDefault();

    /// <summary>The drill after the last completed one, for players who follow the course. Null after the final drill.</summary>
    public static DrillInfo? NextOf(AnnotationInfo info, GameMode mode) =>
        // Drills played by ear aren't counted.
        info.drills.ElementAtOrDefault(mode == GameMode.PlayByEar ? 0 : Array.FindLastIndex(info.drills, drill => drill.IsCompletedIn(mode)) + 1);

    /// <summary>A lesson starts with its last drill, because the others only prepare for it.</summary>
    /// <param name="isLed">The course chooses what to play, not the player.</param>
    public static DrillInfo? FirstOfChallenge(AnnotationInfo info, bool isLesson, bool isLed, GameMode mode) =>
        isLesson ? info.drills.LastOrDefault()
        : isLed || info.drills.Length == 1 ? NextOf(info, mode) ?? info.drills.FirstOrDefault()
        : FirstOf(info, mode);

    /// <summary>
    /// A drill of the course plays to the backing track of the exercise that contains it, and only its own result counts. Null if no
    /// piece contains it.
    /// </summary>
    public static Choice? OfCourse(string drillId, Learn? learn, Choice way)
    {
        var catalogue = APIClientSingleton.Instance;
        if (catalogue.FindAnnotationById(APIClient.GetParentAnnotaionIdFromDrillAnnotationId(drillId)) is not { } melody) return null;
        var exercise = catalogue.GetAnnotationForPlusDrill(drillId, getNextAnnotationIfLastDrill: false, way.TargetTempo > 100, way.TargetTempo == 150);
        if (exercise is not null) melody.TrackHref = exercise.TrackHref;
        return way with { Item = melody, PlayMode = PlayMode.Drill, PlayType = PlayType.HerosJourney, DrillId = drillId, IsOnlyDrills = exercise is not null, Learn = learn };
    }

    private static int Completed(AnnotationInfo info, GameMode mode) => mode switch
    {
        GameMode.SuperSpeed or GameMode.Insanity => info.CompletedSuperSpeedDrills(),
        GameMode.Speed => info.CompletedSpeedDrills(),
        _ => info.CompletedDrills(),
    };
}
