using Quenta.Foundation;

namespace Quenta.Backend;

// The lists that carry progress to the server and back.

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
