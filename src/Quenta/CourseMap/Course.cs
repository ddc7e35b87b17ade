namespace Quenta.CourseMap;

/// <summary>A course with the player's progress: its stops, and the next challenge.</summary>
public sealed class Course
{
    /// <param name="latest">Id of the challenge that was played last. If it is unknown, the results decide.</param>
    public Course(HJ map, string latest)
    {
        Stops = [.. map.levels.SelectMany(StopsOf)];
        Next = NextAfter(StopOf(latest) is null ? LatestPlayed.On(Stops) : latest);
    }

    public CourseStop[] Stops { get; }

    /// <summary>Null at the end of the course.</summary>
    public HJChallenge? Next { get; }

    /// <summary>The stop with the next challenge.</summary>
    public CourseStop? NextStop => Next is null ? null : StopOf(Next.id);

    /// <summary>Whether both maps look the same: equal progress at every stop, and the same next challenge.</summary>
    public bool LooksLike(Course other) =>
        Next?.id == other.Next?.id && Stops.Select(stop => stop.Completed).SequenceEqual(other.Stops.Select(stop => stop.Completed));

    public CourseStop? StopOf(string challengeId) => Array.Find(Stops, stop => stop.Holds(challengeId));

    /// <summary>Null after the last stop.</summary>
    public CourseStop? After(CourseStop stop) => Stops.ElementAtOrDefault(Array.IndexOf(Stops, stop) + 1);

    /// <summary>The first lessons come before the melodies of their level. A level without melodies has them before its final challenges.</summary>
    private static IEnumerable<CourseStop> StopsOf(HJLevel level)
    {
        HJChallenge[][] sections = level.melody.Length > 0
            ? [[.. level.tutorial, .. level.melody], level.rhythm, level.theory, level.plus]
            : [[], level.rhythm, level.theory, [.. level.tutorial, .. level.plus]];
        return sections.Index().Where(section => section.Item.Length > 0)
            .Select(section => new CourseStop(level.level, (LevelSection)section.Index, section.Item));
    }

    /// <summary>The first open challenge, starting from the latest one: those that the player skipped earlier stay skipped.</summary>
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
