using Quenta.Content;

namespace Quenta.Menu;

/// <summary>The pieces of the menu's lists with their drills, as far as the player had come when the lists were filled.</summary>
public sealed class AnnotationInfosMap
{
    private Dictionary<string, AnnotationInfo> _infos = [];

    public static AnnotationInfosMap shared { get; } = new();

    public void PopulateInfoMap(IEnumerable<Song> songs) => _infos = songs
        .SelectMany(song => song.Annotations).Select(annotation => annotation.Id).Distinct()
        .ToDictionary(id => id, APIClientSingleton.Instance.GetAnnotationInfo);

    public AnnotationInfo GetAnnotationInfo(Annotation annotation)
    {
        if (_infos.TryGetValue(annotation.Id, out var known)) return known;
        return _infos[annotation.Id] = APIClientSingleton.Instance.GetAnnotationInfo(annotation.Id);
    }
}
