namespace Quenta.Foundation;

/// <summary>Special ways of playing, and rules that hold for the chosen content.</summary>
public static partial class GameInfo
{
    public static bool isMemory;
    public static bool isImprovise;
    public static bool isPlayByEar;
    public static bool isRiffMode;
    public static bool isInterval;
    public static bool isRhythmMode;
    public static bool isExercise;
    public static bool retired;
    public static bool LetsGoMasteryMode;
    public static bool isTutorialChallenge;
    public static bool isTunerLesson;
    public static bool isAssessmentTest;

    /// <summary>While set, the sound counts as heard at once.</summary>
    public static bool isInstantPauseMode;

    public static bool hasSeenSpecialModeTransition;
    public static bool showModeSlides;

    public static bool hastunedStringOne;
    public static bool hastunedStringAllStrings;

    /// <summary>The tempo at which a lesson page was last passed.</summary>
    public static float completedTempo;

    public static bool isEasyChargeMode;
    public static bool isFastChargeMode;
    public static bool isNoSlowChargeMode;
    public static bool highlightNextButton;
    public static bool noSpeed;
    public static bool isForcedPauseMode;

    /// <summary>The player may set the tempo: in riffs, except for a few first lessons.</summary>
    public static bool CanChooseSpeed => isRiffMode && !highlightNextButton && !noSpeed;
}
