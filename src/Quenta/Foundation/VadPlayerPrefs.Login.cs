using System.Text.Json;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Who is logged in. The access token stays in the system's protected storage, or in memory without one.</summary>
public static partial class VadPlayerPrefs
{
    private const string LoginKey = "UserLoginInfo";
    private const string TokenName = "AccessToken";

    public static void SaveUserLoginInfo(UserLoginInfo info)
    {
        GameInfo.loginInfo = info;
        Device.Credentials[TokenName] = info.accessToken.Length > 0 ? info.accessToken : null;
        // Every synchronization saves it, and building the courses anew takes a while.
        var text = StoredJson.Write(info.WithoutToken());
        if (Device.Settings.GetString(LoginKey) == text) return;
        Device.Settings.SetString(LoginKey, text);
        RefreshCourseMaps();
    }

    /// <summary>The server no longer knows the login. All that was played stays, and whose it is.</summary>
    public static void LoseLogin()
    {
        GameInfo.isLoggedIn = false;
        if (GameInfo.loginInfo is { } login) SaveUserLoginInfo(login.WithoutToken());
    }

    /// <summary>Somebody has logged in here, and not out.</summary>
    internal static bool HasLogin() => Device.Settings.Has(LoginKey);

    /// <summary>Callable from any thread; the first time it may take as long as the system wants to ask the player.</summary>
    internal static string ReadToken() => Device.Credentials[TokenName] ?? "";

    public static void LoadUserLoginInfo()
    {
        var info = ReadLogin();
        if (info.accessToken.Length == 0)
        {
            if (HasLogin()) info.accessToken = ReadToken();
        }
        else
        {
            // Earlier installations kept the token among the settings.
            Device.Credentials[TokenName] = info.accessToken;
            Device.Settings.SetString(LoginKey, StoredJson.Write(info.WithoutToken()));
        }
        GameInfo.loginInfo = info;
    }

    private static UserLoginInfo ReadLogin()
    {
        try
        {
            return StoredJson.Read<UserLoginInfo>(Device.Settings.GetString(LoginKey, "{}")) ?? new UserLoginInfo();
        }
        catch (JsonException error)
        {
            ErrorLog.Write("The stored login is damaged, so the player has to log in again", error);
            return new UserLoginInfo();
        }
    }

    private static void ForgetLogin() => Device.Credentials[TokenName] = null;
}
