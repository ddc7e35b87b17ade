using System.Text.Json.Serialization;

namespace Quenta.Foundation;

/// <summary>A player's progress on the virtual guitar, or on all other instruments. The field names are part of the stored format.</summary>
public sealed class UserData
{
    public int trainingTime;

    /// <summary>Delays in an older format, which are converted to <see cref="detectTimes"/>.</summary>
    public List<int> detectionTimes = [];

    /// <summary>Measured milliseconds from playing a sound to detecting it.</summary>
    public List<int> detectTimes = [];

    /// <summary>One entry per day played, the earliest first.</summary>
    public List<DailyStats> dailyStats = [];

    public List<string> recentlyPlayed = [];
    public List<AnnotationScore> annotationScores = [];

    /// <summary>Scores that have changed since they were last sent to the player's account.</summary>
    public List<AnnotationScore> updatedAnnotationScores = [];

    /// <summary>The progress steps of each day, the latest first. The virtual guitar's record has none.</summary>
    public List<DailyProgressList> dailyProgress = [];

    /// <summary>The account whose set-aside progress is already included here. It must not be added again.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public string? playerAside;

    public UserDataSummary GetSummary() => ProgressSummary.Of(this);
}
