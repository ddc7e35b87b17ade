using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>
/// Where somebody is on the course whose place was never kept on this machine, as after a login: his account brings what
/// he has played day by day.
/// </summary>
internal sealed class LatestPlayed
{
    /// <summary>So many tell where he is, for one may be an old lesson, or one far ahead.</summary>
    private const int Most = 5;

    private readonly (HJChallenge Challenge, bool IsDone)[] _way;
    private readonly ILookup<string, int> _places;

    private LatestPlayed(CourseStop[] stops)
    {
        _way = [.. stops.SelectMany(stop => stop.Challenges.Select((challenge, place) => (challenge, stop.IsDone(place))))];
        _places = Enumerable.Range(0, _way.Length).Where(IsPartOfCourse).ToLookup(place => _way[place].Challenge.parts[0].song.Annotations[0].Id);
    }

    /// <summary>The challenge in the middle of those that he has played last; empty when there is none.</summary>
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

    /// <summary>The same piece comes back in other ways to play, of which the last one done counts. -1 when it isn't on the course.</summary>
    private int PlaceOf(string piece) => _places[piece].LastOrDefault(place => _way[place].IsDone, _places[piece].FirstOrDefault(-1));

    /// <summary>A song with nothing done beside it was found in the list of songs.</summary>
    private bool IsPartOfCourse(int place) => _way[place].Challenge.parts is [var part, ..]
        && (part.challengeType != ChallengeType.Song || _way.ElementAtOrDefault(place - 1).IsDone || _way.ElementAtOrDefault(place + 1).IsDone);
}
