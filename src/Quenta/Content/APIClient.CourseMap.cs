using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Content;

public sealed partial class APIClient
{
    /// <summary>The course map of the current instrument.</summary>
    public HJ HJList() => hjListCLient.Current;

    public HJ HJListPiano() => hjListCLient.HJListPiano();

    public HJ HJListVirtualPiano() => hjListCLient.HJListVirtualPiano();

    public HJ HJListVG() => hjListCLient.HJListVG();

    public HJ HJListRG() => hjListCLient.HJListRG();

    /// <summary>Looks on the current map only: two maps may use one id for different songs.</summary>
    public HJChallenge? GetHJChallengeById(string id) => HJList().GetChallengeById(id);

    /// <summary>
    /// The lesson or exercise of the course that holds a drill, or the one after it in the same challenge. Exercises are
    /// looked for at the speed asked for.
    /// </summary>
    public Annotation? GetAnnotationForPlusDrill(string drillId, bool getNextAnnotationIfLastDrill, bool isSpeedExercise, bool isSuperSpeedExercise)
    {
        var exercises = !isSpeedExercise ? APIClientHJList.CTExercises
            : isSuperSpeedExercise ? APIClientHJList.CTExercisesSuperSpeed
            : APIClientHJList.CTExercisesSpeed;
        foreach (var challenge in HJList().Challenges.Where(challenge => challenge.challengeType == "lesson" || challenge.challengeType == exercises))
        {
            var isNext = false;
            foreach (var part in challenge.parts.Where(part => part.info.drills.Length > 0))
            {
                var holdsDrill = part.info.IndexOfDrill(drillId) >= 0;
                if (isNext || holdsDrill && !getNextAnnotationIfLastDrill) return part.song.Annotations[0];
                if (!holdsDrill) continue;
                getNextAnnotationIfLastDrill = false;
                isNext = true;
            }
        }
        return null;
    }

    /// <summary>
    /// Builds all maps, so that every item knows its level. The menu calls it on its first arrival. A development build
    /// also logs what is wrong with the content.
    /// </summary>
    public void configureContent()
    {
        var maps = hjListCLient.All(forceRefresh: true);
        if (!VadLogger.loggingEnabled) return;
        var faults = ContentCheck.OfCourses(maps);
        if (GameInfo.isVirtualGuitarMode) faults = faults.Concat(ContentCheck.OfVirtualGuitar(HJListVG(), this));
        foreach (var fault in faults) ErrorLog.Write(fault);
    }
}
