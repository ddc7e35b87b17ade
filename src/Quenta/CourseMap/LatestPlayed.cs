using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>
/// Finds the player's place on the course when this machine doesn't know it, for example after a login. It uses the daily progress
/// from the account.
/// </summary>
internal sealed class LatestPlayed
{
    /// <summary>Looks at this many pieces, because a single one may be an old lesson, or far ahead.</summary>
    private const int Most = 5;

    private readonly (HJChallenge Challenge, bool IsDone)[] _way;
    private readonly ILookup<string, int> _places;

    private LatestPlayed(CourseStop[] stops)
    {
        _way = [.. stops.SelectMany(stop => stop.Challenges.Select((challenge, place) => (challenge, stop.IsDone(place))))];
        _places = Enumerable.Range(0, _way.Length).Where(IsPartOfCourse).ToLookup(place => _way[place].Challenge.parts[0].song.Annotations[0].Id);
    }

    /// <summary>The middle one of the challenges played last; empty if there are none.</summary>
    public static string On(CourseStop[] stops)
    {
        var course = new LatestPlayed(stops);
        int[] latest = [.. VadPlayerPrefs.GetDailyProgressList()
            .SelectMany(day => day.values)
            .Where(step => step.isVg == GameInfo.isVirtualInstrument)
            .Select(step => course.PlaceOf(APIClient.MelodyId(APIClient.GetParentAnnotaionIdFromDrillAnnotationId(step.contentId))))
            .Where(place => place >= 0).Distinct().Take(Most).Order()];
        return latest.Length == 0 ? "" : course._way[latest[latest.Length / 2]].Challenge.id;
    }

    /// <summary>Pieces appear several times, in different modes: the last completed one counts. -1 if the piece isn't on the course.</summary>
    private int PlaceOf(string piece) => _places[piece].LastOrDefault(place => _way[place].IsDone, _places[piece].FirstOrDefault(-1));

    /// <summary>A song without a completed neighbor was probably played from the song list.</summary>
    private bool IsPartOfCourse(int place) => _way[place].Challenge.parts is [var part, ..]
        && (part.challengeType != ChallengeType.Song || _way.ElementAtOrDefault(place - 1).IsDone || _way.ElementAtOrDefault(place + 1).IsDone);
}
