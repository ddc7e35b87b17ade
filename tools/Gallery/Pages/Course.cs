/*
 * Opens the course map for a player with made-up progress. Open hands GoFar to Menu.Open together
 * with the labels to press, and GoFar stores full scores and the current challenge in the player's
 * preferences before it activates the menu. Films does the same, and then also supplies remote
 * values that link pieces to films.
 */
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;

namespace Quenta.Gallery.Pages;

/// <summary>The course of a player who has reached the rhythms of the second level.</summary>
public static class Course
{
    public static View Map() => Open();

    public static View NextChallenge() => Open("2 Rhythm");

    public static View StopThatIsDone() => Open("2 Melody");

    /// <summary>The course requires a special mode.</summary>
    public static View SpecialWay() => Open("3 Musicality");

    /// <summary>The website has films about these pieces.</summary>
    public static View Films() => Menu.Open(NavigationInfo.View.HerosJourney, menu =>
    {
        GoFar(menu);
        // Builds one JSON link for each part of the melody challenges at index 2, the level that
        // is pressed as "3 Melody".
        var links = APIClientSingleton.Instance.HJList().levels[2].melody.SelectMany(challenge => challenge.parts)
            .Select(part => $$"""{"AnnotationId":"{{part.song.Annotations[0].Id}}","DefaultHref":"https://films.example"}""");
        // Must be set before the forced fetch on the next line, which is there to read it.
        VadFirebase.RemoteValues = () => new Dictionary<string, string> { ["annotation_links"] = $$"""{"Links":[{{string.Join(',', links)}}]}""" };
        VadFirebase.FetchAsync(force: true);
    }, "3 Melody");

    private static View Open(params string[] presses) => Menu.Open(NavigationInfo.View.HerosJourney, GoFar, presses);

    private static void GoFar(View menu)
    {
        var course = APIClientSingleton.Instance.HJList();
        // Finishes the first level's tutorial and plus challenges, the second level's melodies and
        // first eleven rhythms, and three melodies of the third level.
        HJChallenge[] done = [.. course.levels[0].tutorial, .. course.levels[0].plus, .. course.levels[1].melody, .. course.levels[1].rhythm.Take(11), .. course.levels[2].melody.Take(3)];
        foreach (var part in done.SelectMany(challenge => challenge.parts))
        {
            // A part gets a score for its drills, for the annotation itself and for its rhythm
            // twin, so that none of these is left open.
            foreach (var drill in part.info.DrillIds().Append(part.info.annotationId).Append(APIClient.RhythmTwinId(part.info.annotationId)))
                VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = drill, practice = 100, play = 100, mst = 100, mem = 100, ssd = 100 }, AnnotationScoreType.None);
        }
        // Index 10 is the last of the eleven rhythms that were finished above.
        VadPlayerPrefs.SetCurrentHeroesJourneyChallenge(course.levels[1].rhythm[10].id);
        ((MenuController)menu).DidBecomeActive();
    }
}
