using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>Who is logged in, as the server says. No record, for a record would write its token wherever it is printed.</summary>
public sealed class LoginResponse
{
    public const string Verified = "verified";

    public string accessToken = "";

    /// <summary>With this the program may prove the address by itself.</summary>
    public string verifyToken = "";

    public string email = "";
    public string userName = "";

    /// <summary><see cref="Verified"/>; anything else means not yet.</summary>
    public string status = "";

    public string accountId = "";
    public string source = "";
    public bool verified;

    /// <summary>What the program remembers of it.</summary>
    public VadPlayerPrefs.UserLoginInfo ToLoginInfo() => new()
    {
        accountId = accountId, accessToken = accessToken, userName = userName, email = email, source = source, verified = verified,
    };
}
