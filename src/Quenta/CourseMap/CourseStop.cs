using Quenta.Content;

namespace Quenta.CourseMap;

/// <summary>A stop on the course: a section of a level, with its challenges and what the player has done of them.</summary>
public sealed class CourseStop
{
    private readonly bool[] _isDone;

    public CourseStop(int level, LevelSection section, HJChallenge[] challenges)
    {
        (Level, Section, Challenges) = (level, section, challenges);
        _isDone = [.. challenges.Select(challenge => challenge.IsCompleted())];
        // Whoever can do the last exercise of the first level has no need of those before it.
        Completed = level == 1 && _isDone[^1] ? Total : _isDone.Count(done => done);
    }

    public int Level { get; }

    public LevelSection Section { get; }

    /// <summary>At least one.</summary>
    public HJChallenge[] Challenges { get; }

    public int Completed { get; }

    public int Total => Challenges.Length;

    public bool IsComplete => Completed == Total;

    /// <param name="place">From 0.</param>
    public bool IsDone(int place) => _isDone[place];

    /// <summary>The first challenge from a place on that isn't done; -1 when there is none.</summary>
    public int OpenFrom(int place) => Array.IndexOf(_isDone, false, place);

    /// <summary>-1 when it waits elsewhere.</summary>
    public int PlaceOf(string challengeId) => Array.FindIndex(Challenges, challenge => challenge.id == challengeId);

    public bool Holds(string challengeId) => PlaceOf(challengeId) >= 0;
}
