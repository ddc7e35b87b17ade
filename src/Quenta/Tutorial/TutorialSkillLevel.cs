namespace Quenta.Tutorial;

/// <summary>How well a player says he plays. Above <see cref="Beginner"/> lessons leave out what he will know.</summary>
public enum TutorialSkillLevel
{
    NeverPlayed = 0,
    Beginner = 1,
    Intermediate = 2,
    Pro = 3,
}
