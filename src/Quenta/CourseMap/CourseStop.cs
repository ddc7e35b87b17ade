namespace Quenta.CourseMap;

/// <summary>A stop on the course: a section of a level, with its challenges and the player's progress on them.</summary>
public sealed class CourseStop
{
    private readonly bool[] _isDone;

    public CourseStop(int level, LevelSection section, HJChallenge[] challenges)
    {
        (Level, Section, Challenges) = (level, section, challenges);
        _isDone = [.. challenges.Select(challenge => challenge.IsCompleted())];
        // A player who can do the last exercise of the first level doesn't need the earlier ones.
        Completed = level == 1 && _isDone[^1] ? Total : _isDone.Count(done => done);
    }

    public int Level { get; }

    public LevelSection Section { get; }

    /// <summary>Never empty.</summary>
    public HJChallenge[] Challenges { get; }

    public int Completed { get; }

    public int Total => Challenges.Length;

    public bool IsComplete => Completed == Total;

    /// <param name="place">Index, starting at 0.</param>
    public bool IsDone(int place) => _isDone[place];

    /// <summary>Index of the first open challenge from this place on; -1 if there is none.</summary>
    public int OpenFrom(int place) => Array.IndexOf(_isDone, false, place);

    /// <summary>-1 if the challenge is at another stop.</summary>
    public int PlaceOf(string challengeId) => Array.FindIndex(Challenges, challenge => challenge.id == challengeId);

    public bool Holds(string challengeId) => PlaceOf(challengeId) >= 0;
}
