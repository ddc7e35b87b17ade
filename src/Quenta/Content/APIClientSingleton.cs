namespace Quenta.Content;

public static class APIClientSingleton
{
    /// <summary>The one catalogue. It is filled when the program starts, and outlives restarts.</summary>
    public static APIClient Instance { get; } = new();
}
