using Quenta.Content;

namespace Quenta.Lessons;

/// <summary>A drill on the highway. The page is empty, because the game is visible behind it.</summary>
public sealed class LearnGamePage : LearnPage
{
    public LearnGamePage(LearnSlideGame slide) : base(slide) => Next = NextButtonState.Disabled;

    public override bool IsReady => Loads?.Invoke() != true;

    /// <summary>Whether the game is still loading its notes.</summary>
    public Func<bool>? Loads { get; set; }

    /// <summary>The player's result; null until the game is over.</summary>
    public GameResult? Result { get; private set; }

    /// <summary>There is nothing to play, so the page passes at once, and the player doesn't see the highway.</summary>
    public bool CompletesItself => learnSlide is LearnSlideGame { autoComplete: true };

    public override bool IsCheered => Result is not { IsCompleted: false };

    public override void DidAppear()
    {
        if (CompletesItself) Finish(GameResult.Passed);
    }

    public void Finish(GameResult result, int pages = 1)
    {
        Result = result;
        Pass(pages);
    }
}

/// <summary>The result of a game within a lesson.</summary>
/// <param name="Tempo">What was mastered, or nearly so, in percent of the written tempo.</param>
/// <param name="Reached">In percent of the goal: 100 only when the game is completed.</param>
/// <param name="PlayCount">The number of notes played.</param>
public sealed record GameResult(bool IsCompleted, int Tempo, int Reached, int PlayCount)
{
    public static readonly GameResult Passed = new(true, 100, 100, 0);
}
