namespace Quenta.Content;

/// <summary>A fretboard with a title.</summary>
public sealed class LearnSlideInfo : LearnSlide
{
    public LearnGuitarConfig guitarConfig = new();
    public string title = "";
}
