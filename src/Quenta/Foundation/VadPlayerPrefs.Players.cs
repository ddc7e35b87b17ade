using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>
/// Several players on one machine. What was played here belongs to whoever is logged in, or was last. When another one logs in,
/// it is put aside until its player returns, together with what he has chosen and seen.
/// </summary>
public static partial class VadPlayerPrefs
{
    /// <summary>How the keys begin that are not put aside by themselves: the progress, the account, and what belongs to the machine.</summary>
    private static readonly string[] NotChosen =
    [
        "UserData", "HasGzipUserData", "migration_", LoginKey, "BackendDataCache", "PreferredLocalization", "WindowPlace",
        "FirstOpenVersionKey", "LastShownUpdatePopupVersion", "user_pseudo_id", "ABRandomNumberKey", "micInfoEvent",
    ];

    /// <summary>True when other progress lies here now, so that the program has to start anew.</summary>
    public static bool LogIn(UserLoginInfo player)
    {
        var last = ReadLogin();
        var isAnother = last.accountId.Length > 0 && !last.IsSamePlayer(player);
        if (isAnother) MakeRoom(last);
        // What the first start begins with is nobody's choice.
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
        var language = GetPreferredLocalization();
        DeleteAll();
        SetPreferredLocalization(language);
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
            // What he has chosen anew before he logged in holds.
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
