using System.Text.Json;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Who is logged in. The access token is only in the system's protected storage; without that, in memory.</summary>
public static partial class VadPlayerPrefs
{
    private const string LoginKey = "UserLoginInfo";
    private const string TokenName = "AccessToken";

    public static void SaveUserLoginInfo(UserLoginInfo info)
    {
        GameInfo.loginInfo = info;
        Device.Credentials[TokenName] = info.accessToken.Length > 0 ? info.accessToken : null;
        // Every synchronization calls this, and rebuilding the course maps takes a while.
        var text = StoredJson.Write(info.WithoutToken());
        if (Device.Settings.GetString(LoginKey) == text) return;
        Device.Settings.SetString(LoginKey, text);
        RefreshCourseMaps();
    }

    /// <summary>The server no longer accepts the login. Keeps progress and owner.</summary>
    public static void LoseLogin()
    {
        GameInfo.isLoggedIn = false;
        if (GameInfo.loginInfo is { } login) SaveUserLoginInfo(login.WithoutToken());
    }

    /// <summary>A player has logged in here and hasn't logged out.</summary>
    internal static bool HasLogin() => Device.Settings.Has(LoginKey);

    /// <summary>Can be called from any thread. The first call may take long, because the system may ask the player for permission.</summary>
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
            // Earlier versions stored the token in the settings.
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
