namespace Quenta.Foundation;

/// <summary>The content of a part of a course challenge.</summary>
public enum ChallengeType
{
    Drills = 0,
    Practice = 1,
    Play = 2,
    Song = 3,
    Plus = 4,
}
