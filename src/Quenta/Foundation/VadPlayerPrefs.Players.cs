using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>
/// Several players on one machine. The progress here belongs to the player who is logged in, or was last. When another player logs
/// in, it is set aside until its owner returns, together with that player's settings.
/// </summary>
public static partial class VadPlayerPrefs
{
    /// <summary>
    /// Settings whose keys begin like this aren't set aside with the player's choices: they hold progress or the account, or belong
    /// to the machine.
    /// </summary>
    private static readonly string[] NotChosen =
    [
        "UserData", "HasGzipUserData", "migration_", LoginKey, "BackendDataCache", "PreferredLocalization", "WindowPlace",
        "FirstOpenVersionKey", "LastShownUpdatePopupVersion", "user_pseudo_id", "ABRandomNumberKey", "micInfoEvent",
    ];

    /// <summary>True if the progress here is now another one, so that the program has to restart.</summary>
    public static bool LogIn(UserLoginInfo player)
    {
        var last = ReadLogin();
        var isAnother = last.accountId.Length > 0 && !last.IsSamePlayer(player);
        if (isAnother) MakeRoom(last);
        // The default of the first start isn't the player's choice.
        if (!HasShownTutorial()) Device.Settings.Delete(InstrumentKey);
        var hasChanged = BringBack(player) || isAnother;
        if (hasChanged)
        {
            TutorialInfo.FinishedShowingTutorial();
            if (!HasInstrument()) TutorialInfo.LeaveInstrumentToMenu();
        }
        GameInfo.isLoggedIn = true;
        SaveUserLoginInfo(player);
        MarkAllUpdated();
        return hasChanged;
    }

    private static void MakeRoom(UserLoginInfo last)
    {
        RealRecord().Data.playerAside = VirtualRecord().Data.playerAside = last.accountId;
        SaveUserData();
        ProgressStore.Flush();
        if (last.email.Length > 0) Device.Players.SetString(last.email, last.accountId);
        foreach (var (key, value) in Device.Settings.Values)
            if (!Array.Exists(NotChosen, start => key.StartsWith(start, StringComparison.Ordinal)))
                Device.Players.Set(ChoicesOf(last.accountId) + key, value);
        ProgressStore.PutAside(last.accountId, RealRecord().Copy(), VirtualRecord().Copy());
        DeleteAll();
    }

    private static bool BringBack(UserLoginInfo player)
    {
        foreach (var id in (string[])[player.accountId, Device.Players.GetString(player.email)])
        {
            if (ProgressStore.ReadAside(id) is not var (real, virtualGuitar)) continue;
            RealRecord().Add(real, id);
            VirtualRecord().Add(virtualGuitar, id);
            var place = ChoicesOf(id);
            var choices = Device.Players.Values.Where(entry => entry.Key.StartsWith(place, StringComparison.Ordinal)).ToArray();
            // Settings that the player has changed before logging in win.
            foreach (var (key, value) in choices)
                if (!Device.Settings.Has(key[place.Length..]))
                    Device.Settings.Set(key[place.Length..], value);
            SaveUserData();
            ProgressStore.Flush();
            foreach (var (key, _) in choices) Device.Players.Delete(key);
            Device.Players.Delete(player.email);
            ProgressStore.ForgetAside(id);
            return true;
        }
        return false;
    }

    private static string ChoicesOf(string player) => player + "/";
}
