/*
 * Checks that ContentCheck reports faults, by giving it content that is broken on purpose. Two
 * tests build tiny course maps from the Items helpers; the third damages the shipped catalogue and
 * one lesson, collects the faults and puts both back before it asserts. The client singleton and
 * the lessons are shared with other tests, so that order matters.
 */
using System.Text.Json.Nodes;
using Quenta.Content;
using Quenta.CourseMap;
using static Quenta.Tests.Content.Items;

namespace Quenta.Tests.CourseMap;

public sealed class ContentCheckTests : IDisposable
{
    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    [Fact]
    public void Faults_of_a_course_are_listed()
    {
        var song = Music("song.1.annotation.0", "guitar", "0");
        HJChallenge Make(string id, string type) => new() { id = id, level = 1, challengeType = type, parts = [new() { song = new() { Annotations = [song] } }] };
        HJ Map(params HJChallenge[] melody) => new() { instrument = "piano", levels = [new() { level = 1, melody = melody }] };

        string[] faults =
        [
            "duplicate challenge id: a", "Wrong order content challenge id: x.MelodySuperSpeed", "empty challengeType in level 1",
            "BAD VP CONTENT: song.1.annotation.0", "Duplicate content: 1 song.1.annotation.0-t-Default",
        ];
        // The expected list is complete, so an extra fault fails too. "a" with type t and "b" with
        // type t repeat one song at level 1 and are duplicate content, while type s is not. The
        // song occurs in several challenges but is reported once, and the empty map adds nothing.
        var found = ContentCheck.OfCourses(
        [
            Map(Make("a", "")), Map(Make("a", "s"), Make("a", "t"), Make("b", "t")), Map(Make("x.MelodyMemory", "u"), Make("x.MelodySuperSpeed", "v")), Map(),
        ]);
        Assert.Equal(faults.Order(), found.Order());
    }

    [Fact]
    public void Pieces_too_hard_for_the_virtual_guitar_are_listed()
    {
        // Frets 1 and 12 are too far apart for one hand, which makes the piece unsuitable.
        var client = Catalogue([Music("song.1.annotation.0", "guitar", "1 12", "drill")]);
        var map = new HJ { levels = [new() { theory = [new() { learn = new() { learnType = LearnType.MelodyRiff, challengeIds = ["song.1.annotation.0"] } }] }] };
        Assert.Equal(["BAD VG CONTENT: song.1.annotation.0"], ContentCheck.OfVirtualGuitar(map, client));
    }

    [Fact]
    public void Missing_items_are_listed()
    {
        var shipped = Content.Items.Shipped;
        var client = APIClientSingleton.Instance;
        LearnControllerData.trimTrainingAnnotationsForGuitarMode(shipped);
        client.SetData(shipped);
        var riff = LearnControllerData.rhythmRiffAnnotationsRaw[1][0];
        // The two ids must differ, because one item loses its drills and the other is removed
        // altogether.
        var lost = LearnControllerData.melodyRiffAnnotationsRaw[1].First(id => id != riff);
        // The map is copied before it is changed, so both changes stay out of the previous one.
        // The new item has a score but no Ann, and therefore no drills.
        client.allAnnotationsMap = new(client.allAnnotationsMap) { [riff] = new Annotation { Id = riff, Inline = client.allAnnotationsMap[riff].Inline } };
        client.allAnnotationsMap.Remove(lost);
        var lesson = CourseData.Lessons.Values.First();
        var slides = lesson.Slides;
        // Page 1 stays intact; the four pages after it each have a fault of their own, down to a
        // misspelt property name.
        lesson.Slides = [slides[0], new() { ["kind"] = "Dance", ["modes"] = new JsonObject { ["virtual"] = new JsonObject() } }, new() { ["kind"] = "Info", ["guitarConfig"] = new JsonObject { ["activeGuitarStrings"] = new JsonArray(99) } }, [], new() { ["kind"] = "Video", ["vidoeHref"] = "misspelt.mp4" }];
        // ToList gathers the faults while the broken content is still in place.
        var faults = ContentCheck.OfAll(client).ToList();
        // Restoring comes before the assertions, since a failed one throws and would leave the
        // broken lesson to other tests.
        lesson.Slides = slides;
        client.SetData(shipped);
        Assert.Contains($"{riff} - drills missing", faults);
        Assert.Contains("missing in the catalogue: " + lost, faults);
        // Exactly one fault per broken page is expected, in page order, and none for page 1.
        Assert.Equal(["page 2", "page 3", "page 4", "page 5"], faults.Where(fault => fault.StartsWith($"lesson {lesson.Script}, ")).Select(fault => fault.Split(", ")[1].Split(':')[0]));
    }
}
