using Quenta.Foundation;

namespace Quenta.Backend;

// The lists in which progress travels, either way.

public sealed class APIDailyStatsContainer
{
    public List<APIDailyStats> dailyStats = [];
}

public sealed class APIAnnotationScoresContainer
{
    public List<APIAnnotationScore> annotationScores = [];
}

public sealed class APIDailyProgressContainer
{
    public List<DailyProgressList> dailyProgress = [];
}
