namespace Quenta.Content;

/// <summary>Notes to play on the fretboard, judged by ear.</summary>
public sealed class LearnSlideInteractive : LearnSlide
{
    public LearnGuitarConfig guitarConfig = new();

    /// <summary>Makes the page behave like one of this trainer.</summary>
    public LearnType overrideLearnType;

    public bool detectNotes = true;
    public bool useChordText;
    public string title = "";
}
