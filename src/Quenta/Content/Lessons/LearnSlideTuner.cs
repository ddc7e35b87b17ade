namespace Quenta.Content;

public sealed class LearnSlideTuner : LearnSlide
{
    /// <summary>Only tests the string, and skips the tuning if it is in tune.</summary>
    public bool isTestStringPage;

    public int testSkipToPages = 2;

    /// <summary>1 is the highest string; 0 is any.</summary>
    public int stringNumber;

    public string title = "";
}
