namespace Quenta.Content;

/// <summary>Piano keys to look at or to play.</summary>
public sealed class LearnSlidePiano : LearnSlide
{
    public int[] notes = [];
    public bool detectAnyNote;
    public int[] highlightNotes = [];
    public int[] colorHighlightNotes = [];
    public bool showBlackKeyGuide;
    public bool handActive;
    public string title = "";
}
