using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>The player's progress with a piece in one mode. All values but the score and the drills are percentages.</summary>
public readonly record struct AnnotationScoreSummary(int score, int completedDrills, int totalDrills, int practiceProgress, int playProgress)
{
    /// <summary>Drills alone reach at most this percentage.</summary>
    private const int PercentByDrills = 80;

    /// <summary>A score above this is shown instead of "100%".</summary>
    private const int TellingScore = 15000;

    /// <summary>From 0 to 1.</summary>
    public float GetTrackProgress() =>
        Math.Max(completedDrills * PercentByDrills / Math.Max(totalDrills, 1), Math.Max(practiceProgress, playProgress)) / 100f;

    /// <summary>The score of a completed piece, or else the percentage, or else the number of completed drills.</summary>
    public string Words => practiceProgress >= 100 && score > TellingScore ? Localized.Grouped(score)
        : practiceProgress > 0 ? VadStringFormatter.Percent(practiceProgress)
        : completedDrills > 0 ? $"{completedDrills}/{totalDrills}"
        : "";
}
