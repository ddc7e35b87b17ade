using System.Text.Json.Serialization;

namespace Quenta.Foundation;

/// <summary>What a player has achieved on the real or on the virtual instrument. Field names are the stored format.</summary>
public sealed class UserData
{
    public int trainingTime;

    /// <summary>Delays in an older measure, which the store turns into <see cref="detectTimes"/>.</summary>
    public List<int> detectionTimes = [];

    /// <summary>Measured milliseconds from a sound played to its detection.</summary>
    public List<int> detectTimes = [];

    /// <summary>One entry for each day played, the earliest first.</summary>
    public List<DailyStats> dailyStats = [];

    public List<string> recentlyPlayed = [];
    public List<AnnotationScore> annotationScores = [];

    /// <summary>The scores that have changed since they were last sent to the player's account.</summary>
    public List<AnnotationScore> updatedAnnotationScores = [];

    /// <summary>The progress steps of each day, the latest first. Kept in the record of the real instrument only.</summary>
    public List<DailyProgressList> dailyProgress = [];

    /// <summary>The account whose progress is in here and may also lie aside. It must not be added a second time.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public string? playerAside;

    public UserDataSummary GetSummary() => ProgressSummary.Of(this);
}
