using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>One day's progress steps as the player's account keeps them.</summary>
public sealed class APIDailyProgress
{
    public VadDate dt = new();
    public string latestTimestamp = "";
    public List<AnnotationScoreProgress> values = [];
}
