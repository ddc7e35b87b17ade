namespace Quenta.Content;

/// <summary>A lesson or a trainer run, as a list of slides.</summary>
public sealed class Learn
{
    public bool isInstantPauseMode;
    public string displayName = "";
    public LearnType learnType;

    /// <summary>The trainer; null for a lesson.</summary>
    public TrainerItem? Trainer => TrainerItem.Find(learnType);

    /// <summary>The exercises that the player has chosen; empty if the trainer chooses them by level.</summary>
    public string[] challengeIds = [];

    /// <summary>The levels that a trainer may use, starting with the first.</summary>
    public int[] levels = [];

    public LearnSlide[]? slides { get => field ??= MakeSlides?.Invoke(); set; }

    /// <summary>Creates the slides when they are first needed: the courses have hundreds of lessons.</summary>
    public Func<LearnSlide[]>? MakeSlides { get; init; }
}
