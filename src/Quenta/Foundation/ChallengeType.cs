namespace Quenta.Foundation;

/// <summary>What a part of a course challenge holds.</summary>
public enum ChallengeType
{
    Drills = 0,
    Practice = 1,
    Play = 2,
    Song = 3,
    Plus = 4,
}
