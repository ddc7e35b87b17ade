namespace Quenta.Backend;

/// <summary>The reason why an account request failed.</summary>
public enum RequestErrorType
{
    None = 0,

    /// <summary>The server didn't answer.</summary>
    NetworkError = 1,

    /// <summary>Wrong password, or unknown address.</summary>
    EmailPassword = 2,
    AccountExists = 3,
    UserNameExists = 4,
    ServerError = 5,

    /// <summary>The program doesn't understand the answer.</summary>
    ServerErrorMessage = 6,

    /// <summary>No account has this address.</summary>
    NoAccount = 7,

    /// <summary>Someone else may have tried them, not only this player.</summary>
    TooManyPasswords = 8,

    TooManyAttempts = 9,

    /// <summary>The email has set a new password but logged nobody in, because several logins waited for it.</summary>
    NewPassword = 10,

    /// <summary>The server can't send emails to this address.</summary>
    UnreachableEmail = 11,
}

/// <summary>The outcome of an account request. Only <see cref="RequestErrorType.None"/> comes with a login.</summary>
public sealed record LoginResult(RequestErrorType errorType, LoginResponse? loginResponse = null);
