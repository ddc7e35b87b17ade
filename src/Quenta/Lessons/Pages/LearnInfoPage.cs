/*
 * Builds a neck picture from the slide's guitar configuration once, on construction, and shows it
 * with the slide's title.
 */
using Quenta.Content;

namespace Quenta.Lessons;

/// <summary>A neck to look at.</summary>
public sealed class LearnInfoPage : LearnPage
{
    public LearnInfoPage(LearnSlideInfo slide) : base(slide)
    {
        var neck = new LearnGuitarArea();
        neck.Show(NeckPictures.Of(slide.guitarConfig), isInstant: true);
        Children = [neck, new LessonTitle(slide.title)];
    }
}
