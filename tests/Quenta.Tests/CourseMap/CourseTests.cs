/*
 * Checks how Course turns a map into stops and picks the challenge to continue with. Most tests
 * use the small map built by Map and Songs, where one letter is both the id of a challenge and the
 * id of its only annotation, so Complete can finish challenges by naming letters. Other tests load
 * the shipped catalogue to try the real courses. The rest covers the mode of a challenge and the
 * names of levels and sections. Scores and the instrument are static, and a new Installation
 * surrounds each test.
 */
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Tests.Content;

namespace Quenta.Tests.CourseMap;

public sealed class CourseTests : IDisposable
{
    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    /// <summary>The letters stand for the challenges in course order; T is a trainer.</summary>
    [Theory]
    [InlineData("", "", "a")]
    [InlineData("", "ab", "c")]
    [InlineData("b", "a", "b")]
    [InlineData("d", "d", "e")]
    [InlineData("e", "aeg", "f")]
    [InlineData("i", "i", null)]
    [InlineData("of another instrument", "a", "b")]
    public void What_comes_next(string latest, string done, string? expected)
    {
        Complete(done);
        Assert.Equal(expected, new Course(Map(), latest).Next?.id);
    }

    /// <summary>
    /// A machine that knows the results, but not the player's place: challenges of the guitar course in playing order. A dot marks
    /// one that was only started.
    /// </summary>
    [Theory]
    [InlineData("", 0)]
    [InlineData("0 1 2 3 4 5 6 7 8 9 10 11", 12)]
    [InlineData("8.", 8)]
    [InlineData("8 9 10 11 12 13", 14)]
    [InlineData("8 9 10 11 12 13 2", 14)]
    [InlineData("8 9 10 91 11 12 13", 14)]
    [InlineData("0 1 2 3 4 98", 5)]
    [InlineData("98", 0)]
    public void A_player_on_a_new_machine_continues_at_the_same_place(string played, int expected)
    {
        APIClientSingleton.Instance.SetData(Items.Shipped);
        var map = APIClientSingleton.Instance.HJList();
        // Flattens the stops into one list, so that the numbers of the test data are indexes from
        // 0 in playing order.
        var way = new Course(map, "").Stops.SelectMany(stop => stop.Challenges).ToArray();
        foreach (var place in played.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var part = way[int.Parse(place.TrimEnd('.'))].parts[0];
            var isSong = part.challengeType == ChallengeType.Song;
            // A song needs one score, under its annotation id. A lesson or an exercise needs its
            // drills: a trailing dot takes only the first of them, otherwise int.MaxValue lets
            // them all through.
            foreach (var piece in isSong ? [part.song.Annotations[0].Id] : part.info.DrillIds().Take(place.EndsWith('.') ? 1 : int.MaxValue))
                VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = piece, play = 100, practice = 100 }, isSong ? AnnotationScoreType.SongPlay : AnnotationScoreType.Lesson);
        }
        // The map dates from before the scores were stored, yet a new Course on it finds the right
        // place, so completion is read from the scores and not from the map.
        Assert.Equal(way[expected].id, new Course(map, "").Next!.id);
        // The on-screen guitar has its own course, with some of the same pieces.
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: true);
        // The guitar results may cover pieces that this course shares, but they must not move its
        // start: next is still the very first challenge.
        var other = new Course(APIClientSingleton.Instance.HJList(), "");
        Assert.Equal(other.Stops[0].Challenges[0].id, other.Next!.id);
    }

    /// <summary>
    /// Each stop is written as level, section and its letters. Tutorial and plus of level 1 form
    /// one stop, "abc", theory appears as Musicality, and empty categories make no stop.
    /// </summary>
    [Fact]
    public void Stops_are_in_order_and_have_an_end()
    {
        Complete("eh");
        var course = new Course(Map(), "");
        Assert.Equal(["1 LevelUp abc", "2 Melody dTe", "2 Rhythm f", "2 Musicality g", "2 LevelUp hi", "3 Musicality T"],
            course.Stops.Select(stop => $"{stop.Level} {stop.Section} {string.Concat(stop.Challenges.Select(challenge => challenge.id))}"));
        // Trainers count as completed here: with "e" done, the stop "dTe" has 2 of 3, and the last
        // stop, which is only a trainer, has 1 of 1. With "h" done, "hi" has 1 of 2.
        Assert.Equal([(0, 3), (2, 3), (0, 1), (0, 1), (1, 2), (1, 1)], course.Stops.Select(stop => (stop.Completed, stop.Total)));
        Assert.Equal(course.Stops[1], course.After(course.Stops[0]));
        Assert.Null(course.After(course.Stops[^1]));
    }

    /// <summary>
    /// "c" is the plus challenge that ends level 1. Completing it closes the whole stop, although
    /// "a" and "b" have no score.
    /// </summary>
    [Fact]
    public void The_end_of_the_first_level_completes_all_of_it()
    {
        Complete("c");
        Assert.True(new Course(Map(), "c").Stops[0].IsComplete);
    }

    /// <summary>
    /// Instrument and isVirtual together select one of four courses, and with no progress each must
    /// begin with its own lesson. The instrument has to be set before HJList is called, because
    /// that call chooses the course.
    /// </summary>
    [Theory]
    [InlineData(Instrument.Piano, true, "challenge.t.song.2186.annotation.0learn")]
    [InlineData(Instrument.Piano, false, "challenge.t.song.2631.annotation.0learn")]
    [InlineData(Instrument.Guitar, true, "challenge.t.song.564.annotation.0learn")]
    [InlineData(Instrument.Guitar, false, "challenge.t.song.562.annotation.0learn")]
    public void Each_instrument_has_its_first_step(Instrument instrument, bool isVirtual, string expected)
    {
        GameInfo.instrument = new PlayerInstrument(instrument, isVirtual);
        APIClientSingleton.Instance.SetData(Items.Shipped);
        Assert.Equal(expected, new Course(APIClientSingleton.Instance.HJList(), "").Next!.id);
    }

    /// <summary>
    /// The mode comes from the ending of the challenge type, such as "_speed" or "_memory", or from
    /// the display type of a song part. Hearing differs between the two: "arpeggios_hearing" is
    /// PlayByEar, but a song shown as MelodyHearing stays Normal.
    /// </summary>
    [Theory]
    [InlineData("lesson", SongDisplayType.Default, GameMode.Normal)]
    [InlineData("exercises_speed", SongDisplayType.Default, GameMode.Speed)]
    [InlineData("exercises_super_speed", SongDisplayType.Default, GameMode.SuperSpeed)]
    [InlineData("fretboard_interval_training", SongDisplayType.Default, GameMode.Intervals)]
    [InlineData("melody_riff_training_memory", SongDisplayType.Default, GameMode.Memory)]
    [InlineData("arpeggios_hearing", SongDisplayType.Default, GameMode.PlayByEar)]
    [InlineData("melody_song", SongDisplayType.Melody, GameMode.Normal)]
    [InlineData("melody_song", SongDisplayType.MelodyHearing, GameMode.Normal)]
    [InlineData("melody_song", SongDisplayType.MelodySpeed, GameMode.Speed)]
    [InlineData("rhythm_song", SongDisplayType.RhythmSuperSpeed, GameMode.SuperSpeed)]
    [InlineData("rhythm_song", SongDisplayType.RhythmMastery, GameMode.Mastery)]
    [InlineData("melody_song", SongDisplayType.MelodyMemory, GameMode.Memory)]
    public void A_challenge_has_a_mode(string type, SongDisplayType display, GameMode expected)
    {
        var challenge = new HJChallenge { challengeType = type };
        // Rows with Default get no part at all, so their mode can only come from the challenge
        // type.
        if (display != SongDisplayType.Default) challenge.parts = [new() { challengeType = ChallengeType.Song, songDisplayType = display }];
        Assert.Equal(expected, challenge.Mode);
    }

    /// <summary>
    /// The expected text joins the level name, the section name and the contents with "|". Melody
    /// has a section name on the guitar but an empty one on the piano. The virtual instruments have
    /// no contents here, and neither has Level Up! on level 12, so those places stay blank.
    /// </summary>
    [Theory]
    [InlineData(Instrument.Guitar, false, 3, LevelSection.Melody, "Explorer|Melody|Fret fingers on strings 1 to 3")]
    [InlineData(Instrument.Guitar, false, 3, LevelSection.Musicality, "Explorer|Musicality|First notes by ear and by heart")]
    [InlineData(Instrument.Guitar, true, 3, LevelSection.Rhythm, "Explorer|Rhythm|")]
    [InlineData(Instrument.Guitar, false, 12, LevelSection.LevelUp, "Maestro|Level Up!|")]
    [InlineData(Instrument.Piano, false, 3, LevelSection.Melody, "Explorer||Finger numbers")]
    [InlineData(Instrument.Piano, true, 3, LevelSection.Melody, "Explorer||")]
    public void A_stop_says_where_it_is_and_what_it_teaches(Instrument instrument, bool isVirtual, int level, LevelSection section, string expected)
    {
        GameInfo.instrument = new PlayerInstrument(instrument, isVirtual);
        Assert.Equal(expected, $"{LevelSections.NameOf(level)}|{LevelSections.NameOf(section)}|{LevelSections.ContentsOf(level, section)}");
    }

    /// <summary>
    /// Each character is one annotation id: "ab" stores a play score of 100 for "a" and another for
    /// "b". An empty string stores nothing.
    /// </summary>
    private static void Complete(string ids)
    {
        foreach (var id in ids) VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = id.ToString(), play = 100 }, AnnotationScoreType.None);
    }

    /// <summary>
    /// Builds a new map on each call. Level 2 has a trainer between two songs and level 3 has
    /// nothing but a trainer, which are the cases where looking for the next challenge must pass
    /// over something.
    /// </summary>
    private static HJ Map() => new()
    {
        levels =
        [
            new HJLevel { level = 1, tutorial = Songs("ab"), plus = Songs("c") },
            new HJLevel { level = 2, melody = Songs("dTe"), rhythm = Songs("f"), theory = Songs("g"), plus = Songs("hi") },
            new HJLevel { level = 3, theory = Songs("T") },
        ],
    };

    /// <summary>
    /// "T" becomes an ear trainer without parts. Any other letter becomes a song challenge whose
    /// annotation has the same id, so that a score for the letter completes it.
    /// </summary>
    private static HJChallenge[] Songs(string ids) => [.. ids.Select(id => id == 'T' ? new HJChallenge { id = "T", learn = new Learn { learnType = LearnType.EarTraining } } : new HJChallenge
    {
        id = id.ToString(),
        parts = [new() { challengeType = ChallengeType.Song, songDisplayType = SongDisplayType.Melody, song = new() { Annotations = [new() { Id = id.ToString() }] } }],
    })];
}
