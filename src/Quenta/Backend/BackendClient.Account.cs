using System.Collections;
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>The steps of a synchronization with the player's account.</summary>
public static partial class BackendClient
{
    /// <summary>Asks whether the login is still valid, and for the account's current name and address.</summary>
    public static IEnumerator UpdateLoginInfo()
    {
        accessTokenRevoked = false;
        var login = GameInfo.loginInfo;
        var token = login?.accessToken ?? "";
        var asking = Send<LoginResponse>(
            $"/accounts.getStatus?{Query}&{VariantQuery}&{VersionQuery}&{VariantQuery}&instrument={(int)GameInfo.currentInstrument}", "TOKEN " + token);
        yield return asking;
        // The player may have logged out in the meantime.
        if (token.Length == 0 || accessToken != token) yield break;
        var (status, answer) = asking.Result;
        accessTokenRevoked = status == 401;
        if (answer is not { status: LoginResponse.Verified, accessToken.Length: > 0 }) yield break;
        GameInfo.isLoggedIn = true;
        VadPlayerPrefs.SaveUserLoginInfo(answer.ToLoginInfo());
    }

    /// <summary>Asks whether the account has changed on another machine, and updates both sides.</summary>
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
        // The server was restored from an older backup. The other results are compared as they are read.
        if (string.CompareOrdinal(answer.prevActivity, known) < 0) VadPlayerPrefs.SetHasFlushedUserLevelToBackend(false);
        yield return reloadData(needsReloadFromServer);
        if (requestError) yield break;
        // The data must reach the disk before the flag that it was read.
        yield return Task.Run(ProgressStore.Flush);
        if (accessToken == token) VadPlayerPrefs.SetUserPrevActivity(answer.account.activityTime);
    }

    /// <summary>
    /// Reads new data from the server if asked to, and sends new data from here. Stops at the first error, but not if the server only
    /// refuses some data: a full account still has the results of other machines, and takes better ones.
    /// </summary>
    public static IEnumerator reloadData(bool needsReloadFromServer)
    {
        (requestError, var isFull) = (false, false);
        var stats = new DailyStatsRequest();
        yield return stats.reloadDailyStatsData(needsReloadFromServer);
        if (IsStopped(stats)) yield break;

        var scores = new AnnotationScoresRequest();
        yield return scores.reloadAnnotationScoresData(needsReloadFromServer);
        if (IsStopped(scores)) yield break;

        var progress = new DailyProgressRequest();
        yield return progress.reloadDailyProgressData(needsReloadFromServer);
        if (IsStopped(progress)) yield break;

        _fullAccount = isFull ? accessToken : "";
        if (needsReloadFromServer || !VadPlayerPrefs.HasFlushedUserLevelToBackend()) yield return new UserLevelRequest().postUserLevel();

        bool IsStopped<T>(BackendRequest<T> request) where T : class
        {
            requestError |= request.requestError;
            isFull |= request.isFull;
            return request.requestError && !request.isRefused;
        }
    }
}
