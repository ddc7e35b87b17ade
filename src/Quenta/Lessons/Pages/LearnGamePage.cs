using Quenta.Content;

namespace Quenta.Lessons;

/// <summary>A drill on the highway. The game plays it in sight behind this page, which is empty.</summary>
public sealed class LearnGamePage : LearnPage
{
    public LearnGamePage(LearnSlideGame slide) : base(slide) => Next = NextButtonState.Disabled;

    public override bool IsReady => Loads?.Invoke() != true;

    /// <summary>The game still reads what it is going to play.</summary>
    public Func<bool>? Loads { get; set; }

    /// <summary>The game is over, and was played well.</summary>
    public void Finish() => Pass();
}
