/*
 * Tests the films of the lessons, both those from a video file and those that are drawn from the
 * notes of the slides after them. The tests of pages put a lesson of two slides on the pupil's
 * stage with Open and then watch the player, the voice and the end of the page. The others load a
 * film with Films.Load, or ask LessonWay and FilmScore for its content, and compare sound and
 * picture at a given second. Device.Assets is static: the constructor wraps it in WithFilm so that
 * the test film can be found, and Dispose puts the shipped assets back.
 */
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Lessons;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tests.Lessons;

public sealed class FilmTests : IDisposable
{
    private readonly Pupil _pupil = new();
    /// <summary>
    /// Field initializers run from top to bottom, so these are the assets that are in place once
    /// the pupil exists, before the constructor wraps them.
    /// </summary>
    private readonly IAssets _shipped = Device.Assets;

    public FilmTests() => Device.Assets = new WithFilm(_shipped);

    /// <summary>
    /// The test film is 3 seconds long. An end of -1 means the whole film, 1 to 2 leaves one
    /// second, and an end of 99 is cut to the length of the film.
    /// </summary>
    [Theory]
    [InlineData(0, -1, 3)]
    [InlineData(1, 2, 1)]
    [InlineData(0, 99, 3)]
    public void A_video_file_plays_to_its_end(float start, float end, double seconds)
    {
        var page = Open(new LearnSlideVideo { videoHref = "test.mp4", startTime = start, endTime = end });
        // Open has already let .1 seconds pass, so about .2 seconds of the film are left here.
        _pupil.Stage.Run(seconds - .3);
        Assert.False(page.isCompleted);
        Assert.NotNull(_pupil.Stage.Stage.FindWords("Skip"));

        page.Pause();
        // The pause is far longer than the rest of the film, so a film that ran on would complete
        // the page.
        _pupil.Stage.Run(2);
        Assert.False(page.isCompleted);

        page.Resume();
        _pupil.Stage.Run(.5);
        Assert.True(page.isCompleted);
    }

    [Fact]
    public void A_film_that_still_loads_waits_for_the_end_of_a_pause()
    {
        // The page is put on the stage without a LearnController, so that it can be paused at
        // once, before the film has loaded.
        var page = new LearnVideoPage(new LearnSlideVideo { videoHref = "test.mp4" }, []);
        _pupil.Stage.Stage.Scenes.Add(new Scene { Children = [page] });
        page.DidAppear();
        page.Pause();
        var player = page.Find<UIVideoPlayer>()!;
        Assert.True(_pupil.Stage.RunUntil(() => player.hasLoadedVideo));
        // The film is ready now, and a second goes by in which it could start by mistake.
        _pupil.Stage.Run(1);
        Assert.False(player.isPlaying);
        page.Resume();
        _pupil.Stage.Run(.1);
        Assert.True(player.isPlaying);
    }

    /// <summary>A film from the assets may have been made for its voice.</summary>
    [Fact]
    public void A_drawn_film_plays_only_while_the_teacher_is_silent()
    {
        const string Voice = "voices/guitar_lesson_posture_intro.mp3";
        // A film from a file runs along with the voice from the start.
        Open(new LearnSlideVideo { videoHref = "test.mp4", voiceHref = Voice });
        _pupil.Stage.Run(.5);
        Assert.Equal((true, true), (IsSpeaking(), IsPlaying()));

        // Without a file the film is drawn from the next slide, here the tuning of a string, and
        // has to wait for the voice.
        var page = Open(new LearnSlideVideo { voiceHref = Voice }, new LearnSlideTuner { stringNumber = 1 });
        _pupil.Stage.Run(.5);
        Assert.Equal((true, false), (IsSpeaking(), IsPlaying()));
        Assert.True(_pupil.Stage.RunUntil(() => !IsSpeaking()));
        _pupil.Stage.Run(.1);
        Assert.True(IsPlaying());

        // Hear the teacher again, pause meanwhile, and then stop the voice.
        _pupil.Stage.Click("Voice");
        _pupil.Stage.Run(.1);
        Assert.Equal((true, false), (IsSpeaking(), IsPlaying()));
        var lesson = _pupil.Stage.Stage.Find<LearnController>()!;
        lesson.Pause();
        lesson.Resume();
        _pupil.Stage.Run(.5);
        // The pause is over, but the teacher speaks again, so the end of the pause alone must not
        // start the film.
        Assert.Equal((true, false), (IsSpeaking(), IsPlaying()));
        // A click on the button while the voice speaks stops it, and the film goes on.
        _pupil.Stage.Click("Voice");
        _pupil.Stage.Run(.1);
        Assert.Equal((false, true), (IsSpeaking(), IsPlaying()));

        // Hear the teacher once more, and meanwhile drag the film to its end.
        _pupil.Stage.Run(.5);
        _pupil.Stage.Click("Voice");
        _pupil.Stage.Run(.1);
        Assert.Equal((true, false, false), (IsSpeaking(), IsPlaying(), page.isCompleted));
        // The time lies far behind the end of the film, so the film is over at once. The page must
        // still wait until the teacher has finished.
        _pupil.Stage.Stage.Find<FilmTime>()!.Moved!(999);
        _pupil.Stage.Run(.5);
        Assert.Equal((true, false, false), (IsSpeaking(), IsPlaying(), page.isCompleted));
        Assert.True(_pupil.Stage.RunUntil(() => page.isCompleted));

        bool IsSpeaking() => _pupil.Stage.Stage.Find<VoiceButton>()!.IsSpeaking;
        bool IsPlaying() => _pupil.Stage.Stage.Find<UIVideoPlayer>()!.isPlaying;
    }

    [Fact]
    public async Task A_drawn_film_plays_the_next_notes_at_the_right_times()
    {
        var film = await Quenta.Lessons.Films.Load(new LearnSlideVideo(), [new LearnSlideGame { annotationId = "song.565.annotation.0.drill.0" }]);

        // Three notes one second apart, twice, after a moment to look.
        Assert.InRange(film!.Length, 7, 9);
        var sound = film.Sound!.Samples;
        // The loudest sample is high enough to be heard and stays below 1, where the sound would
        // be cut off.
        Assert.InRange(sound.Max(Math.Abs), .1f, .99f);
        Assert.Equal([1.2, 2.2, 3.2, 4.2, 5.2, 6.2], Onsets(sound, film.Sound.Rate));
        film.Dispose();

        // Finds the times at which a note starts: steps through the sound by .1 seconds and
        // reports a step if it is much louder than the moment .08 seconds before. A note that
        // rings on gets quieter and isn't reported again. The .05 keeps tiny changes in near
        // silence out, and rounding removes the error that adding .1 over and over builds up.
        static IEnumerable<double> Onsets(float[] sound, int rate)
        {
            // Sums the squares of the samples over a twenty-fifth of a second, so this is energy
            // and not amplitude.
            double Loudness(double from) => sound.Skip((int)(from * rate)).Take(rate / 25).Sum(sample => (double)sample * sample);
            for (var second = .2; second < sound.Length / rate - .2; second += .1)
                if (Loudness(second) > 1.5 * Loudness(second - .08) + .05) yield return Math.Round(second, 1);
        }
    }

    /// <summary>Two chords, and both again; or a game, but not the string that is tuned before it.</summary>
    [Theory]
    [InlineData("Chords: C, G", 4, 7)]
    [InlineData("Frets: String 2", 1, 10)]
    public async Task A_film_shows_everything_up_to_the_next_game(string lesson, int pages, double seconds)
    {
        // The display name may have something before these words, so only its end is compared.
        var slides = Pupil.Lessons.First(other => other.displayName.EndsWith(lesson)).learn!.slides!;
        var way = new LessonWay(slides, skillLevel: 0, volume: 1);
        Assert.Equal(pages, way.NextToPlay.Count);
        // The first slide of these lessons has to be a video, or the cast fails.
        using var film = await Quenta.Lessons.Films.Load((LearnSlideVideo)way.Slide, way.NextToPlay);
        Assert.InRange(film!.Length, seconds - .5, seconds + .5);
    }

    /// <summary>A lesson may ask for keys or downstrokes before its first game.</summary>
    [Theory]
    [InlineData("HJChallengeForLearn7", "64 Down, 64 Down, 64 Down")]
    [InlineData("HJChallengeForLearnPianoRightHand2", "60 None, 62 None, 64 None, 65 None, 67 None")]
    public void A_film_shows_what_the_next_page_asks_for(string lesson, string expected)
    {
        var slides = CourseData.Lessons[lesson].ToLearn("").slides!;
        var way = new LessonWay(slides, skillLevel: 0, volume: 1);
        // The first slide isn't the one to test, so the way moves one slide on.
        way.GoOn();
        // Writes the pitch number and the direction for the first note of each stroke. Three
        // downstrokes on pitch 64 give "64 Down, 64 Down, 64 Down", and piano notes have the
        // direction None.
        Assert.Equal(expected, string.Join(", ", FilmScore.Of(way.NextToPlay)!.Strokes.Select(stroke => $"{stroke.Notes[0].Note.pitchNumber} {stroke.Notes[0].Stroke}")));
    }

    [Fact]
    public async Task An_accent_can_be_heard_and_seen()
    {
        using var film = await Quenta.Lessons.Films.Load(new LearnSlideVideo(), [new LearnSlideGame { annotationId = "song.933.annotation.0.drill.0" }]);
        var (sound, rate) = (film!.Sound!.Samples, film.Sound.Rate);
        // The accented note starts near 1.2 seconds and is compared with a plain one at 1.9. The
        // picture is checked at the same two times.
        Assert.True(Loudness(1.2) > 1.5 * Loudness(1.9));
        film.Show(1.2);
        Assert.True(film.Picture.Find<LearnGuitarArea>()!.Picture.IsAccented);
        film.Show(1.9);
        Assert.False(film.Picture.Find<LearnGuitarArea>()!.Picture.IsAccented);

        // The root makes this an amplitude, so the factor 1.5 means less here than it would for a
        // plain sum of squares.
        double Loudness(double from) => Math.Sqrt(sound.Skip((int)(from * rate)).Take(rate / 4).Sum(sample => (double)sample * sample));
    }

    /// <summary>An upstroke within a strumming pattern, and notes that follow each other faster than the hand usually moves.</summary>
    [Theory]
    [InlineData("song.931.annotation.0.drill.3", 6.5, 0, StrokeDirection.Down)]
    [InlineData("song.931.annotation.0.drill.3", 7.3, 0, StrokeDirection.Up)]
    [InlineData("song.935.annotation.0.drill.0", 2.3, 0, StrokeDirection.None)]
    [InlineData("song.935.annotation.0.drill.0", 2.6, 3, StrokeDirection.None)]
    public async Task A_film_shows_what_sounds(string drill, double second, int fretOfLowString, StrokeDirection stroke)
    {
        using var film = await Quenta.Lessons.Films.Load(new LearnSlideVideo(), [new LearnSlideGame { annotationId = drill }]);
        film!.Show(second);
        // Strings count from 0 for the highest, so 5 is the lowest one. Single also demands that
        // it has just one mark at that moment.
        var picture = film.Picture.Find<LearnGuitarArea>()!.Picture;
        Assert.Equal((fretOfLowString, stroke), (picture.Marks.Single(mark => mark.String == 5).Fret, picture.Stroke));
    }

    /// <summary>A scale is played note by note. The strings of a chord ring on, until its fingers are needed elsewhere.</summary>
    [Theory]
    [InlineData("song.601.annotation.0.drill.1", 4.4, "3/5")]
    [InlineData("song.604.annotation.0.drill.4", 4.1, "3/0 2/2 1/3 0/1")]
    [InlineData("song.604.annotation.0.drill.4", 10.1, "3/0 4/0 2/2 1/1")]
    public async Task A_fretted_string_sounds_as_long_as_its_finger_holds_it(string drill, double second, string expected)
    {
        LearnSlide[] next = [new LearnSlideGame { annotationId = drill }];
        var score = FilmScore.Of(next)!;
        // A note sounds from the time of its stroke up to, but not including, the end that the
        // score gives it. Notes of earlier strokes are therefore in the list as long as they ring.
        var sounding = score.Strokes.Index().SelectMany(stroke => stroke.Item.Notes.Where(note => stroke.Item.At <= second && second < score.EndOf(stroke.Index, note, isPiano: false)))
            .Select(note => (note.Note.stringNumber, note.Note.fret)).ToList();
        Assert.Equal(expected, string.Join(" ", sounding.Select(note => $"{note.stringNumber}/{note.fret}")));

        using var film = await Quenta.Lessons.Films.Load(new LearnSlideVideo(), next);
        film!.Show(second);
        var fingers = film.Picture.Find<LearnGuitarArea>()!.Picture.Fingers.Where(tip => tip.Presses).Select(tip => ((int)tip.String, tip.Fret));
        // An open string sounds without a finger, so frets of 0 are left out. "3/0 2/2 1/3 0/1"
        // needs fingers on strings 2, 1 and 0 only. Both sides are sorted, because fingers and
        // notes may be listed in different orders.
        Assert.Equal(sounding.Where(note => note.fret > 0).Order(), fingers.Order());
    }

    /// <summary>Open strings are in another place there.</summary>
    [Fact]
    public async Task A_player_with_the_on_screen_guitar_sees_that_guitar()
    {
        // The instrument has to be chosen before the film is loaded, since it decides which neck
        // is drawn.
        GameInfo.instrument = new PlayerInstrument(Instrument.Guitar, IsOnScreen: true);
        var film = await Quenta.Lessons.Films.Load(new LearnSlideVideo(), [new LearnSlideGame { annotationId = "song.564.annotation.0.drill.0" }]);
        film!.Show(1.5);
        Assert.Equal([0], film.Picture.Find<ScreenNeck>()!.Marks.Select(mark => mark.Fret));
        film.Dispose();
    }

    [Fact]
    public void The_title_of_a_piano_film_names_the_left_hand_if_it_plays()
    {
        GameInfo.instrument = new PlayerInstrument(Instrument.Piano);
        var films = 0;
        foreach (var lesson in CourseData.Lessons.Values)
        {
            var slides = lesson.ToLearn("").slides!;
            foreach (var (index, film) in slides.Index().Where(slide => slide.Item is LearnSlideVideo { videoHref: var file } && file.StartsWith("piano_videos/")))
            {
                // Looks only at the slide right after the film. If that one has no notes to draw,
                // the film has no hands to compare with its title.
                if (FilmScore.Of([.. slides.Skip(index + 1).Take(1)]) is not { } score) continue;
                var hands = score.Strokes.SelectMany(stroke => stroke.Notes).Select(note => note.Hand).Distinct().Order().ToList();
                var title = FilmTitle.Of((LearnSlideVideo)film);
                // Hand 2 is the left one. If just the right hand plays, neither of the two titles
                // may appear.
                Assert.Equal(hands is [2], title == "Watch how the left hand plays");
                Assert.Equal(hands.Count == 2, title == "Watch how both hands play");
                films++;
            }
        }
        // Guards against a loop that skips every film and so passes without having compared
        // anything.
        Assert.True(films > 20);
    }

    /// <summary>The edge of the film is as close to its lowest note as it can be, or farther away.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(200)]
    public void Fret_numbers_are_in_sight_and_touch_neither_strings_nor_marks(float room)
    {
        // A number reaches 10 up and down from its line, and a mark reaches 39 from its string. So
        // the numbers have to be at least 49 below the lowest string in use, and 10 above the
        // edge.
        const float half = 10, ring = 39;
        for (var lowest = 0; lowest < NeckPlan.Strings; lowest++)
        {
            var plan = new NeckPlan();
            plan = plan with { Bottom = plan.LineOf(lowest) + NeckPlan.RoomBelow + room };
            Assert.InRange(plan.NumberLine, plan.LineOf(lowest) + ring + half, plan.Bottom - half);
            // Strings below the lowest one in use may still be in the picture, so the distance is
            // checked for all of them.
            for (var line = 0; line < NeckPlan.Strings; line++) Assert.False(Math.Abs(plan.LineOf(line) - plan.NumberLine) < half);
        }
    }

    [Fact]
    public void Without_its_film_a_page_shows_its_title_and_can_be_left()
    {
        // WithFilm doesn't know this file, and the slide after it has no notes to draw a film
        // from.
        Open(new LearnSlideVideo { videoHref = "other.mp4", title = "Watch" });

        Assert.Null(_pupil.Stage.Stage.FindWords("Skip"));
        _pupil.Stage.Press(Key.Enter);
        _pupil.Stage.Run(1);
        Assert.IsType<LearnStaticInfoPage>(_pupil.Page);
    }

    public void Dispose()
    {
        // Later tests use the same static assets, so the wrapper must not stay in place.
        Device.Assets = _shipped;
        _pupil.Dispose();
    }

    /// <summary>
    /// Opens a lesson that starts with this film and returns its page. A second slide is always
    /// there, either to draw the film from or to go on to.
    /// </summary>
    private LearnPage Open(LearnSlideVideo film, LearnSlide? next = null)
    {
        // A test may open two lessons in a row. Without this, Find could return the voice button
        // or the player of the earlier one.
        _pupil.Stage.Stage.Scenes.Children = [];
        var lesson = new LearnController();
        _pupil.Stage.Stage.Scenes.Add(new Scene { Children = [lesson] });
        _pupil.Stage.Run(.1);
        lesson.Begin(new Learn { slides = [film, next ?? new LearnSlideStaticInfo()] }, "");
        _pupil.Stage.RunUntil(() => _pupil.Page is not null);
        _pupil.Stage.Run(.1);
        return lesson.GetCurrentPage()!;
    }

    /// <summary>
    /// Adds one film to the shipped assets. Exists and Open must agree on its path. List passes the
    /// shipped names on unchanged, so the film can be found by its path only.
    /// </summary>
    private sealed class WithFilm(IAssets shipped) : IAssets
    {
        private const string Film = "guitar/test.webp";

        public bool Exists(string path) => path == Film || shipped.Exists(path);

        public Stream Open(string path) => path == Film ? File.OpenRead(Path.Combine(AppContext.BaseDirectory, "Lessons", "Films", "test.webp")) : shipped.Open(path);

        public IEnumerable<string> List(string folder) => shipped.List(folder);
    }
}
