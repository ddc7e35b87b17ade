namespace Quenta.Backend;

public static partial class BE
{
    private static string _cachedFor = "";

    /// <summary>Friends and activity as last loaded; none until they are needed, and none of them for another player.</summary>
    public static BackendDataCache? backendDataCache
    {
        get => _cachedFor == BackendClient.accessToken ? field : null;
        set => (field, _cachedFor) = (value, BackendClient.accessToken);
    }
}
