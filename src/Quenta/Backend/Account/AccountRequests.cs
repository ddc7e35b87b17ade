using System.Collections;
using System.Text;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Backend;

/// <summary>
/// Requests to log in and to change an account. Each one is a frame task that leaves its outcome in <see cref="result"/>. A new
/// account, and a login without the password, wait until the player has opened an email.
/// </summary>
public sealed class AccountRequests
{
    public const int SecondsBetweenLooks = 5;

    private const double LongestPing = 3;

    private int _letters;

    /// <summary>Null while a request is running, and if the player has stopped waiting for it.</summary>
    public LoginResult? result { get; private set; }

    /// <summary>The latest login is for a new account.</summary>
    public bool createdAccount { get; private set; }

    /// <summary>Seconds until the program checks again whether the email was opened. Set it to 0 to check within a second.</summary>
    public int statusWaitForSeconds { get; set; } = 1;

    /// <summary>False while the server doesn't answer <see cref="PingCheck"/>.</summary>
    public bool backendAvailable { get; private set; } = true;

    /// <summary>The server has sent an email to the player.</summary>
    public Action? LetterSent { get; init; }

    public static string BasicToken(string email, string password) => Convert.ToBase64String(Encoding.UTF8.GetBytes($"{email}:{password}"));

    /// <summary>Asks until the server answers.</summary>
    public IEnumerator PingCheck()
    {
        while (true)
        {
            var asking = BackendClient.Send<APIResponse>($"/ping.checkAvailability?api_key={BackendClient.Escape(BackendClient.API_KEY)}", longestWait: LongestPing);
            yield return asking;
            backendAvailable = asking.Result.Status == 200;
            if (backendAvailable) yield break;
            yield return Wait.Seconds(1);
        }
    }

    public IEnumerator sendLoginRequest(string email, string password)
    {
        result = null;
        var asking = BackendClient.Send<LoginResponse>($"/accounts.login?{BackendClient.Query}", "BASIC " + BasicToken(email, password));
        yield return asking;
        var (status, login) = asking.Result;
        VadFirebase.LogEvent(status == 0 ? "login_network_error" : $"login_code_{status}");
        result = status switch
        {
            0 => new LoginResult(RequestErrorType.NetworkError),
            404 => new LoginResult(RequestErrorType.EmailPassword),
            429 => new LoginResult(RequestErrorType.TooManyPasswords),
            > 200 => new LoginResult(RequestErrorType.ServerError),
            _ => Accepted(login),
        };
    }

    /// <summary>The new player's name is the part of the address before the at sign.</summary>
    public IEnumerator sendCreateAccountRequestAndWaitForWerify(string email, string password)
    {
        result = null;
        var asking = Post("createAccount", $"&{BackendClient.VariantQueryAfterLanguage}",
            new() { ["email"] = email, ["userName"] = email.Split('@')[0], ["password"] = password });
        yield return asking;
        var (status, login) = asking.Result;
        VadLogger.Log(status == 0 ? "create_account_network_error" : $"create_account_code_{status}");
        var answer = status switch
        {
            0 => new LoginResult(RequestErrorType.NetworkError),
            400 => new LoginResult(RequestErrorType.ServerErrorMessage),
            401 => new LoginResult(RequestErrorType.AccountExists),
            404 => new LoginResult(RequestErrorType.EmailPassword),
            422 => new LoginResult(RequestErrorType.UnreachableEmail),
            429 => new LoginResult(RequestErrorType.TooManyAttempts),
            > 200 => new LoginResult(RequestErrorType.ServerError),
            _ => Accepted(login),
        };
        if (answer.loginResponse is not { } created)
        {
            result = answer;
            yield break;
        }
        var provesItself = created.verifyToken.Length > 0;
        if (provesItself) yield return AutoVerifyAccount(created.verifyToken);
        else LetterSent?.Invoke();
        yield return CheckVerifyAccount(created.accessToken, instant: provesItself, isResetPassword: false);
    }

    /// <summary>Logs the player in without a password, after an email was opened.</summary>
    public IEnumerator sendResetPasswordRequestAndWaitForVerify(string email)
    {
        result = null;
        var asking = Post("resetPassword", "", new() { ["email"] = email });
        yield return asking;
        var (status, login) = asking.Result;
        var answer = status switch
        {
            0 => new LoginResult(RequestErrorType.NetworkError),
            404 => new LoginResult(RequestErrorType.NoAccount),
            429 => new LoginResult(RequestErrorType.TooManyAttempts),
            > 200 => new LoginResult(RequestErrorType.ServerError),
            _ => Accepted(login),
        };
        if (answer.loginResponse is not { } waiting)
        {
            result = answer;
            yield break;
        }
        LetterSent?.Invoke();
        yield return CheckVerifyAccount(waiting.accessToken, instant: false, isResetPassword: true);
    }

    public IEnumerator sendUpdateEmailRequest(string email)
    {
        result = null;
        var asking = Post("updateEmail", "", new() { ["email"] = email }, "TOKEN " + BackendClient.accessToken);
        yield return asking;
        Changed(asking.Result.Status, RequestErrorType.AccountExists, login => login.email = email);
    }

    public IEnumerator sendUpdateUsernameRequest(string userName)
    {
        result = null;
        var asking = BackendClient.Send<LoginResponse>(
            $"/accounts.updateUserName?user_name={BackendClient.Escape(userName)}&{BackendClient.Query}&access_token=", "TOKEN " + BackendClient.accessToken);
        yield return asking;
        Changed(asking.Result.Status, RequestErrorType.UserNameExists, login => login.userName = userName);
    }

    // Without a token, nobody is logged in, whatever else the server says.
    private static LoginResult Accepted(LoginResponse? login) =>
        login is { accessToken.Length: > 0 } ? new LoginResult(RequestErrorType.None, login) : new LoginResult(RequestErrorType.ServerErrorMessage);

    private static Task<Answer<LoginResponse>> Post(string method, string query, Dictionary<string, string> body, string authorization = "") =>
        BackendClient.Send<LoginResponse>(
            $"/accounts.{method}?{BackendClient.Query}&hl={BackendClient.Escape(LocalizationManager.Instance.LocaleIdentifierForPreferredLanguage())}{query}",
            authorization, () => WireJson.Write(body));

    private void Changed(int status, RequestErrorType taken, Action<VadPlayerPrefs.UserLoginInfo> change)
    {
        result = new LoginResult(status switch
        {
            0 => RequestErrorType.NetworkError,
            409 => taken,
            422 => RequestErrorType.UnreachableEmail,
            429 => RequestErrorType.TooManyAttempts,
            200 => RequestErrorType.None,
            _ => RequestErrorType.ServerError,
        });
        if (status != 200 || GameInfo.loginInfo is not { } login) return;
        change(login);
        VadPlayerPrefs.SaveUserLoginInfo(login);
    }

    /// <summary>Checks every few seconds whether the email was opened.</summary>
    private IEnumerator CheckVerifyAccount(string accessToken, bool instant, bool isResetPassword)
    {
        var mine = ++_letters;
        statusWaitForSeconds = instant ? 0 : SecondsBetweenLooks;
        while (true)
        {
            while (statusWaitForSeconds > 0)
            {
                statusWaitForSeconds--;
                yield return Wait.Seconds(1);
            }
            statusWaitForSeconds = SecondsBetweenLooks;
            var asking = BackendClient.Send<LoginResponse>(
                $"/accounts.getStatus?{BackendClient.Query}&{BackendClient.VariantQuery}&{BackendClient.VersionQuery}", "TOKEN " + accessToken);
            yield return asking;
            // The player is waiting for a newer email.
            if (mine != _letters) yield break;
            if (asking.Result.Content is { status: LoginResponse.Verified, accessToken.Length: > 0 } login)
            {
                createdAccount = !isResetPassword;
                result = new LoginResult(RequestErrorType.None, login);
                yield break;
            }
            if (isResetPassword && asking.Result.Status == 401)
            {
                result = new LoginResult(RequestErrorType.NewPassword);
                yield break;
            }
        }
    }

    /// <summary>Verifies the address without an email, if the server allows it.</summary>
    private IEnumerator AutoVerifyAccount(string verifyToken)
    {
        while (true)
        {
            var asking = BackendClient.Send<APIResponse>($"/accounts.verifyToken?verify_token={BackendClient.Escape(verifyToken)}&{BackendClient.Query}");
            yield return asking;
            if (asking.Result.Status == 200) yield break;
            yield return Wait.Seconds(1);
        }
    }
}
