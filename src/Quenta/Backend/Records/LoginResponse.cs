using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>The server's data on the login. This isn't a record, because printing a record would show its token.</summary>
public sealed class LoginResponse
{
    public const string Verified = "verified";

    public string accessToken = "";

    /// <summary>With this token the program can verify the address by itself.</summary>
    public string verifyToken = "";

    public string email = "";
    public string userName = "";

    /// <summary><see cref="Verified"/>; any other value means that the address isn't verified yet.</summary>
    public string status = "";

    public string accountId = "";
    public string source = "";
    public bool verified;

    /// <summary>The part that the program stores.</summary>
    public VadPlayerPrefs.UserLoginInfo ToLoginInfo() => new()
    {
        accountId = accountId, accessToken = accessToken, userName = userName, email = email, source = source, verified = verified,
    };
}
