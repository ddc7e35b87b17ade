namespace Quenta.Content;

/// <summary>A page that plays a drill.</summary>
public sealed class LearnSlideGame : LearnSlide
{
    public int subFrets;

    /// <summary>The drill to play.</summary>
    public string annotationId = "";

    public int difficulty;
    public bool playPrehear = true;

    /// <summary>There is nothing to play: the drill is completed as soon as the page opens.</summary>
    public bool autoComplete;
}
