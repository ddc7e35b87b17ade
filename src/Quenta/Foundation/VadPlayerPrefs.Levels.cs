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
}
