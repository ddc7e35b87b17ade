using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>The variant of the program for this player, and the installation's number in the statistics.</summary>
public static partial class VadPlayerPrefs
{
    private const int FirstNumber = 10040;
    private const int NumberForVirtualInstruments = 555;

    /// <summary>Draws the installation's number, unless it has one.</summary>
    public static void JoinAbGroup() => GetUserAbGroupRandomNumber(true);

    /// <summary>A random number from 10040 to 10043, drawn once per installation.</summary>
    public static int GetUserAbGroupRandomNumber(bool specialVirtualInstrument)
    {
        if (specialVirtualInstrument && GameInfo.isVirtualInstrument) return NumberForVirtualInstruments;
        var number = Device.Settings.GetInt("ABRandomNumberKey_1", -2);
        if (number >= -1) return number;
        SetUserAbGroupRandomNumber(FirstNumber + Device.Random.Next(4));
        return Device.Settings.GetInt("ABRandomNumberKey_1");
    }

    public static void SetUserAbGroupRandomNumber(int number)
    {
        Device.Settings.SetInt("ABRandomNumberKey_1", number);
        VadFirebase.SetUserProperty("ab_group_random_number", $"{number}");
        VadFirebase.LogEvent("select_ab_group", "ab_group_random_number", $"{number}");
    }

    /// <summary>Whether the end of a run skips some of its pages, which happens for half of the players.</summary>
    public static bool ABTestLessGameTransitions() =>
        VadLogger.IsDevelopment || GetUserAbGroupRandomNumber(false) - FirstNumber is 2 or 3;

    /// <summary>An anonymous id of the installation.</summary>
    public static string GetUserPseudoId()
    {
        var id = Device.Settings.GetString("user_pseudo_id");
        if (id.Length > 0) return id;
        id = Random.Shared.GetString("abcdefghijklmnopqrstuvwxyz0123456789", 30);
        Device.Settings.SetString("user_pseudo_id", id);
        return id;
    }
}
