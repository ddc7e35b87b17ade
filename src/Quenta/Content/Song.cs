namespace Quenta.Content;

public class Song
{
    public string Id = "";
    public List<Annotation> Annotations = [];
}
