namespace Quenta.Lessons;

/// <summary>The rules of the level test on one of its pages, where the player has a limited time for some chords.</summary>
/// <param name="level">The level of the page; the first one has level 0.</param>
/// <param name="steps">The number of steps to play.</param>
public sealed class LevelTest(int level, int steps)
{
    private const double SecondsPerStep = 1.8;

    /// <summary>Added to the first attempt, in which the player must still read the chords.</summary>
    private const double SecondsToRead = 2;

    /// <summary>A player who needs more attempts than these has reached the limit.</summary>
    private const int MostTimeOuts = 4;

    private double _limit = (steps + 1) * SecondsPerStep + SecondsToRead;
    private double _passed;

    /// <summary>The share of the time that is left, from 1 to 0.</summary>
    public float TimeLeft => (float)Math.Max(0, 1 - _passed / _limit);

    public bool IsTimeUp => _passed >= _limit;

    /// <summary>How often the time was up on this page.</summary>
    public int TimeOuts { get; private set; }

    /// <summary>No other page follows, even if the player passes this one.</summary>
    public bool IsLastPage => TimeOuts > MostTimeOuts;

    /// <summary>The level of a player who passes the page.</summary>
    public int LevelFound => Math.Max(1, level);

    /// <summary>Advances the time. True if it is up now.</summary>
    public bool Step(double seconds)
    {
        if (IsTimeUp) return false;
        _passed += seconds;
        if (!IsTimeUp) return false;
        TimeOuts++;
        return true;
    }

    public void TryAgain() => (_limit, _passed) = ((steps + 1) * SecondsPerStep, 0);
}
