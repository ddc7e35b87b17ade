namespace Quenta.Content;

public sealed class LearnSlideVideo : LearnSlide
{
    public string videoHref = "";
    public string title = "";
    public float startTime;

    /// <summary>In seconds; -1 plays to the end.</summary>
    public float endTime = -1;
}
