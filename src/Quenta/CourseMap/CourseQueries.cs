using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.CourseMap;

/// <summary>Queries about the courses, as extensions of the catalogue.</summary>
public static class CourseQueries
{
    extension(APIClient catalogue)
    {
        /// <summary>
        /// The lesson or exercise of the course that contains a drill, or the next one in the same challenge. For exercises, it
        /// searches the version with the requested speed.
        /// </summary>
        public Annotation? GetAnnotationForPlusDrill(string drillId, bool getNextAnnotationIfLastDrill, bool isSpeedExercise, bool isSuperSpeedExercise)
        {
            var exercises = !isSpeedExercise ? APIClientHJList.CTExercises
                : isSuperSpeedExercise ? APIClientHJList.CTExercisesSuperSpeed
                : APIClientHJList.CTExercisesSpeed;
            foreach (var challenge in catalogue.HJList().Challenges.Where(challenge => challenge.challengeType == "lesson" || challenge.challengeType == exercises))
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
        /// Builds all maps, so that every item knows its level. The menu calls this when it first opens. Development builds also
        /// log faults in the content.
        /// </summary>
        public void configureContent()
        {
            var maps = catalogue.AllHJLists(forceRefresh: true);
            if (!VadLogger.loggingEnabled) return;
            var faults = ContentCheck.OfCourses(maps);
            if (GameInfo.isVirtualGuitarMode) faults = faults.Concat(ContentCheck.OfVirtualGuitar(catalogue.HJListVG(), catalogue));
            foreach (var fault in faults) ErrorLog.Write(fault);
        }
    }
}
