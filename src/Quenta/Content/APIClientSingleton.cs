namespace Quenta.Content;

public static class APIClientSingleton
{
    /// <summary>The only catalogue. It is loaded when the program starts, and stays loaded when the program restarts itself.</summary>
    public static APIClient Instance { get; } = new();
}
