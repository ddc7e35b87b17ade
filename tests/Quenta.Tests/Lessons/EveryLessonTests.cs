/*
 * Takes a Pupil through the lessons and checks that they can be finished and that their pages have
 * titles, pictures, voices and hints. Most tests open a lesson by Pupil.Open or by its name with
 * DirectPlay, let LearnUntil play on until a condition holds or its limit is reached, and then
 * examine the page, the notes or the voice on the stage. Where a test has to play by itself, it
 * puts its own microphone into Device once the page it needs is open, and from then on only lets
 * the stage run. Device, GameInfo and ErrorLog are static, so their state isn't bound to one
 * lesson.
 */
using Quenta.Audio;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Lessons;
using Quenta.Platform;
using Quenta.Tests.Game;
using Quenta.Ui;

namespace Quenta.Tests.Lessons;

public class EveryLessonTests
{
    /// <summary>
    /// The expected numbers make a lesson that gets lost, or comes in unnoticed, fail the test
    /// before any is played.
    /// </summary>
    [Theory]
    [InlineData(Instrument.Guitar, false, 86)]
    [InlineData(Instrument.Guitar, true, 2)]
    [InlineData(Instrument.Piano, false, 20)]
    [InlineData(Instrument.Piano, true, 4)]
    public void Can_be_played_from_the_first_page_to_the_last(Instrument instrument, bool isVirtual, int expected)
    {
        // Failures are gathered instead of asserted one by one, so that a single run names the
        // problems of many lessons.
        var failures = new List<string>();
        using var pupil = new Pupil(instrument, isVirtual) { IsCareless = true, Met = page => failures.AddRange(WhatIsMissing(page)) };
        var lessons = Pupil.Lessons.ToList();
        Assert.Equal(expected, lessons.Count);
        // The log is static and may already hold errors, so only the difference counts.
        var errors = ErrorLog.Count;
        foreach (var lesson in lessons)
        {
            pupil.Open(lesson);
            // While a lesson is open, pupil.Lesson isn't null. If it is still there at the limit,
            // some page can't be passed.
            if (!pupil.LearnUntil(() => pupil.Lesson is null, 600))
            {
                failures.Add($"{lesson.id} stands still on page {pupil.Page?.learnSlide.index} of {pupil.Page?.GetType().Name}");
                // The lesson that stands still is still open, so the next one could not start from
                // a clean state.
                break;
            }
            if (!lesson.IsCompleted()) failures.Add(lesson.id + " is not done");
            // The entry may be on any day of the list, so a run across midnight does no harm.
            if (!VadPlayerPrefs.GetDailyProgressList().SelectMany(day => day.values).Any(step => step.contentId == GameInfo.selectedDrillId)) failures.Add(lesson.id + " is missing in the activity");
        }
        Assert.True(failures.Count == 0, string.Join("\n", failures));
        Assert.Equal(errors, ErrorLog.Count);
    }

    [Fact]
    public void Outside_the_courses_can_be_opened_by_name()
    {
        var failures = new List<string>();
        using var pupil = new Pupil { Met = page => failures.AddRange(WhatIsMissing(page)) };
        foreach (var name in CourseData.LessonsOnNoCourse.Select(lesson => lesson.Script))
        {
            FrameTasks.Start(DirectPlay.Open(name));
            // Open runs as a frame task, so there is no page until the stage has moved on. Without
            // this wait the next condition, which also holds while no lesson is open yet, could be
            // met before the lesson has begun.
            pupil.Stage.RunUntil(() => pupil.Page is not null);
            if (!pupil.LearnUntil(() => pupil.Lesson is null, 600)) failures.Add(name + " stands still");
        }
        Assert.True(failures.Count == 0, string.Join("\n", failures));
    }

    /// <summary>
    /// The path through the slides is: 0 with a wrong note, 0 again, another wrong note, then 1.
    /// There a wrong note brings 1 again, and Back leads to 0. A drill that opens for the first
    /// time or by Back is played to the player first, and a repeated one isn't. The second wrong
    /// note in a row doesn't repeat the drill once more, so nobody is caught in it.
    /// </summary>
    [Fact]
    public void Repeats_a_drill_once_after_a_wrong_note_unless_the_player_goes_back()
    {
        using var pupil = new Pupil(Instrument.Piano);
        FrameTasks.Start(DirectPlay.Open("HJChallengeForLearnStringsAndFrets"));
        var highway = pupil.Stage.Stage;
        PlayAllButOne();
        Slip();
        Hesitate();
        AssertOpens(slide: 0, isHeardFirst: false);
        // The help for the last note must not make the notes of this try late.
        PlayAllButOne();
        Assert.DoesNotContain(Notes(), note => note.hasMissed);
        Slip();

        AssertOpens(slide: 1, isHeardFirst: true);
        PlayAllButOne();
        Slip();
        AssertOpens(slide: 1, isHeardFirst: false);
        pupil.Stage.Click("Back");
        AssertOpens(slide: 0, isHeardFirst: true);
        PlayAllButOne();
        // A slow beginner gets on, too.
        Hesitate();
        AssertOpens(slide: 1, isHeardFirst: true);

        // Looks the controller up at each call and copies its list, so the result belongs to the
        // try that is running now and not to an earlier one.
        NoteView[] Notes() => highway.Find<NotesController>()!.State.Notes.All.ToArray();

        // Stops as soon as a single note is still open, which leaves the end of the drill to Slip
        // or Hesitate.
        void PlayAllButOne() => Assert.True(pupil.LearnUntil(() => pupil.Page is LearnGamePage && Notes().Count(note => note.state == NoteView.NoteState.Normal) == 1, 60));

        void Slip()
        {
            // The last note must arrive first.
            pupil.Stage.Run(1);
            highway.Find<NotesController>()!.HandleVirtualGuitar(Notes()[^1].noteObject.pitchNumber - 39);
        }

        // Six seconds pass in which nobody plays, so the last note has to get by without the
        // player.
        void Hesitate() => pupil.Stage.Run(6);

        void AssertOpens(int slide, bool isHeardFirst)
        {
            // Pages are compared as objects and not by their slide, because a repeated drill is a
            // new page with the same index.
            var page = pupil.Page;
            Assert.True(pupil.LearnUntil(() => pupil.Page is { } next && next != page, 10));
            Assert.Equal(slide, pupil.Page!.learnSlide.index);
            // The page needs a moment before it is settled whether the drill is played first.
            pupil.Stage.Run(.5);
            Assert.Equal(isHeardFirst, highway.Find<NotesController>()!.RunState.isShowingPrehear);
            // The hint and the playing in advance exclude each other: exactly one of them comes
            // with each drill.
            Assert.Equal(!isHeardFirst, highway.FindWords("Once more, without wrong notes.") is not null);
        }
    }

    [Fact]
    public void A_pause_that_is_asked_for_between_two_drills_comes_with_the_next_one()
    {
        using var pupil = new Pupil();
        FrameTasks.Start(DirectPlay.Open("HJChallengeForLearnStringsAndFrets"));
        Assert.True(pupil.LearnUntil(() => pupil.Page is { isCompleted: true }, 60));
        // Between two drills there is no page at all. Escape has to be pressed in this gap, or the
        // test would only show an ordinary pause.
        Assert.True(pupil.Stage.RunUntil(() => pupil.Page is null));
        pupil.Stage.Press(Key.Escape);
        Assert.True(pupil.Stage.RunUntil(() => pupil.Stage.Stage.FindWords("Paused") is not null));
        // Index 1 shows that the pause waited for the second drill instead of being lost or
        // stopping the change.
        Assert.Equal(1, pupil.Page!.learnSlide.index);
    }

    [Fact]
    public void Notes_of_a_drill_count_while_the_teacher_speaks()
    {
        using var pupil = new Pupil();
        // Takes a lesson of at most five slides, among them a drill with a voice, so that the way
        // to it is short.
        pupil.Open(Pupil.Lessons.First(lesson => lesson.learn!.slides is { Length: < 6 } slides && slides.Any(slide => slide is LearnSlideGame { voiceHref.Length: > 0 })));
        var bar = pupil.Stage.Stage.Find<GamePreahearSongOverlay>()!;
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnGamePage && bar.VoiceIsPlaying(), 600));
        var guitar = new LiveGuitar();
        guitar.Start("", AudioController.seconds, AudioController.sampleRate);
        // The pupil has done its part by now. From here on only the notes of this guitar are
        // heard, and the test decides when they sound.
        Device.Microphone = guitar;
        pupil.Stage.Run(1);

        var first = Strike();
        // The voice must still be speaking after the note, or the note would not have been played
        // during it.
        Assert.True(bar.VoiceIsPlaying());
        Assert.NotEqual(NotePlayedTiming.None, first.timing);

        // A player who then listens to the rest isn't late.
        Assert.True(pupil.Stage.RunUntil(() => !bar.VoiceIsPlaying()));
        pupil.Stage.Run(3);
        var second = Strike();
        Assert.Equal((false, NotePlayedTiming.Great), (second.hasMissed, second.timing));

        // Strikes the pitch of the first note that is still open, and returns that same note, so
        // that the caller can read how it was judged half a second later.
        NoteView Strike()
        {
            var next = pupil.Stage.Stage.Find<NotesController>()!.State.Notes.All.ToArray().First(note => note.state == NoteView.NoteState.Normal);
            guitar.Strike([next.noteObject.pitchNumber], .4);
            pupil.Stage.Run(.5);
            return next;
        }
    }

    [Fact]
    public void The_teacher_does_not_talk_on_over_the_page_before_a_drill()
    {
        using var pupil = new Pupil();
        pupil.Open(Pupil.Lessons.First());
        var bar = pupil.Stage.Stage.Find<GamePreahearSongOverlay>()!;
        // The voice has to be in the middle of its text when Back is clicked. Otherwise the
        // silence at the end would prove nothing.
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnGamePage && bar.VoiceIsPlaying(), 600));
        pupil.Stage.Click("Back");
        Assert.True(pupil.Stage.RunUntil(() => pupil.Page is LearnVideoPage));
        Assert.False(bar.VoiceIsPlaying());
    }

    [Theory]
    [InlineData(Instrument.Guitar, false)]
    [InlineData(Instrument.Guitar, true)]
    [InlineData(Instrument.Piano, false)]
    public async Task Is_spoken_or_written_on_every_page(Instrument instrument, bool isVirtual)
    {
        using var pupil = new Pupil(instrument, isVirtual);
        // Several slides may share a recording, and each recording is checked once.
        var spoken = Pupil.Lessons.SelectMany(lesson => lesson.learn?.slides ?? []).Where(slide => slide.voiceHref.Length > 0).DistinctBy(slide => slide.voiceHref).ToList();
        Assert.NotEmpty(spoken);
        foreach (var slide in spoken)
        {
            // With an on-screen instrument only the written words are checked. Otherwise the
            // recording must load, too, and null or a very short one fails the pattern.
            if (!isVirtual) Assert.True(await Voices.Load(slide.voiceHref) is { Length: > .5f }, slide.voiceHref);
            // If a page asks for piano keys, its title already has all the words.
            Assert.True(slide is LearnSlidePiano { notes.Length: > 0 } || Voices.WordsOf(slide.voiceHref).Length > 0, slide.voiceHref);
        }
    }

    [Theory]
    [InlineData("LEARN_PICK_UP_DOWN_INTERACTIVE_1", StrokeDirection.Up)]
    [InlineData("LEARN_PICK_UP_DOWN_INTERACTIVE_2", StrokeDirection.Down)]
    [InlineData("LEARN_STRUM_THICK_THIN", StrokeDirection.Down)]
    [InlineData("LEARN_STRUM_THIN_THICK", StrokeDirection.Up)]
    public void Shows_the_pick_moving_as_the_title_says(string title, StrokeDirection expected)
    {
        using var pupil = new Pupil();
        // The slide is found by its title, but the picture is made from its notes. So the test
        // notices when the words and the notes of a slide disagree about the direction.
        var config = Pupil.Lessons.SelectMany(lesson => lesson.learn!.slides!).OfType<LearnSlideInteractive>().First(slide => slide.title == Localized.String(title)).guitarConfig;
        var picture = NeckPictures.Of([], StepReader.Read(config, LearnType.Default, isVirtualGuitar: false).Steps[0], null, config, hasHand: true);
        Assert.Equal((expected, true), (picture.Stroke, picture.IsStrokeNamed));
    }

    [Fact]
    public void On_the_on_screen_piano_a_drill_is_played_first_until_the_player_joins_in()
    {
        using var pupil = new Pupil(Instrument.Piano, isVirtual: true);
        pupil.Open(Pupil.Lessons.First());
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnGamePage, 200));
        var notes = pupil.Stage.Stage.Find<NotesController>()!;
        // Two seconds without a touch: the drill must still be playing itself.
        pupil.Stage.Run(2);
        Assert.True(notes.RunState.isShowingPrehear);
        new ScreenFingers().Press(pupil.Stage.Stage, [notes.noteObjects[0]]);
        // The press that ends the playing in advance is also judged as the first note, so a player
        // who joins in doesn't have to play it twice.
        Assert.Equal((false, NotePlayedTiming.Great), (notes.RunState.isShowingPrehear, notes.State.Notes.All[0].timing));
    }

    [Fact]
    public void On_the_on_screen_guitar_every_letter_plays_the_note_under_the_mouse()
    {
        using var pupil = new Pupil(isVirtual: true);
        pupil.Open(Pupil.Lessons.First());
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnInteractivePage, 200));
        pupil.Stage.Run(1);
        var page = pupil.Page!;
        var neck = page.Find<ScreenNeck>()!;
        // The mouse alone chooses the string and the fret, here those of the first mark on the
        // neck. The letter that follows only plucks.
        pupil.Stage.Stage.Input.Move(neck.ToStage(neck.MiddleOf(neck.Marks[0].Line, neck.Marks[0].Fret)));
        pupil.Stage.Press(Key.L);
        Assert.True(pupil.Stage.RunUntil(() => page.isCompleted, 1));
    }

    [Theory]
    [InlineData("HJChallengeForLearn13", "Play string 6, fret 3")]
    [InlineData("HJChallengeForLearnCandG", "Play strings 1 + 2 + 3 + 4 + 5 together")]
    public void Says_what_to_play_to_a_player_who_is_stuck_in_a_drill(string lesson, string words)
    {
        using var pupil = new Pupil();
        FrameTasks.Start(DirectPlay.Open(lesson));
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnGamePage, 200));
        // RunUntil lets time pass without playing, unlike LearnUntil, so the drill gets no note
        // and has to offer its help within the limit.
        Assert.True(pupil.Stage.RunUntil(() => pupil.Stage.Stage.FindWords(words) is not null, 30));
    }

    /// <summary>Some pages listen for a pitch, and some for single notes.</summary>
    [Theory]
    [InlineData(Instrument.Piano, typeof(LearnSlidePiano))]
    [InlineData(Instrument.Piano, typeof(LearnSlideGame))]
    [InlineData(Instrument.Guitar, typeof(LearnSlideTuner))]
    [InlineData(Instrument.Guitar, typeof(LearnSlideInteractive))]
    [InlineData(Instrument.Guitar, typeof(LearnSlideGame))]
    public void The_latency_test_hears_its_beep_on_every_page(Instrument instrument, Type slide)
    {
        using var pupil = new Pupil(instrument);
        // The list makes the speakers record what they play, which is how the test finds out about
        // each beep.
        var speakers = new SilentAudioOutput { Played = [] };
        var microphone = new ScriptedMicrophone([]);
        Device.Audio = speakers;
        pupil.Open(Pupil.Lessons.First(lesson => lesson.learn!.slides!.Any(slide.IsInstanceOfType)));
        // The microphone of the test comes in only after this, because the pupil has to be heard
        // on the way to the page.
        Assert.True(pupil.LearnUntil(() => slide.IsInstanceOfType(pupil.Page?.learnSlide), 200));
        microphone.Start("", AudioController.seconds, AudioController.sampleRate);
        Device.Microphone = microphone;
        pupil.Stage.Run(1);
        pupil.Stage.Press(Key.Escape);
        pupil.Stage.Run(1);
        pupil.Stage.Click("Latency test");
        pupil.Stage.Run(.2);

        var beep = LatencyRules.Sound().ToMono(AudioController.sampleRate);
        // Sounds from before the latency test are in the list already and must not be answered
        // with a beep.
        var sounds = speakers.Played.Count;
        // The condition does work of its own each time it is checked: when the speakers have
        // played something new, the microphone hears the beep, as it would in a room. The test is
        // passed when the latency test closes by itself, which it can't do without hearing its
        // beeps.
        Assert.True(pupil.Stage.RunUntil(() =>
        {
            if (speakers.Played.Count > sounds) microphone.Play(beep);
            sounds = speakers.Played.Count;
            return !pupil.Stage.Stage.Find<TimingTest>()!.isShowing;
        }, longest: 20));
    }

    [Fact]
    public void A_page_that_listens_for_a_pitch_goes_on_after_the_microphone_was_unplugged_during_the_latency_test()
    {
        using var pupil = new Pupil();
        pupil.Open(Pupil.Lessons.First(lesson => lesson.learn!.slides!.Any(slide => slide is LearnSlideTuner)));
        Assert.True(pupil.LearnUntil(() => pupil.Page is StringPage, 200));
        // The page is kept, because the same page has to go on listening at the end, not a new
        // one.
        var (page, guitar) = ((StringPage)pupil.Page!, new LiveGuitar());
        Device.Microphone = guitar;
        guitar.Start("", AudioController.seconds, AudioController.sampleRate);
        pupil.Stage.Press(Key.Escape);
        pupil.Stage.Run(1);
        pupil.Stage.Click("Latency test");
        pupil.Stage.Run(3);
        guitar.IsPluggedIn = false;
        pupil.Stage.Run(3);
        // This Escape closes the latency test and leaves the lesson paused. The one further down
        // ends the pause.
        pupil.Stage.Press(Key.Escape);
        pupil.Stage.Run(1);
        Assert.False(pupil.Stage.Stage.Find<TimingTest>()!.isShowing);

        guitar.IsPluggedIn = true;
        pupil.Stage.Run(3);
        pupil.Stage.Press(Key.Escape);
        pupil.Stage.Run(1);
        // Both arrays have the same order, so the place of the string's name also gives its
        // number. Adding 8 turns that number into the pitch number that Strike expects.
        guitar.Strike([(int)AudioController.ebgdaeNumbers[Array.IndexOf(AudioController.ebgdaeNames, page.StringName)] + 8], 4);
        Assert.True(pupil.Stage.RunUntil(() => page.isCompleted, 5));
    }

    /// <summary>
    /// Yields one line for each thing that a page lacks, with pages counted from 1. It reads the
    /// open song from GameInfo, so it can only be called while a lesson is open.
    /// </summary>
    private static IEnumerable<string> WhatIsMissing(LearnPage page)
    {
        var name = $"{GameInfo.songAnnotation!.Id}, page {page.learnSlide.index + 1}";
        // Drills and the volume page need no title, and a row of chords can stand in for one. A
        // title without words counts as missing.
        if (page is not (LearnGamePage or LearnVolumePage) && page.Find<ChordRow>() is null && page.Find<LessonTitle>() is not { Words.Length: > 0 }) yield return name + " has no title";
        if (page.learnSlide is LearnSlideStaticInfo { imagePngPath: var picture } && LessonPictures.Of(picture) is null) yield return $"{name} has no picture {picture}";
    }
}
