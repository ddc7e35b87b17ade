using Quenta.Foundation;

namespace Quenta.Friends;

public static class PlayerLevelText
{
    /// <summary>A third of the player's total level: "1.66" for 5.</summary>
    public static string Of(UserLevel level)
    {
        var hundredths = (int)(level.total * 33.334f);
        return $"{hundredths / 100}{Localized.String("DECIMAL_SIGN", ".")}{hundredths % 100}";
    }
}
