using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;

namespace Quenta.Tester;

/// <summary>Lists songs and lessons that aren't in the course, as rows ready for its file.</summary>
public static class CourseGaps
{
    private static readonly string[] Forms = ["", "Mastery", "Speed", "SuperSpeed"];

    /// <summary>The lessons of all instruments that are on no course. Their level is yet to be chosen.</summary>
    public static IEnumerable<string> Lessons()
    {
        var known = CourseData.RowsOfAllCourses.Select(row => row.Id).ToHashSet();
        return CourseData.LessonsOnNoCourse.Select(lesson =>
        {
            var song = APIClient.MelodyId(lesson.Song);
            var id = $"challenge.t.{song}learn";
            // A lesson of the course may have the same song.
            if (known.Contains(id)) id = $"challenge.t.{lesson.Script}";
            // Its name then begins with "How to play:" in a line of its own, which the course adds by itself.
            var title = APIClientSingleton.Instance.GetAnnotationById(song).DisplyName.Split('\n')[^1];
            return $$"""{"level": 1, "category": "tutorial", "kind": "lesson", "id": "{{id}}", "type": "lesson", "song": {{lesson.Song}}, "script": "{{lesson.Script}}", "songTitle": [{"text": "{{title}}"}]}""";
        });
    }

    /// <summary>Four rows for the melody of each song, and four for its rhythm, level by level.</summary>
    public static IEnumerable<string> Of(HJ course, IEnumerable<Song> levels)
    {
        var played = course.Challenges.SelectMany(challenge => challenge.parts).Select(part => part.song.Annotations[0].Id).ToHashSet();
        foreach (var (index, level) in levels.Index())
        {
            foreach (var song in level.Annotations.Where(song => song.Available && !played.Contains(song.Id)))
            {
                // Some melodies consist of chords.
                var category = VadPlayerPrefs.spacialRhythmAnnotationIds.Contains(song.Id) ? "rhythm" : "melody";
                if (song.Drills.Length > 0) foreach (var row in Rows("Melody", category)) yield return row;
                if (song.RhythmDrills.Length > 0) foreach (var row in Rows("Rhythm", "rhythm")) yield return row;

                IEnumerable<string> Rows(string track, string category) => Forms.Select(form =>
                    $$"""{"level": {{index + 1}}, "category": "{{category}}", "kind": "song", "id": "challenge.{{song.Id}}.{{track}}{{form}}", "type": "{{track.ToLowerInvariant()}}_song", "song": {{song.Id.Split('.')[1]}}, "display": "{{track}}{{form}}"}""");
            }
        }
    }
}
