using Quenta.Content;

namespace Quenta.Lessons;

/// <summary>Which page shows a slide.</summary>
internal static class LearnPages
{
    /// <param name="slide">The one to show.</param>
    /// <param name="next">What the player is to do after it.</param>
    public static LearnPage For(LearnSlide slide, LearnSlide? next) => slide switch
    {
        LearnSlideStaticInfo picture => new LearnStaticInfoPage(picture),
        LearnSlideVideo film => new LearnVideoPage(film, next),
        LearnSlideQuestion question => new LearnQuestionPage(question),
        LearnSlideVolume volume => new LearnVolumePage(volume),
        _ => throw new ArgumentException($"There is no page for a {slide.GetType().Name}"),
    };
}
