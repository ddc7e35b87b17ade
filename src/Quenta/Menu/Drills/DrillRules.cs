using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;

namespace Quenta.Menu;

/// <summary>Decides with which drill a piece begins, or that the player chooses it.</summary>
public static class DrillRules
{
    /// <summary>Whoever has done a drill of the piece knows them, and chooses. Null for a piece without drills.</summary>
    public static DrillInfo? FirstOf(AnnotationInfo info, GameMode mode) => Completed(info, mode) > 0 ? null : info.drills.FirstOrDefault();

    /// <summary>Who is led by the course goes on behind the last drill that he has done. Null when that was the last of all.</summary>
    public static DrillInfo? NextOf(AnnotationInfo info, GameMode mode) =>
        // By ear they are not counted.
        info.drills.ElementAtOrDefault(mode == GameMode.PlayByEar ? 0 : Array.FindLastIndex(info.drills, drill => drill.IsCompletedIn(mode)) + 1);

    /// <summary>A lesson is its last drill; the others lead there.</summary>
    /// <param name="isLed">The course says what is played, and not the player.</param>
    public static DrillInfo? FirstOfChallenge(AnnotationInfo info, bool isLesson, bool isLed, GameMode mode) =>
        isLesson ? info.drills.LastOrDefault()
        : isLed || info.drills.Length == 1 ? NextOf(info, mode) ?? info.drills.FirstOrDefault()
        : FirstOf(info, mode);

    /// <summary>
    /// A drill of the course is played to the track of the exercise that holds it, and then counts for itself alone. Null
    /// when it belongs to nothing.
    /// </summary>
    /// <param name="way">How it is played.</param>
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
