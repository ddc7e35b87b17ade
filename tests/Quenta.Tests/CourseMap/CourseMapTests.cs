/*
 * Checks how the rows of CourseData become the maps that APIClient hands out, with their titles,
 * slides, drills and scores. The constructor builds a catalogue with the music that the four
 * courses name, so that the tests can look up real challenge ids in it. Scores and the chosen
 * instrument are shared static state: a test changes them and then asks the client for its map
 * again. The Installation is created before the client and disposed after each test.
 */
using Quenta.Backend;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Tests.Content;

namespace Quenta.Tests.CourseMap;

public sealed class CourseMapTests : IDisposable
{
    /// <summary>
    /// The order matters: the maps of AllHJLists are paired with these names by position.
    /// </summary>
    private static readonly string[] Courses = ["virtual-piano", "piano", "virtual-guitar", "real-guitar"];

    private readonly Installation _installation = new();
    private readonly APIClient _client;

    /// <summary>
    /// Collects the melodies of the rows that aren't trainers and makes an item with two drills for
    /// each, marked for guitar, piano and virtual piano. The client is then built from these items
    /// and from one Song that lists the melodies of the "song" rows.
    /// </summary>
    public CourseMapTests()
    {
        var rows = Courses.SelectMany(CourseData.Course).ToList();
        // Courses and rows can name the same piece, and ToDictionary throws on a duplicate key, so
        // the melody ids are made distinct first.
        var items = rows.Where(row => row.Kind != "trainer").Select(row => APIClient.MelodyId(row.Song)).Distinct()
            .ToDictionary(id => id, id => Items.Item(id, 2, "guitar,real-piano,virtual-piano").ToList());
        // Index 0 takes the first annotation of an item, and Distinct keeps a piece used by
        // several rows from being listed twice.
        var songs = rows.Where(row => row.Kind == "song").Select(row => items[APIClient.MelodyId(row.Song)][0]).Distinct();
        _client = Items.Catalogue(items.Values.SelectMany(item => item), new Song { Annotations = [.. songs] });
    }

    public void Dispose() => _installation.Dispose();

    [Fact]
    public void Maps_have_every_row_in_its_place()
    {
        foreach (var (map, course) in _client.AllHJLists().Zip(Courses))
        {
            var rows = CourseData.Course(course);
            // Both sides are sorted by ordinal value, so this compares which ids there are and how
            // often, not their order.
            Assert.Equal(rows.Select(row => row.Id).Order(StringComparer.Ordinal), map.Challenges.Select(challenge => challenge.id).Order(StringComparer.Ordinal));
            // Levels count from 1 while the index counts from 0: the first level must have number
            // 1.
            Assert.All(map.levels.Index(), level => Assert.Equal(level.Index + 1, level.Item.level));
            // Plus challenges sit in column 4 and carry the number of the level that holds them.
            Assert.All(map.levels, level => Assert.All(level.plus, challenge => Assert.Equal((4, level.level), (challenge.cidx, challenge.level))));
        }
        Assert.Empty(ContentCheck.OfCourses(_client.AllHJLists()));
    }

    /// <summary>
    /// The client keeps its map until a score is stored: two calls in a row give the same object, a
    /// call after PatchAnnotationScore gives a new one. Scores that arrive through
    /// updateAnnotationScores must show up as well, and another instrument must lead to another
    /// map.
    /// </summary>
    [Fact]
    public void A_map_is_rebuilt_after_a_score()
    {
        var map = _client.HJList();
        Assert.Same(map, _client.HJList());
        VadPlayerPrefs.PatchAnnotationScore(new() { id = "song.2744.annotation.0", play = 100 }, AnnotationScoreType.None);
        Assert.NotSame(map, _client.HJList());
        Assert.Equal("challenge.song.2744.annotation.0.Melody", Assert.Single(_client.HJList().Challenges, challenge => challenge.challengeType == "melody_song" && challenge.IsCompleted()).id);

        // The score of another machine
        var exercise = Exercise();
        // Exercise asks the client for its map on each call. The local variable still holds the
        // part from before the new score, so the count is read from a fresh call below.
        Assert.Equal(0, exercise.info.CompletedDrills());
        // One practice score of 100 for the first drill raises the completed drills from 0 to 1.
        AnnotationScoresRequest.updateAnnotationScores([new APIAnnotationScore { annotationId = exercise.info.drills[0].annotationId, practice = 100 }]);
        Assert.Equal(1, Exercise().info.CompletedDrills());

        GameInfo.instrument = new PlayerInstrument(Instrument.Piano);
        Assert.Equal("piano", _client.HJList().instrument);

        HJChallengePart Exercise() => _client.HJList().Challenges.First(challenge => challenge.challengeType == APIClientHJList.CTExercises).parts[0];
    }

    [Fact]
    public void A_lesson_has_its_title_track_and_slides()
    {
        var challenge = _client.HJList().Challenges.First(step => step.id == "challenge.t.song.562.annotation.0learn");
        var item = challenge.parts[0].song.Annotations[0];
        Assert.Equal(("Tune string 1 and play:\nString 1", "e_string.mp3", 1, true), (challenge.displayName, item.TrackHref, item.Difficulty, challenge.parts[0].info.onlyDrills));
        Assert.True(challenge.learn!.isInstantPauseMode);
        Assert.IsType<LearnSlideVolume>(challenge.learn.slides![0]);
        var tuner = Assert.IsType<LearnSlideTuner>(challenge.learn.slides[5]);
        // The tuner slide at index 5 tests string 1 and lets the player skip to page 6.
        Assert.Equal((true, 1, 6), (tuner.isTestStringPage, tuner.stringNumber, tuner.testSkipToPages));
    }

    [Fact]
    public void A_title_follows_the_rules_of_its_language()
    {
        LocalizationManager.Instance.SetPreferredLocalization(PreferredLocalization.French);
        Assert.Equal("Cases\u00A0: Corde 1", TitlePiece.Join([new("LESSON_FRETS"), new(Text: ": "), new("STRING_1")]));
    }

    [Fact]
    public void A_fretboard_slide_highlights_strings_and_frets()
    {
        var slides = CourseData.Lessons.Values.SelectMany(lesson => LessonSlides.Read(lesson.Slides, isVirtualGuitar: false)).ToList();
        // Takes the first interactive slide that has at least one fret lit, since slides without a
        // lit fret would prove nothing about the highlighting.
        var config = slides.OfType<LearnSlideInteractive>().First(slide => slide.guitarConfig.activeFretBackgrounds.Any(isOn => isOn)).guitarConfig;
        Assert.Equal((14, 6, 1), (config.activeFretBackgrounds.Length, config.activeGuitarStrings.Length, config.activeGuitarStrings.Count(isOn => isOn)));
        // The same lessons read for the virtual guitar give a different number of slides, so the
        // flag decides which slides there are and not only how they look.
        Assert.NotEqual(slides.Count, CourseData.Lessons.Values.SelectMany(lesson => LessonSlides.Read(lesson.Slides, isVirtualGuitar: true)).Count());
    }

    [Fact]
    public void A_drill_lesson_tunes_its_strings_first()
    {
        var challenge = _client.HJList().Challenges.First(step => step.id == "challenge.t.song.2696.annotation.0learn");
        Assert.Equal("Exercises — Frets: String 1", challenge.displayName);
        // Cuts the prefix "LearnSlide" off the type names: LearnSlideTuner becomes "Tuner". The
        // two tuner slides must come before the three games.
        Assert.Equal(["Tuner", "Tuner", "Game", "Game", "Game"], challenge.learn!.slides!.Select(slide => slide.GetType().Name["LearnSlide".Length..]));
        Assert.Equal("voices/guitar_lesson_all_open_tune_first_string.mp3", challenge.learn.slides![1].voiceHref);
        // The part behind ".drill." is the drill number, so the games must play drills 0, 1 and 2
        // in this order.
        Assert.Equal(["0", "1", "2"], challenge.learn.slides.OfType<LearnSlideGame>().Select(slide => slide.annotationId.Split(".drill.")[1]));
    }

    /// <summary>
    /// GetAnnotationForPlusDrill finds the exercise that a drill belongs to. The flags select the
    /// kind of exercise, so a speed drill is looked up with isSpeed set. A drill of a piece that
    /// isn't an exercise on the map yields null.
    /// </summary>
    [Fact]
    public void Drills_lead_back_to_their_exercise()
    {
        const string exercise = "song.2720.annotation.0";
        Assert.Equal(exercise, Find(exercise + ".drill.1", isSpeed: false)?.Id);
        Assert.Null(Find("song.2744.annotation.0.drill.0", isSpeed: false));
        var fast = _client.HJList().Challenges.First(challenge => challenge.challengeType == APIClientHJList.CTExercisesSpeed).parts[0].info;
        Assert.Equal(fast.annotationId, Find(fast.drills[0].annotationId, isSpeed: true)?.Id);
        // After the last drill of a part comes the next part.
        var exercises = _client.HJList().Challenges.Where(challenge => challenge.challengeType == APIClientHJList.CTExercises).Take(2).ToArray();
        var (first, second) = (exercises[0].parts[0], exercises[1].parts[0]);
        // Gives the first challenge two parts, so that there is a next part to go to. The change
        // reaches the client because it keeps the same map while no score is stored.
        exercises[0].parts = [first, second];
        // With the second argument true, the last drill of the first part leads to the second part
        // instead of back to its own exercise.
        Assert.Equal(second.info.annotationId, _client.GetAnnotationForPlusDrill(first.info.drills[^1].annotationId, true, false, false)?.Id);

        Annotation? Find(string drill, bool isSpeed) => _client.GetAnnotationForPlusDrill(drill, getNextAnnotationIfLastDrill: false, isSpeed, isSuperSpeedExercise: false);
    }

    /// <summary>
    /// The catalogue holds a single piece, so only the lesson made from it gets parts. The ear
    /// trainer is still on the map, as it needs no piece of the catalogue.
    /// </summary>
    [Fact]
    public void Rows_without_music_are_skipped()
    {
        var client = Items.Catalogue(Items.Item("song.562.annotation.0", 1));
        var challenges = client.HJList().Challenges.ToList();
        Assert.Equal("challenge.t.song.562.annotation.0learn", Assert.Single(challenges, challenge => challenge.parts.Length > 0).id);
        Assert.Contains(challenges, challenge => challenge.learn?.learnType == LearnType.EarTraining);
    }
}
