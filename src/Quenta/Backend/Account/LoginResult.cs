namespace Quenta.Backend;

/// <summary>Why a request for an account was not granted.</summary>
public enum RequestErrorType
{
    None = 0,

    /// <summary>Nobody answered.</summary>
    NetworkError = 1,

    /// <summary>They don't belong together, or nobody has this address.</summary>
    EmailPassword = 2,
    AccountExists = 3,
    UserNameExists = 4,
    ServerError = 5,

    /// <summary>The server said something that the program doesn't understand.</summary>
    ServerErrorMessage = 6,

    /// <summary>Nobody has the address to which a letter was to go.</summary>
    NoAccount = 7,

    /// <summary>Not only by this player, perhaps.</summary>
    TooManyPasswords = 8,

    TooManyAttempts = 9,
}

/// <summary>What became of a request for an account; who is logged in now comes with <see cref="RequestErrorType.None"/> only.</summary>
public sealed record LoginResult(RequestErrorType errorType, LoginResponse? loginResponse = null);
