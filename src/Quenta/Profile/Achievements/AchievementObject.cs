namespace Quenta.Profile;

/// <summary>A badge and how far the player is on its ladder of levels. Its texts are in the language in which it was made.</summary>
public sealed class AchievementObject
{
    public readonly string title;

    /// <summary>What to do for the next level.</summary>
    public readonly string description;

    /// <summary>What the player has reached, said to him.</summary>
    public readonly string achievedDescription;

    /// <summary>The same, said by him.</summary>
    public readonly string shareDescription;

    /// <summary>What it takes to reach each level, ascending.</summary>
    public readonly int[] levels;

    /// <summary>How things stand now, such as today's XP beside the best day's.</summary>
    public readonly int currentProgress;

    /// <summary>What it took to reach the current level.</summary>
    public readonly int lastAchievedProgress;

    public readonly AchievementBadgeType badgeType;
    public readonly int maxLevel;
    public readonly int currentLevel;

    /// <summary>The number in <see cref="description"/>.</summary>
    public readonly int subtitleProgress;

    /// <summary>Where the progress bar ends.</summary>
    public readonly int nextProgress;

    public readonly float currentProgressCompletion;

    private readonly AchievementTexts _texts;

    /// <param name="currentProgress">Negative when it is no other than what decides the level.</param>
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
            // Trainers are measured against all that there is to train.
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

    /// <summary>Of badges that rise together, the one with the highest comes first.</summary>
    public int priority => staticPriority + 1000 * currentLevel;

    public int staticPriority => _texts.Priority;
}
