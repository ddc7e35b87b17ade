/*
 * Only builds the picture and title from the slide; LearnPage's defaults cover everything else.
 */
using Quenta.Content;

namespace Quenta.Lessons;

/// <summary>A picture to look at.</summary>
public sealed class LearnStaticInfoPage : LearnPage
{
    public LearnStaticInfoPage(LearnSlideStaticInfo slide) : base(slide) =>
        Children = [LessonPictures.Of(slide.imagePngPath), new LessonTitle(slide.title)];
}
