namespace Quenta.Foundation;

/// <summary>Counts how well the notes of a run were played; a perfect run scores 20000.</summary>
public sealed class GameScoreObject
{
    /// <summary>A piece counts as mastered from this score on.</summary>
    public const int MasteredScoreLimit = 19000;

    /// <summary>A piece counts as perfected from this score on.</summary>
    public const int PerfectedScoreLimit = 19500;

    private const int GreatPoints = 20;
    private const int HitPoints = 15;

    /// <summary>Runs with fewer notes are filled up with Greats.</summary>
    private const int FewestNotes = 10;

    public int early;
    public int great;
    public int late;
    public int miss;

    /// <summary>All notes counted, including <see cref="GameScoreType.None"/>.</summary>
    public int total;

    public void IncrementCount(GameScoreType type)
    {
        total++;
        switch (type)
        {
            case GameScoreType.Early: early++; break;
            case GameScoreType.Great: great++; break;
            case GameScoreType.Late: late++; break;
            case GameScoreType.Miss: miss++; break;
        }
    }

    public void Reset() => early = great = late = miss = total = 0;

    /// <summary>Returns 0 below full speed.</summary>
    public int GetTotalScore(int speedPercentage)
    {
        if (total == 0 || speedPercentage < 100) return 0;
        var fill = Math.Max(0, FewestNotes - total);
        return Score(great + fill, total + fill);
    }

    /// <summary>The score if all remaining notes are Great.</summary>
    public int MaxAchievableScore(int totalNotes) => totalNotes == 0 ? 0 : Score(great + totalNotes - total, totalNotes);

    private int Score(int greats, int notes) => (greats * GreatPoints + (late + early) * HitPoints) * 1000 / notes;
}
