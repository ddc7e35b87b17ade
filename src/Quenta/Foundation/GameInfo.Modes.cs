namespace Quenta.Foundation;

/// <summary>Special ways of playing, and what the menu knows of the chosen lesson.</summary>
public static partial class GameInfo
{
    public static bool isMemory;
    public static bool isImprovise;
    public static bool isPlayByEar;
    public static bool isInterval;
    public static bool LetsGoMasteryMode;
    public static bool isTutorialChallenge;
    public static bool isTunerLesson;
    public static bool isAssessmentTest;

    public static bool hasSeenSpecialModeTransition;
    public static bool showModeSlides;

    public static bool hastunedStringOne;
    public static bool hastunedStringAllStrings;

    /// <summary>The tempo at which a lesson page was last passed.</summary>
    public static float completedTempo;
}
