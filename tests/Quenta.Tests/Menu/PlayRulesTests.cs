/*
 * Checks the rules that decide which drill, track or list row comes first once a song or a
 * challenge is chosen. Scores are written to VadPlayerPrefs or set directly on DrillInfo, and
 * DrillRules, DrillList and TrackOf are then asked for their choice. Items.Catalogue fills the
 * shared APIClientSingleton, so it has to run before anything looks up a song by its id.
 */
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Tests.Content;

namespace Quenta.Tests.Menu;

/// <summary>What starts after the player has chosen.</summary>
public sealed class PlayRulesTests : IDisposable
{
    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    // "-" is the list, from which the player chooses.
    [Theory]
    [InlineData("0 0 0", "0", "0", "2", "0")]
    [InlineData("0 1 0", "-", "-", "2", "2")]
    [InlineData("1", "-", "0", "0", "0")]
    public void The_first_drill_starts_until_one_is_completed_and_then_the_player_or_the_course_chooses(string done, string song, string step, string lesson, string led)
    {
        // The position of a mark becomes the drill's id: "0 1 0" gives drills 0, 1 and 2 with
        // drill 1 completed. A song and a plain step then yield no drill, while a lesson and a led
        // challenge yield drill 2. For a lesson the last drill is expected in all three rows,
        // completed or not.
        var drills = done.Split(' ').Select((mark, i) => new DrillInfo { annotationId = i.ToString(), isCompleted = mark == "1" }).ToArray();
        var info = new AnnotationInfo { drills = drills };
        Assert.Equal(song, Name(DrillRules.FirstOf(info, GameMode.Normal)));
        Assert.Equal(step, Name(DrillRules.FirstOfChallenge(info, isLesson: false, isLed: false, GameMode.Normal)));
        Assert.Equal(lesson, Name(DrillRules.FirstOfChallenge(info, isLesson: true, isLed: false, GameMode.Normal)));
        Assert.Equal(led, Name(DrillRules.FirstOfChallenge(info, isLesson: false, isLed: true, GameMode.Normal)));

        // Drills played by ear are not counted.
        Assert.Equal("0", Name(DrillRules.NextOf(info, GameMode.PlayByEar)));
        // At speed, only results at speed count.
        Assert.Equal("0", Name(DrillRules.FirstOf(info, GameMode.Speed)));

        static string Name(DrillInfo? drill) => drill?.annotationId ?? "-";
    }

    [Theory]
    [InlineData("practice", GameMode.Normal)]
    [InlineData("mstp", GameMode.Normal, GameMode.Mastery)]
    [InlineData("memp", GameMode.Normal, GameMode.Memory)]
    [InlineData("ssdp", GameMode.Normal, GameMode.Speed, GameMode.SuperSpeed)]
    public void A_drill_is_completed_in_its_mode_and_in_easier_ones(string result, params GameMode[] modes)
    {
        var score = new AnnotationScore { id = "song.1.annotation.0.drill.0" };
        // Of returns a reference to the field behind the measure, so the assignment writes into
        // the score itself.
        ScoreMeasure.All.First(measure => measure.Name == result).Of(score) = 100;
        VadPlayerPrefs.PatchAnnotationScore(score, AnnotationScoreType.None);
        var drill = Items.Catalogue(Items.Item("song.1.annotation.0", 1)).GetAnnotationInfo("song.1.annotation.0").drills[0];
        GameMode[] all = [GameMode.Normal, GameMode.Mastery, GameMode.Memory, GameMode.Speed, GameMode.SuperSpeed];
        // Where keeps the order of the array, so the modes in the test data must be listed in that
        // order too. A result in ssdp counts for normal, speed and super speed, but not for
        // mastery or memory.
        Assert.Equal(modes, all.Where(drill.IsCompletedIn));
    }

    /// <summary>
    /// Annotation 1 holds the rhythm of song 1. Song 2 has annotation 0 alone, so a request for
    /// rhythm falls back to the melody.
    /// </summary>
    [Fact]
    public void Rhythm_is_played_if_there_is_any()
    {
        Items.Catalogue([.. Items.Item("song.1.annotation.0", 1), .. Items.Item("song.1.annotation.1", 1), .. Items.Item("song.2.annotation.0", 1)]);
        Assert.Equal("song.1.annotation.1", Selected("song.1.annotation.0", SongType.Rhythm));
        Assert.Equal("song.1.annotation.0", Selected("song.1.annotation.0", SongType.Melody));
        Assert.Equal("song.2.annotation.0", Selected("song.2.annotation.0", SongType.Rhythm));

        static string Selected(string id, SongType type) => APIClientSingleton.Instance.GetAnnotationById(id).TrackOf(type).Id;
    }

    [Fact]
    public void A_list_starts_with_the_first_open_drill()
    {
        Items.Catalogue([.. Items.Item("song.1.annotation.0", 2), .. Items.Item("song.2.annotation.0", 1)]);
        Done("song.1.annotation.0.drill.0");
        var catalogue = APIClientSingleton.Instance;
        var song = catalogue.GetAnnotationById("song.1.annotation.0");
        // Drill 0 is done, so the pick is row 1; a list for a single song has no heading row to
        // count.
        Assert.Equal(1, DrillList.Of(song, catalogue.GetAnnotationInfo(song.Id), GameMode.Normal).FirstPicked);

        var challenge = new HJChallenge { level = 4, parts = [Part("song.1.annotation.0"), Part("song.2.annotation.0")] };
        var list = DrillList.Of(challenge, GameMode.Normal);
        // Heading rows have a title and drill rows an index that starts again at 0 for the next
        // song. FirstPicked counts rows, headings included: row 0 is the heading, row 1 the
        // completed drill, row 2 the first open one.
        Assert.Equal(["Name of song.1.annotation.0", "0", "1", "Name of song.2.annotation.0", "0"], list.Rows.Select(row => row.title.Length > 0 ? row.title : row.index.ToString()));
        Assert.Equal((4, 2), (list.Level, list.FirstPicked));
        Done("song.1.annotation.0.drill.1");
        Done("song.2.annotation.0.drill.0");
        // With everything completed there is no open drill, and the pick returns to row 1, the
        // first drill below the heading.
        Assert.Equal(1, DrillList.Of(challenge, GameMode.Normal).FirstPicked);

        static void Done(string id) => VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = id, practice = 100 }, AnnotationScoreType.None);

        // The annotation comes from the shared catalogue, which must already contain the id.
        static HJChallengePart Part(string id) => new() { song = new Song { Annotations = [APIClientSingleton.Instance.GetAnnotationById(id)] } };
    }
}
