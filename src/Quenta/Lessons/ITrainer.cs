using Quenta.Content;
using Quenta.Platform;

namespace Quenta.Lessons;

/// <summary>A run of a trainer. It makes the slides of one exercise after the other, and learns from how they are passed.</summary>
public interface ITrainer
{
    /// <summary>Who trains what, at which level: stands where a lesson counts its pages.</summary>
    View Sign { get; }

    /// <summary>How long the training has run: stands where a lesson has its way.</summary>
    View Progress { get; }

    /// <summary>The next exercise, after an introduction if there is one. Empty: the training is over.</summary>
    IReadOnlyList<LearnSlide> NextSlides();

    /// <summary>A page is there, and so is the player's attention.</summary>
    void PageShown(LearnPage page);

    /// <summary>A page was passed; what the player did stands in it.</summary>
    void PageFinished(LearnPage page);
}
