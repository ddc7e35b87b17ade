namespace Quenta.Content;

/// <summary>A section of the song list, such as a level. The actual songs are its <see cref="Annotations"/>.</summary>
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

/// <summary>The content of the song file, and the answer to every request for the song list.</summary>
public sealed class ListSongsResponse
{
    public List<Song> Songs = [];
}
