using Quenta.Content;
using Quenta.Platform;

namespace Quenta.Lessons;

/// <summary>A training. It creates the slides of each exercise, and adapts to the results.</summary>
public interface ITrainer
{
    /// <summary>The trainer's name and level, in the place of a lesson's page count.</summary>
    View Sign { get; }

    /// <summary>The elapsed time, in the place of a lesson's row of pages.</summary>
    View Progress { get; }

    /// <summary>The slides of the next exercise, after an introduction if there is one. Empty when the training is over.</summary>
    IReadOnlyList<LearnSlide> NextSlides();

    /// <summary>A page has become visible.</summary>
    void PageShown(LearnPage page);

    /// <summary>The player has completed a page. Read the result from it.</summary>
    void PageFinished(LearnPage page);
}
