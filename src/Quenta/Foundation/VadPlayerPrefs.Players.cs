using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>
/// Several players on one machine. What was played here belongs to whoever is logged in, or was last. When another one logs in,
/// it is put aside until its player returns.
/// </summary>
public static partial class VadPlayerPrefs
{
    /// <summary>True when other progress lies here now, so that the program has to start anew.</summary>
    public static bool LogIn(UserLoginInfo player)
    {
        var last = ReadLogin();
        var isAnother = last.accountId.Length > 0 && !last.IsSamePlayer(player);
        if (isAnother) MakeRoom(last);
        var hasChanged = BringBack(player) || isAnother;
        if (hasChanged) TutorialInfo.FinishedShowingTutorial();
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
            SaveUserData();
            ProgressStore.Flush();
            Device.Players.Delete(player.email);
            ProgressStore.ForgetAside(id);
            return true;
        }
        return false;
    }
}
