using Quenta.Content;

namespace Quenta.Foundation;

/// <summary>The player's levels: by songs played, and by the course.</summary>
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

    /// <summary>
    /// The level by the course: the highest one whose plus challenges are all done, on the better map of the guitar or on
    /// the current map alone.
    /// </summary>
    public static UserLevel GetUserStarLevel(bool onlyCurrentGameMode)
    {
        var maps = APIClientSingleton.Instance.hjListCLient;
        var result = StarLevel.On(maps.Current, byOtherMode: false);
        if (onlyCurrentGameMode || GameInfo.currentInstrument == Instrument.Piano) return result;
        var other = StarLevel.On(GameInfo.isVirtualGuitarMode ? maps.HJListRG() : maps.HJListVG(), byOtherMode: true);
        var better = other.total > result.total ? other : result;
        better.tutorialCompleted = result.tutorialCompleted || other.tutorialCompleted;
        return better;
    }
}
