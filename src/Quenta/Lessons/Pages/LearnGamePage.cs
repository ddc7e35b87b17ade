using Quenta.Content;

namespace Quenta.Lessons;

/// <summary>A drill on the highway. The game plays it in sight behind this page, which is empty.</summary>
public sealed class LearnGamePage : LearnPage
{
    public LearnGamePage(LearnSlideGame slide) : base(slide) => Next = NextButtonState.Disabled;

    public override bool IsReady => Loads?.Invoke() != true;

    /// <summary>The game still reads what it is going to play.</summary>
    public Func<bool>? Loads { get; set; }

    /// <summary>What the player has done; none before the game is over.</summary>
    public GameResult? Result { get; private set; }

    public override bool IsCheered => Result is not { IsCompleted: false };

    /// <summary>The game is over.</summary>
    public void Finish(GameResult result)
    {
        Result = result;
        Pass();
    }
}

/// <summary>How a game on a page went.</summary>
/// <param name="MasteryLevel">2 for a perfect one, 1 for one that is nearly so.</param>
/// <param name="Tempo">Percent of the sheet's tempo that was mastered, or nearly so.</param>
/// <param name="Reached">Percent of what was to be reached: 100 only when it is completed.</param>
/// <param name="PlayCount">Notes played.</param>
public sealed record GameResult(int MasteryLevel, bool IsCompleted, int Tempo, int Reached, int PlayCount)
{
    public static readonly GameResult Passed = new(0, true, 100, 100, 0);
}
