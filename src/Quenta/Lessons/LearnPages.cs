using Quenta.Content;
using Quenta.Highway;

namespace Quenta.Lessons;

/// <summary>Which page shows a slide.</summary>
internal static class LearnPages
{
    /// <summary>The page of the slide to which the way leads now.</summary>
    public static LearnPage For(LessonWay way, LearnType learnType) => way.Slide switch
    {
        LearnSlideStaticInfo picture => new LearnStaticInfoPage(picture),
        LearnSlideInfo neck => new LearnInfoPage(neck),
        LearnSlideVideo film => new LearnVideoPage(film, way.NextToPlay),
        LearnSlideInteractive { guitarConfig.riffAnnotationId.Length: > 0 } free => new LearnImprovisePage(free, ChosenRun.Ways()),
        LearnSlideInteractive notes => new LearnInteractivePage(notes, learnType, way),
        LearnSlideTuner { isTestStringPage: true } test => new LearnStringTestPage(test),
        LearnSlideTuner tuner => new LearnTunerPage(tuner),
        LearnSlidePiano keys => new LearnPianoPage(keys),
        LearnSlideGame game => new LearnGamePage(game),
        LearnSlideQuestion question => new LearnQuestionPage(question),
        LearnSlideVolume volume => new LearnVolumePage(volume),
        var slide => throw new ArgumentException($"There is no page for a {slide.GetType().Name}"),
    };
}
