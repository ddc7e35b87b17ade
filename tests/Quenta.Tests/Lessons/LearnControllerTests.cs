/*
 * Tests how LearnController leads through the pages of a lesson: going on, going back, pausing,
 * leaving and starting again, and the advice that pages give. One controller is on the pupil's
 * stage for the whole test, and Begin starts a small lesson made of the given slides. Input comes
 * as keys, clicks and played pitches, or as tuner readings that Hold and Ring hand straight to the
 * open page. Page tells which slide is at rest, and Host records the pages that the controller
 * announces.
 */
using System.Collections;
using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Lessons;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tests.Lessons;

public sealed class LearnControllerTests : IDisposable
{
    private readonly Pupil _pupil = new();
    private readonly LearnController _lesson = new();
    private readonly Host _host = new();

    public LearnControllerTests()
    {
        _lesson.Delegate = _host;
        _pupil.Stage.Stage.Scenes.Add(new Scene { Children = [_lesson] });
    }

    /// <summary>
    /// Null while one page changes into another, so a number also proves that the change is over.
    /// </summary>
    private int? Page => _lesson.IsAtRest ? _lesson.GetCurrentPage()!.learnSlide.index : null;

    [Fact]
    public void Back_and_exit_right_after_the_right_note_never_change_the_page_twice()
    {
        Begin(new LearnSlideStaticInfo(), Note(0), Note(1), new LearnSlideStaticInfo());
        _pupil.Stage.Press(Key.Enter);
        _pupil.Stage.Run(1);
        Assert.Equal(1, Page);

        _pupil.Play(64);
        // Back is gone as soon as the right note is heard, because the page is about to change and
        // a click would change it a second time.
        Assert.Null(_pupil.Stage.Stage.FindWords("Back"));
        _pupil.Stage.Run(1.2);
        Assert.Equal(2, Page);

        _pupil.Stage.Click("Back");
        _pupil.Stage.Run(1.2);
        Assert.Equal(1, Page);

        _pupil.Play(64);
        // The lesson is left between the right note and the change that it has started. Page 2
        // must not come any more.
        _lesson.WillExit();
        _pupil.Stage.Run(2);
        Assert.Equal(1, Page);
        // Each change is announced once: forward twice, back once, and nothing after the exit.
        Assert.Equal([0, 1, 2, 1], _host.Shown);
    }

    [Fact]
    public void Silence_and_wrong_notes_do_not_pass_a_page_but_it_can_be_left()
    {
        Begin(new LearnSlideStaticInfo(), Note(0), Note(1));
        _pupil.Stage.Press(Key.Enter);
        for (var i = 0; i < 50; i++)
        {
            _pupil.Stage.Run(.2);
            // Plays 59 to 63 over and over for ten seconds. The page asks for 64, so none of them
            // is right.
            _pupil.Play(59 + i % 5);
        }
        Assert.Equal(1, Page);

        _pupil.Stage.Click("Back");
        _pupil.Stage.Run(1);
        Assert.Equal(0, Page);
    }

    [Fact]
    public void A_player_on_the_wrong_string_is_told_and_can_still_play_the_right_one()
    {
        Begin(new LearnSlideTuner { stringNumber = 1, isTestStringPage = true, testSkipToPages = 1 }, new LearnSlideStaticInfo());

        // A thousand cents are ten semitones, far enough to be taken for another string and not
        // for one that is out of tune.
        Ring(cents: -1000, seconds: 10);
        Assert.NotNull(_pupil.Stage.Stage.FindWords("That's a different string. Play the one that is lit."));
        Assert.NotNull(_pupil.Stage.Stage.FindWords("Next"));

        Ring(cents: 0, seconds: 2);
        Assert.Equal(1, Page);
    }

    [Theory]
    [InlineData(48, "Too low. The key to play is farther to the right.")]
    [InlineData(59, "Too low. The key to play is farther to the right.")]
    [InlineData(62, "Too high. The key to play is farther to the left.")]
    [InlineData(72, "Too high. The key to play is farther to the left.")]
    public void A_pianist_on_a_wrong_key_is_told_where_the_right_one_is(int wrong, string advice)
    {
        // The slide's notes are 12 lower than the keys to press: 48 and 50 ask for 60 and 62.
        // While 60 is due, 59 is too low and 62 too high.
        Begin(new LearnSlidePiano { notes = [48, 50], highlightNotes = [48, 50, 52] }, new LearnSlideStaticInfo());
        _pupil.Stage.Run(3);

        Hold(wrong);
        Assert.Equal(advice, Advice);
        // This key goes on sounding after it has counted.
        Hold(60);
        Assert.Equal("", Advice);
        Hold(62);
        _pupil.Stage.Run(1);
        Assert.Equal(1, Page);
    }

    [Fact]
    public void Keys_to_find_can_be_played_in_any_order()
    {
        // Without notes there is no order, only keys to find. 64 belongs to 52, the last in the
        // list, and still counts first.
        Begin(new LearnSlidePiano { highlightNotes = [48, 50, 52] }, new LearnSlideStaticInfo());
        _pupil.Stage.Run(2);

        foreach (var key in new[] { 64, 60, 62 })
        {
            Hold(key);
            Assert.Equal("", Advice);
        }
        _pupil.Stage.Run(1);
        Assert.Equal(1, Page);
    }

    [Fact]
    public void A_note_is_on_its_string_and_at_its_fret()
    {
        var note = Note(1);
        note.guitarConfig.activeFretBackgrounds[3] = note.guitarConfig.activeLeftHandFingers[3] = true;
        Begin(note);
        _pupil.Stage.Run(2);
        Assert.NotNull(_pupil.Stage.Stage.FindWords("Play string 2, fret 3"));
        var reader = new Reader(_pupil.Stage);
        string[] numbers = ["1", "2", "3", "4", "5", "6"];
        var mark = Assert.Single(reader.Find(Look.TypeFret, Look.TextMain, numbers));
        var lit = reader.Find(Look.TypeHeading, Look.TextMain, numbers);
        // One lit number names the string and one the fret. The mark has to be level with the
        // first and in the column of the second.
        Assert.Equal(["2", "3"], lit.Select(number => number.Text));
        Assert.Equal(lit[1].X, mark.X, 2f);
        Assert.Equal(lit[0].Y, mark.Y, 2f);
        // The highest string is the first one.
        var strings = reader.Find(Look.TypeBody with { Weight = Look.WeightTitle }, Look.TextMuted, numbers).Append(lit[0]).Where(number => number.X < 100).OrderBy(number => number.Y);
        Assert.Equal(numbers, strings.Select(number => number.Text));
    }

    [Fact]
    public void A_wrong_note_is_marked_for_a_moment_where_it_was_played()
    {
        Begin(Note(1));
        _pupil.Stage.Run(2);
        var neck = _lesson.GetCurrentPage()!.Find<LearnGuitarArea>()!;

        _pupil.Play(61);
        // The open string 2 is pitch 59, so 61 is marked at its fret 2.
        Assert.Contains(new NeckMark(1, 2, "", MarkLook.Wrong), neck.Picture.Marks);

        _pupil.Stage.Run(2.5);
        Assert.DoesNotContain(neck.Picture.Marks, mark => mark.Look == MarkLook.Wrong);
    }

    [Fact]
    public void Played_drills_are_saved_and_viewed_ones_are_not()
    {
        LearnSlide Drill(int drill) => new LearnSlideInteractive { guitarConfig = new LearnGuitarConfig { notesAnnotationId = $"song.583.annotation.0.drill.{drill}" } };
        Begin(Drill(0), Drill(1), new LearnSlideStaticInfo());

        // This completes the first drill. The second one is only looked at before Back is clicked,
        // so it must not get a score.
        _pupil.Play(40);
        _pupil.Stage.Run(1.5);
        Assert.Equal(1, Page);
        _pupil.Stage.Click("Back");
        _pupil.Stage.Run(1);

        Assert.Equal(100, VadPlayerPrefs.GetPracticeScore("song.583.annotation.0.drill.0"));
        Assert.Equal(0, VadPlayerPrefs.GetPracticeScore("song.583.annotation.0.drill.1"));
    }

    [Fact]
    public void A_pause_right_after_the_right_note_keeps_the_page()
    {
        Begin(Note(0), Note(1));
        _pupil.Play(64);
        _lesson.Pause();
        // The change normally comes within 1.2 seconds. The pause has to hold it back for as long
        // as it lasts, and then let it happen.
        _pupil.Stage.Run(5);
        Assert.Equal(0, Page);
        _lesson.Resume();
        _pupil.Stage.Run(1.2);
        Assert.Equal(1, Page);
    }

    [Fact]
    public void A_finished_lesson_starts_at_its_first_page_again_and_a_left_one_does_not()
    {
        LearnSlide[] slides = [new LearnSlideStaticInfo(), Note(0), Note(1)];
        Begin(slides);
        _pupil.Stage.Press(Key.Enter);
        _pupil.Stage.Run(1);
        _lesson.WillExit();
        Begin(slides);
        // The lesson was left on this page and goes on there.
        Assert.Equal(1, Page);
        // The pitches of the two open strings, in the order of the pages. The second one finishes
        // the lesson, so the next start is at page 0 again.
        foreach (var pitch in (int[])[64, 59])
        {
            _pupil.Play(pitch);
            _pupil.Stage.Run(2);
        }
        Begin(slides);
        Assert.Equal(0, Page);
    }

    [Fact]
    public void The_teacher_repeats_a_line_that_a_pause_has_interrupted()
    {
        Begin(new LearnSlideStaticInfo { voiceHref = "voices/guitar_lesson_posture_intro.mp3" });
        var voice = _pupil.Stage.Stage.Find<VoiceButton>()!;
        Assert.True(voice.IsSpeaking);
        _lesson.Pause();
        _pupil.Stage.Run(1);
        Assert.False(voice.IsSpeaking);
        _lesson.Resume();
        _pupil.Stage.Run(.1);
        Assert.True(voice.IsSpeaking);
    }

    [Fact]
    public void The_notes_of_a_piano_page_stop_for_a_pause_and_start_over_after_it()
    {
        var speakers = new SilentAudioOutput { Played = [] };
        Device.Audio = speakers;
        Begin(new LearnSlidePiano { notes = [48, 50, 52, 53, 55] });
        _lesson.Pause();
        // Begin has let a second pass, so some notes may have sounded already. Only those after
        // this line count.
        speakers.Played.Clear();
        _pupil.Stage.Run(5);
        Assert.Empty(speakers.Played);
        _lesson.Resume();
        _pupil.Stage.Run(5);
        // All five notes are heard again, not just those that the pause had cut off.
        Assert.Equal(5, speakers.Played.Count);
    }

    [Fact]
    public void A_page_stays_silent_after_the_player_has_left_while_the_teacher_spoke()
    {
        var speakers = new SilentAudioOutput { Played = [] };
        Device.Audio = speakers;
        Begin(new LearnSlidePiano { notes = [48], voiceHref = "voices/guitar_lesson_posture_intro.mp3" });
        Assert.True(_pupil.Stage.Stage.Find<VoiceButton>()!.IsSpeaking);
        _lesson.Pause();
        var sounds = speakers.Played.Count;
        // The player leaves during the pause, and the pause ends only afterwards. That must start
        // neither the voice nor the note again.
        _lesson.WillExit();
        _lesson.Resume();
        _pupil.Stage.Run(1);
        Assert.Equal(sounds, speakers.Played.Count);
    }

    [Fact]
    public void Statistics_include_the_volume_and_the_tuner()
    {
        // Has to listen before the lesson begins, or the start would be missing.
        var told = ToldEvents.Listen();
        Begin(new LearnSlideVolume(), new LearnSlideStaticInfo());
        _lesson.WillShowTuner();
        Assert.Equal(["learn_start", "device_volume", "learn_show_tuner"], told.Names);
    }

    public void Dispose() => _pupil.Dispose();

    private static LearnSlideInteractive Note(int line)
    {
        var config = new LearnGuitarConfig();
        config.activeGuitarStrings[line] = true;
        return new LearnSlideInteractive { guitarConfig = config };
    }

    private string Advice => _pupil.Stage.Stage.Find<LessonAdvice>()!.Text;

    /// <summary>Holds a key of a piano for a second.</summary>
    private void Hold(int key)
    {
        for (var i = 0; i < 30; i++)
        {
            // The tuner's numbers are 8 lower than the pitch numbers, so key 60 is reported as 52.
            // The page is fetched anew at each step, because the right key may change it
            // meanwhile; on any other page only time passes.
            if (_lesson.GetCurrentPage() is LearnPianoPage page) ((ITunerDelegate)page).AudioControllerDidReceiveTunerData(null!, key - 8, 0, 0, "", "", 0);
            _pupil.Stage.Step(1 / 30.0);
        }
    }

    /// <summary>Plays a string this far from the one that the page asks for.</summary>
    private void Ring(double cents, double seconds)
    {
        for (var left = seconds; left > 0; left -= 1 / 30.0)
        {
            // The name is that of the string the page asks for, so the cents alone say how far the
            // sound is from it.
            if (_lesson.GetCurrentPage() is StringPage page) ((ITunerDelegate)page).AudioControllerDidReceiveTunerData(null!, 0, 0, cents, page.StringName, "", 0);
            _pupil.Stage.Step(1 / 30.0);
        }
    }

    /// <summary>Starts a lesson, and waits until its first page listens.</summary>
    private void Begin(params LearnSlide[] slides)
    {
        _pupil.Stage.Run(.1);
        _lesson.Begin(new Learn { slides = slides }, "");
        _pupil.Stage.Run(1);
    }

    private sealed class Host : ILearnControllerDelegate
    {
        public List<int> Shown { get; } = [];

        public void LearnControllerWillShowPage(LearnPage page) => Shown.Add(page.learnSlide.index);

        public void LearnControllerDidShowPage(LearnPage page)
        {
        }

        public void LearnControllerWillHidePage(LearnPage page)
        {
        }

        public void LearnControllerDidHidePage(LearnPage page)
        {
        }

        public void LearnControllerDidPressPause()
        {
        }

        public IEnumerator LearnControllerDidCover()
        {
            // Ends the routine at its first step, so the host never holds a change of pages up.
            yield break;
        }

        public void LearnControllerDidFinish()
        {
        }
    }
}
