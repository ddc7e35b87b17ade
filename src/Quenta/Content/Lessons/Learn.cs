namespace Quenta.Content;

/// <summary>A lesson, or a run of a trainer, as a list of slides.</summary>
public sealed class Learn
{
    public bool isInstantPauseMode;
    public string displayName = "";
    public LearnType learnType;

    /// <summary>What trains; none in a lesson.</summary>
    public TrainerItem? Trainer => TrainerItem.Find(learnType);

    /// <summary>The exercises chosen by the player; empty when the trainer is to choose by level.</summary>
    public string[] challengeIds = [];

    /// <summary>The levels that a trainer may use, the first to start with.</summary>
    public int[] levels = [];

    public LearnSlide[]? slides { get => field ??= MakeSlides?.Invoke(); set; }

    /// <summary>Makes them when they are first asked for. The courses have hundreds, and a player sees a lesson at a time.</summary>
    public Func<LearnSlide[]>? MakeSlides { get; init; }
}
