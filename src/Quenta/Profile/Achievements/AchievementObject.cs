namespace Quenta.Profile;

/// <summary>A badge with the player's progress through its levels. Its texts stay in the language in which it was created.</summary>
public sealed class AchievementObject
{
    public readonly string title;

    /// <summary>What the player has to do for the next level.</summary>
    public readonly string description;

    /// <summary>What the player has achieved, as a sentence to the player.</summary>
    public readonly string achievedDescription;

    /// <summary>The same, as a sentence by the player.</summary>
    public readonly string shareDescription;

    /// <summary>The values required for each level, ascending.</summary>
    public readonly int[] levels;

    /// <summary>The current value, such as today's XP for a badge about the best day.</summary>
    public readonly int currentProgress;

    /// <summary>The value that was required for the current level.</summary>
    public readonly int lastAchievedProgress;

    public readonly AchievementBadgeType badgeType;
    public readonly int maxLevel;
    public readonly int currentLevel;

    /// <summary>The number in <see cref="description"/>.</summary>
    public readonly int subtitleProgress;

    /// <summary>The value at the end of the progress bar.</summary>
    public readonly int nextProgress;

    public readonly float currentProgressCompletion;

    private readonly AchievementTexts _texts;

    /// <param name="currentProgress">Negative if it is the same value that decides the level.</param>
    public AchievementObject(AchievementBadgeType badgeType, int[] levels, int previousProgress, int currentProgress = -1)
    {
        this.badgeType = badgeType;
        this.levels = levels;
        this.currentProgress = currentProgress < 0 ? previousProgress : currentProgress;
        maxLevel = levels.Length;
        currentLevel = levels.TakeWhile(threshold => threshold <= previousProgress).Count();
        lastAchievedProgress = currentLevel > 0 ? levels[currentLevel - 1] : 0;
        if (currentLevel < maxLevel)
        {
            subtitleProgress = levels[currentLevel];
            // For trainers, the bar shows progress through the whole trainer.
            nextProgress = badgeType is >= AchievementBadgeType.Chords and <= AchievementBadgeType.MelodyRiff ? levels[^1] : subtitleProgress;
            currentProgressCompletion = (float)this.currentProgress / nextProgress;
        }
        else if (maxLevel > 0)
        {
            subtitleProgress = nextProgress = levels[^1];
            currentProgressCompletion = 1;
        }
        _texts = AchievementTexts.Of(badgeType);
        title = _texts.Title();
        description = _texts.Description(subtitleProgress);
        achievedDescription = _texts.Earned(lastAchievedProgress);
        shareDescription = _texts.Share(lastAchievedProgress);
    }

    /// <summary>Badges with a higher level come first.</summary>
    public int priority => staticPriority + 1000 * currentLevel;

    public int staticPriority => _texts.Priority;
}
