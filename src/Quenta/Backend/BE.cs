namespace Quenta.Backend;

public static partial class BE
{
    /// <summary>Friends and activity as last loaded; none until they are needed.</summary>
    public static BackendDataCache? backendDataCache;
}
