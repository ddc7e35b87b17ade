namespace Quenta.Tutorial;

/// <summary>The player's own estimate of their skill. Above <see cref="Beginner"/>, lessons skip what the player should already know.</summary>
public enum TutorialSkillLevel
{
    NeverPlayed = 0,
    Beginner = 1,
    Intermediate = 2,
    Pro = 3,
}
