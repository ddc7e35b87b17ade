namespace Quenta.Content;

public sealed class LearnSlideQuestion : LearnSlide
{
    public bool hideBackButton;
    public string questionId = "";
    public string question = "";
    public string imagePngPath = "";

    /// <summary>The text of the only answer; empty for a choice of yes and no.</summary>
    public string singleAnswerText = "";

    public bool showSkillLevel;
}
