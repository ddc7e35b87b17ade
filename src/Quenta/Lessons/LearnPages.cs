using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>Maps slides to pages and icons. No other place needs to know all kinds of slides.</summary>
internal static class LearnPages
{
    /// <summary>Creates the page of the current slide.</summary>
    public static LearnPage For(LessonWay way) => way.Slide switch
    {
        LearnSlideStaticInfo picture => new LearnStaticInfoPage(picture),
        LearnSlideInfo neck => new LearnInfoPage(neck),
        LearnSlideVideo film => new LearnVideoPage(film, way.NextToPlay),
        LearnSlideInteractive { guitarConfig.riffAnnotationId.Length: > 0 } free => new LearnImprovisePage(free, ChosenRun.Ways()),
        LearnSlideInteractive { assessmentLevel: >= 0 } test => new LearnTestPage(test, way),
        LearnSlideInteractive notes => new LearnInteractivePage(notes, way),
        LearnSlideTuner { isTestStringPage: true } test => new LearnStringTestPage(test),
        LearnSlideTuner tuner => new LearnTunerPage(tuner),
        LearnSlidePiano keys => new LearnPianoPage(keys),
        LearnSlideGame game => new LearnGamePage(game),
        LearnSlideQuestion question => new LearnQuestionPage(question, way),
        LearnSlideVolume volume => new LearnVolumePage(volume),
        var slide => throw new ArgumentException($"There is no page for a {slide.GetType().Name}"),
    };

    /// <summary>The slide's icon in the row of pages.</summary>
    public static Icon SignOf(LearnSlide slide) => slide switch
    {
        LearnSlideVideo => Icon.Play,
        LearnSlideTuner => Icon.TuningFork,
        LearnSlideInteractive or LearnSlidePiano => Icon.MusicNote,
        LearnSlideGame => GameInfo.currentInstrument == Instrument.Piano ? Icon.PianoKeys : Icon.Guitar,
        _ => Icon.Image,
    };
}
