namespace Quenta.Backend;

public sealed class GetAccountResponse
{
    public APIAccount account = new();

    /// <summary>If this differs from the last stored value, the account has changed on another machine.</summary>
    public string prevActivity = "";
}

public sealed class APIAccount
{
    public string id = "";
    public string userName = "";

    /// <summary>Store this for the next comparison.</summary>
    public string activityTime = "";

    public bool verified;
}
