namespace Quenta.Foundation;

/// <summary>The kind of practice last chosen in the menu.</summary>
public enum PracticeMode
{
    Undefined = 0,
    None = 1,
    Play = 2,
    Practice = 3,
    HerosJourney = 4,
    Drill = 5,
}
