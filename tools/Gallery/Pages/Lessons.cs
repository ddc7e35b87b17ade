/*
 * Builds lesson scenes from short lists of slides, so that the slide under test comes first. Most
 * pages end in Lesson, which wraps the slides in a LessonScene; its controller begins the lesson
 * when the scene starts. Pages that depend on global state, such as the catalogue data, the
 * player's instrument, the microphone or the saved assessment level, set it before they build the
 * scene. Volume, LongTitles and Pictures need no lesson and fill a Scene directly.
 */
using System.Numerics;
using Quenta.Audio;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Lessons;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Gallery.Pages;

/// <summary>Pages of lessons.</summary>
public static class Lessons
{
    public static View Picture() => Lesson(
        new LearnSlideStaticInfo { title = Localized.String("POSTURE_SLIDE_2_TITLE"), imagePngPath = "/posture_2.png" },
        new LearnSlideVideo(), new LearnSlideTuner(), new LearnSlideInteractive(), new LearnSlidePiano(), new LearnSlideGame());

    public static View Question() => Lesson(new LearnSlideQuestion { question = Localized.String("TUNER_SKIP") }, new LearnSlideGame());

    public static View LevelTest() => LevelTest(0);

    /// <summary>
    /// Leaves out the first slide of the test, so that the second one opens the lesson.
    /// </summary>
    public static View LevelTestFirstChord() => LevelTest(1);

    public static View LevelTestChords() => LevelTest(5);

    public static View LevelTestTimeIsUp()
    {
        var popup = new TimeIsUpPopup();
        // The popup asks two seconds after the opening, over a test that is already on the stage.
        // Both answers have empty callbacks, so choosing one has no effect on the test.
        return new Popups.Opening { Anchor = Anchor.Fill, Children = [LevelTest(5), popup], After = 2, Opened = _ => popup.Ask(() => { }, () => { }) };
    }

    public static View LevelTestResult()
    {
        // Saved before the slides are made, so that the result has a level to report.
        VadPlayerPrefs.SetUserAssessmentLevel(4);
        return LevelTest(9);
    }

    /// <summary>
    /// The page is the number of slides to skip: 5 starts with the sixth slide. It may not exceed
    /// the number of slides, because the range would then throw.
    /// </summary>
    private static Scene LevelTest(int page)
    {
        APIClientSingleton.Instance.SetData(Catalogue.Read());
        return Lesson(CourseData.Lessons["HJChallengeForLearnAssessmentTest"].ToLearn("").slides![page..]);
    }

    public static View Volume() => new Scene { Children = [new Night(), new LearnVolumePage(new LearnSlideVolume())] };

    public static View Interactive()
    {
        var frets = new LearnGuitarConfig { leftHandPosition = 1 };
        // One chained assignment switches on a single string, a fret and a finger, each in its own
        // array. The index is 1 for the string but 3 for the other two.
        frets.activeGuitarStrings[1] = frets.activeFretBackgrounds[3] = frets.activeLeftHandFingers[3] = true;
        return Lesson(new LearnSlideInteractive { guitarConfig = frets }, new LearnSlideVideo(), new LearnSlideGame());
    }

    public static View Film() => Film("song.565.annotation.0.drill.0");

    public static View FilmOfChords() => Film("song.606.annotation.0.drill.8");

    public static View FilmOfPlucking() => Film("song.566.annotation.0");

    public static View FilmOfAccents() => Film("song.933.annotation.0.drill.0");

    public static View FilmOfTuning() => Lesson(new LearnSlideVideo { title = Localized.String("LEARN_OPEN_E_TUNE_VIDEO") }, new LearnSlideTuner { stringNumber = 1 });

    /// <summary>
    /// The instrument is global, so it becomes the piano before the film is built, and two seconds
    /// after the opening it goes back to a default PlayerInstrument. Without that, pages opened
    /// later would also get the piano. The earlier value isn't remembered.
    /// </summary>
    public static View FilmOfKeys()
    {
        GameInfo.instrument = new PlayerInstrument(Instrument.Piano);
        return new Popups.Opening { Anchor = Anchor.Fill, Children = [Film("song.2116.annotation.0.drill.1")], After = 2, Opened = _ => GameInfo.instrument = new PlayerInstrument() };
    }

    private static Scene Film(string drill)
    {
        // The game slide holds only the id of its annotation, so the catalogue has to be in place
        // before the lesson starts.
        APIClientSingleton.Instance.SetData(Catalogue.Read());
        return Lesson(new LearnSlideVideo { title = Localized.String("LEARN_FRETFINGERS_PLAY_VIDEO") }, new LearnSlideGame { annotationId = drill });
    }

    public static View Tuner() => Lesson(new LearnSlideTuner { stringNumber = 1, title = Localized.String("LEARN_OPEN_E_TUNE") }, new LearnSlideGame());

    public static View TunerWithoutMicrophone()
    {
        // The microphone is replaced before the start is forced; in the other order the start
        // would meet the previous one. Only then is the usual tuner page built on top of that
        // state.
        Device.Microphone = new NoMicrophone();
        new AudioController().StartMicrophone(forced: true);
        return Tuner();
    }

    public static View StringTest() => Lesson(new LearnSlideTuner { stringNumber = 2, title = Localized.String("LEARN_ALL_OPEN_INTERACTIVE_2"), isTestStringPage = true }, new LearnSlideGame());

    public static View Piano() => Lesson(
        new LearnSlidePiano { title = Localized.String("LESSON_PRACTICE_THESE_THREE_NOTES"), highlightNotes = [48, 50, 52] }, new LearnSlideGame());

    /// <summary>
    /// Three keys are highlighted, but only 48, a C in MIDI numbering, is also coloured and listed
    /// as a note.
    /// </summary>
    public static View PianoHand() => Lesson(
        new LearnSlidePiano { title = Localized.String("LESSON_PLACE_RIGHT_HAND_C"), highlightNotes = [48, 50, 52], colorHighlightNotes = [48], notes = [48], handActive = true, showBlackKeyGuide = true }, new LearnSlideGame());

    public static View OnScreen()
    {
        // Set first and put back after two seconds, as in FilmOfKeys, so that the interactive
        // slide starts with the on-screen guitar.
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: true);
        return new Popups.Opening { Anchor = Anchor.Fill, Children = [Interactive()], After = 2, Opened = _ => GameInfo.instrument = new PlayerInstrument() };
    }

    public static View Thumb()
    {
        var strings = new LearnGuitarConfig { rightHandActive = true };
        // The thumb page uses strings 3 to 5 with right-hand finger 0; Fingers takes the other
        // half, strings 0 to 2 with fingers 1 to 3.
        strings.activeGuitarStrings[3] = strings.activeGuitarStrings[4] = strings.activeGuitarStrings[5] = strings.activeRightHandFingers[0] = true;
        return Lesson(new LearnSlideInfo { title = Localized.String("LEARN_THUMB_INFO_1"), guitarConfig = strings }, new LearnSlideGame());
    }

    public static View Fingers()
    {
        var strings = new LearnGuitarConfig { rightHandActive = true };
        strings.activeGuitarStrings[0] = strings.activeGuitarStrings[1] = strings.activeGuitarStrings[2] = true;
        strings.activeRightHandFingers[1] = strings.activeRightHandFingers[2] = strings.activeRightHandFingers[3] = true;
        return Lesson(new LearnSlideInfo { title = Localized.String("LEARN_IMA_INFO_1"), guitarConfig = strings }, new LearnSlideGame());
    }

    public static View Chord()
    {
        APIClientSingleton.Instance.SetData(Catalogue.Read());
        // Inside this method the name means the local function, not the page. The drill number
        // completes the id: 2 gives "song.583.annotation.0.drill.2". That is how E5 can appear
        // twice with different patterns.
        LearnSlideInteractive Chord(string name, int drill) => new()
        {
            title = name, useChordText = true,
            guitarConfig = new LearnGuitarConfig { highlightPlayPattern = true, notesAnnotationId = $"song.583.annotation.0.drill.{drill}" },
        };

        return Lesson(Chord("E5", 2), Chord("A5", 5), Chord("E5", 6), new LearnSlideGame());
    }

    /// <summary>The longest titles, in large and in small letters.</summary>
    public static View LongTitles()
    {
        // Reads the texts of the preferred language, so the page changes with that setting.
        // Sorting by falling length lets the Take calls below pick the longest.
        var texts = LocalizationManager.Read(LocalizationManager.Instance.preferredLocalization)!
            .Where(text => text.Key.StartsWith("LEARN_") || text.Key.StartsWith("LESSON_") || text.Key.StartsWith("VOICE_")).Select(text => text.Value).OrderByDescending(text => text.Length).ToList();
        // Six titles come from the very longest texts and five from the longest that have at most
        // 52 characters. The index runs on through both groups, so the eleven titles stand 64
        // units apart without overlapping rows.
        return new Scene
        {
            Children = [new Night(), .. texts.Take(6).Concat(texts.Where(text => text.Length <= 52).Take(5)).Select((text, i) => new LessonTitle(text) { Y = i * 64 + Look.SpaceTight })],
        };
    }

    /// <summary>All drawn pictures side by side.</summary>
    public static View Pictures()
    {
        const int columns = 8;
        // Eight columns make each picture 160 wide and 90 high, and 12 more separate the rows, so
        // the row step is 102.
        const float wide = 1280f / columns, high = wide * 9 / 16 + 12;

        // A view shrinks toward its middle.
        const float left = (wide - 1280) / 2, top = left * 9 / 16;
        // Each picture keeps its full size of 1280 by 720 and is scaled by .125. Since it shrinks
        // toward its middle, its visible corner would lie at 560, 315; left and top are -560 and
        // -315 to cancel that. Picture 9 is in column 1 and row 1, so X is -400 and Y is -213, and
        // it appears at 160, 102.
        return new Scene
        {
            Children =
            [
                new Night(),
                .. LessonPictures.Names.Select((name, i) => new View
                {
                    X = left + i % columns * wide, Y = top + i / columns * high, Width = 1280, Height = 720, Scale = new Vector2(wide / 1280), Clip = true, Overflow = 0,
                    Children = [LessonPictures.Of(name)],
                }),
            ],
        };
    }

    private static Scene Lesson(params LearnSlide[] slides) => new LessonScene(slides);

    /// <summary>
    /// Keeps the slides until the scene starts, because the constructor only adds the controller.
    /// </summary>
    private sealed class LessonScene : Scene
    {
        private readonly LearnSlide[] _slides;
        private readonly LearnController _lesson;

        public LessonScene(LearnSlide[] slides)
        {
            _slides = slides;
            Children = [_lesson = new LearnController()];
        }

        /// <summary>
        /// Begin waits for the start of the scene, when the controller is already its child and the
        /// page has finished setting global state.
        /// </summary>
        protected override void OnStart() => _lesson.Begin(new Learn { slides = _slides }, "");
    }
}
