namespace Quenta.Content;

/// <summary>A section of the song list, such as a level. What one calls songs are its <see cref="Annotations"/>.</summary>
public sealed class Song
{
    public string Id = "";
    public List<Annotation> Annotations = [];
    public string DisplayName = "";

    public Song Clone() => new()
    {
        Id = Id,
        Annotations = Annotations.Where(annotation => annotation != null).Select(annotation => annotation.Clone()).ToList(),
        DisplayName = DisplayName,
    };
}

/// <summary>What the song file holds, and the answer to every request for a list of songs.</summary>
public sealed class ListSongsResponse
{
    public List<Song> Songs = [];
}
