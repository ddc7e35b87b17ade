namespace Quenta.Content;

/// <summary>A picture with a title.</summary>
public sealed class LearnSlideStaticInfo : LearnSlide
{
    public string title = "";
    public string imagePngPath = "";
}
