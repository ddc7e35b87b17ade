using System.Collections;
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>The synchronisation of the player's account, step by step.</summary>
public static partial class BackendClient
{
    /// <summary>Asks whether the login still counts, and what the account is called now.</summary>
    public static IEnumerator UpdateLoginInfo()
    {
        accessTokenRevoked = false;
        var login = GameInfo.loginInfo;
        var token = login?.accessToken ?? "";
        var asking = Send<LoginResponse>(
            $"/accounts.getStatus?{Query}&{VariantQuery}&{VersionQuery}&{VariantQuery}&instrument={(int)GameInfo.currentInstrument}", "TOKEN " + token);
        yield return asking;
        // The player may have logged out meanwhile.
        if (token.Length == 0 || accessToken != token) yield break;
        var (status, answer) = asking.Result;
        accessTokenRevoked = status == 401;
        if (answer is not { status: LoginResponse.Verified, accessToken.Length: > 0 }) yield break;
        GameInfo.isLoggedIn = true;
        VadPlayerPrefs.SaveUserLoginInfo(answer.ToLoginInfo());
    }

    /// <summary>Asks whether the account has changed elsewhere, and brings both sides up to date.</summary>
    public static IEnumerator ValidateAccessTokenAndRefreshDataIfNeeded(string token)
    {
        requestError = false;
        var asking = Send<GetAccountResponse>(
            $"/accounts.getAccount?{PlayerQuery}&{VariantQuery}&{VersionQuery}&instrument={(int)GameInfo.currentInstrument}", "TOKEN " + token);
        yield return asking;
        if (accessToken != token) yield break;
        var (status, answer) = asking.Result;
        if (status == 401) yield break;
        if (answer is null)
        {
            requestError = true;
            yield break;
        }
        if (GameInfo.loginInfo is { } login)
        {
            login.verified = answer.account.verified;
            VadPlayerPrefs.SaveUserLoginInfo(login);
        }
        var known = VadPlayerPrefs.GetUserPrevActivity();
        var needsReloadFromServer = known != answer.prevActivity;
        // The server was set back to an older state of itself, and lacks what came since.
        if (string.CompareOrdinal(answer.prevActivity, known) < 0) VadPlayerPrefs.MarkAllUpdated();
        yield return reloadData(needsReloadFromServer);
        if (requestError) yield break;
        // What was read must be on the disk before the mark that it was.
        yield return Task.Run(ProgressStore.Flush);
        if (accessToken == token) VadPlayerPrefs.SetUserPrevActivity(answer.account.activityTime);
    }

    /// <summary>Takes over what is new on the server if asked to, and sends what is new here. Ends where something fails.</summary>
    public static IEnumerator reloadData(bool needsReloadFromServer)
    {
        var stats = new DailyStatsRequest();
        yield return stats.reloadDailyStatsData(needsReloadFromServer);
        requestError = stats.requestError;
        if (requestError) yield break;

        var scores = new AnnotationScoresRequest();
        yield return scores.reloadAnnotationScoresData(needsReloadFromServer);
        requestError = scores.requestError;
        if (requestError) yield break;

        var progress = new DailyProgressRequest();
        yield return progress.reloadDailyProgressData(needsReloadFromServer);
        requestError = progress.requestError;
        if (requestError || VadPlayerPrefs.HasFlushedUserLevelToBackend()) yield break;

        yield return new UserLevelRequest().postUserLevel();
    }
}
