namespace Quenta.Backend;

public sealed class GetAccountResponse
{
    public APIAccount account = new();

    /// <summary>Another one than was kept last time means that the account has changed elsewhere.</summary>
    public string prevActivity = "";
}

public sealed class APIAccount
{
    public string id = "";
    public string userName = "";

    /// <summary>To be kept until the next time.</summary>
    public string activityTime = "";

    public bool verified;
}
