namespace Quenta.Content;

/// <summary>The catalogue: everything that can be played.</summary>
public sealed partial class APIClient
{
    public bool isReady;

    /// <summary>The arrangements that belong to songs, by id.</summary>
    public Dictionary<string, Annotation> allSongAnnotationsMap = [];
}

public static class APIClientSingleton
{
    public static APIClient Instance { get; } = new();
}
