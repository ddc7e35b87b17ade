namespace Quenta.Content;

/// <summary>Notes to play on the fretboard, judged by ear.</summary>
public sealed class LearnSlideInteractive : LearnSlide
{
    public LearnGuitarConfig guitarConfig = new();

    /// <summary>The trainer whose rules apply to the notes.</summary>
    public LearnType overrideLearnType;

    public bool detectNotes = true;
    public bool useChordText;
    public string title = "";

    /// <summary>On a page of the level test, the level of players who pass it; otherwise -1.</summary>
    public int assessmentLevel = -1;
}
