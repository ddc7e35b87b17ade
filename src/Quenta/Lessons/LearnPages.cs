using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>Which page shows a slide, and with which sign: the one place that knows every kind of slide.</summary>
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

    /// <summary>What stands for the slide in the row of all pages.</summary>
    public static Icon SignOf(LearnSlide slide) => slide switch
    {
        LearnSlideVideo => Icon.Play,
        LearnSlideTuner => Icon.TuningFork,
        LearnSlideInteractive or LearnSlidePiano => Icon.MusicNote,
        LearnSlideGame => GameInfo.currentInstrument == Instrument.Piano ? Icon.PianoKeys : Icon.Guitar,
        _ => Icon.Image,
    };
}
