using Quenta.Content;

namespace Quenta.Foundation;

/// <summary>The player's level by songs played; that by the course is with the course maps.</summary>
public static partial class VadPlayerPrefs
{
    /// <summary>The level by songs, and how far the player is on the way to the next one.</summary>
    public static (int Level, float Fraction) getUserLevel(bool useOtherModeUserData) =>
        PlayerLevel.Of(RecordOf(useOtherModeUserData).Scores, APIClientSingleton.Instance.allSongAnnotationsMap.Values);

    /// <summary>The level by songs, of the better play mode if asked for.</summary>
    public static int GetUserLevel(bool maxWithOther) =>
        Math.Max(getUserLevel(false).Level, maxWithOther ? getUserLevel(true).Level : 1);

    /// <summary>The same level for each of some days until today: its past is not kept.</summary>
    public static float[] GetLevelFromDaysAgoToNow(int daysAgo)
    {
        var (level, fraction) = getUserLevel(false);
        return [.. Enumerable.Repeat(level + fraction, daysAgo + 1)];
    }
}
