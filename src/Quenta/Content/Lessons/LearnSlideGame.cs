namespace Quenta.Content;

/// <summary>A page that plays a drill.</summary>
public sealed class LearnSlideGame : LearnSlide
{
    public int noteHits = -1;
    public bool playAllNotes;
    public bool finalGame;
    public int subFrets;

    /// <summary>The drill to play.</summary>
    public string annotationId = "";

    public string title = "";
    public string challengeName = "";
    public int difficulty;
    public int patternIndex;
    public bool playPrehear = true;
    public bool autoComplete;
}
