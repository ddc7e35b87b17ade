using Quenta.Content;

namespace Quenta.CourseMap;

/// <summary>A course as the player finds it now: its stops, how far he has come, and what comes next.</summary>
public sealed class Course
{
    /// <param name="latest">Id of the challenge that was played last. Where it isn't known, what was done tells.</param>
    public Course(HJ map, string latest)
    {
        Stops = [.. map.levels.SelectMany(StopsOf)];
        Next = NextAfter(StopOf(latest) is null ? LatestPlayed.On(Stops) : latest);
    }

    public CourseStop[] Stops { get; }

    /// <summary>None when the player has reached the end.</summary>
    public HJChallenge? Next { get; }

    /// <summary>The stop that holds what comes next.</summary>
    public CourseStop? NextStop => Next is null ? null : StopOf(Next.id);

    /// <summary>The map looks the same: as much is done at every stop, and the same comes next.</summary>
    public bool LooksLike(Course other) =>
        Next?.id == other.Next?.id && Stops.Select(stop => stop.Completed).SequenceEqual(other.Stops.Select(stop => stop.Completed));

    public CourseStop? StopOf(string challengeId) => Array.Find(Stops, stop => stop.Holds(challengeId));

    /// <summary>None after the last one.</summary>
    public CourseStop? After(CourseStop stop) => Stops.ElementAtOrDefault(Array.IndexOf(Stops, stop) + 1);

    /// <summary>The first lessons stand before the melodies of their level; where there are none yet, before what ends it.</summary>
    private static IEnumerable<CourseStop> StopsOf(HJLevel level)
    {
        HJChallenge[][] sections = level.melody.Length > 0
            ? [[.. level.tutorial, .. level.melody], level.rhythm, level.theory, level.plus]
            : [[], level.rhythm, level.theory, [.. level.tutorial, .. level.plus]];
        return sections.Index().Where(section => section.Item.Length > 0)
            .Select(section => new CourseStop(level.level, (LevelSection)section.Index, section.Item));
    }

    /// <summary>The first challenge that isn't done, from the latest on: what the player has left out before stays left out.</summary>
    private HJChallenge? NextAfter(string latest)
    {
        var isReached = StopOf(latest) is null;
        foreach (var stop in Stops)
        {
            foreach (var (place, challenge) in stop.Challenges.Index())
            {
                isReached |= challenge.id == latest;
                if (isReached && !stop.IsDone(place)) return challenge;
            }
        }
        return null;
    }
}
