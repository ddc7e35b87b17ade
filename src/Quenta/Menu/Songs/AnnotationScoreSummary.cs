using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>How far the player has come with a piece in one mode, in percent but for the score.</summary>
public readonly record struct AnnotationScoreSummary(int score, int completedDrills, int totalDrills, int practiceProgress, int playProgress)
{
    /// <summary>Drills alone lead so far.</summary>
    private const int PercentByDrills = 80;

    /// <summary>From here on a score says more than "100%".</summary>
    private const int TellingScore = 15000;

    /// <summary>From 0 to 1.</summary>
    public float GetTrackProgress() =>
        Math.Max(completedDrills * PercentByDrills / Math.Max(totalDrills, 1), Math.Max(practiceProgress, playProgress)) / 100f;

    /// <summary>The score of a piece that is done, else the percentage, else the drills that are done.</summary>
    public string Words => practiceProgress >= 100 && score > TellingScore ? Localized.Grouped(score)
        : practiceProgress > 0 ? VadStringFormatter.Percent(practiceProgress)
        : completedDrills > 0 ? $"{completedDrills}/{totalDrills}"
        : "";
}
