using Quenta.Foundation;

namespace Quenta.Backend;

public static partial class BackendClient
{
    /// <summary>Goes with every request; empty while nobody is logged in.</summary>
    public static string accessToken => GameInfo.loginInfo?.accessToken ?? "";
}
