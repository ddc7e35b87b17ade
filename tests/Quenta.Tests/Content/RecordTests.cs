/*
 * Checks the file format of the catalogue, which is JSON in UTF-8, compressed with gzip. Two tests
 * write a list with CatalogueFile.Write, rewind the stream and read it back; the third builds the
 * compressed text by hand to fix the property names and the tolerance for unknown content. The
 * sections of a score are reached through Rehearsals, and the tests also check when these objects
 * are shared and that they can still be read after their text was packed.
 */
using System.IO.Compression;
using System.Text;
using Quenta.Content;

namespace Quenta.Tests.Content;

public class RecordTests
{
    [Fact]
    public void A_catalogue_file_is_read_as_it_was_written()
    {
        var note = new Note { Id = "n1", Pitch = new() { PitchNumber = 64 }, Duration = 480, Tie = new() { Id = "n2" } };
        var measure = new Measure { Beats = 4, BeatType = 4, Tempo = 60, Divisions = 480, Voices = [new() { PlayEvents = [new() { Notes = [note], Harmony = new() { Chord = "Em\"" } }] }] };
        var written = new AnnotationList
        {
            Values = [new() { Id = "song.1.annotation.0", Ann = new() { Href = "a.drill.0,a.drill.1" }, Inline = new() { rehrs = new([new() { Name = "Ä", Measures = [measure] }]) } }],
        };
        using var file = new MemoryStream();
        CatalogueFile.Write(file, written);
        // Writing leaves the position at the end, and reading from there would find nothing.
        file.Position = 0;

        var item = CatalogueFile.Read<AnnotationList>(file).Values.Single();
        var section = item.Inline.Rehearsals.Single();
        var playEvent = section.Measures.Single().Voices.Single().PlayEvents.Single();
        Assert.True(item.Available);
        Assert.Equal(["a.drill.0", "a.drill.1"], item.GetDrillIds());
        Assert.Equal(("Ä", "Em\"", 64, "n2"), (section.Name, playEvent.Harmony!.Chord, playEvent.Notes[0].Pitch.PitchNumber, playEvent.Notes[0].Tie!.Id));
        // Even a deep clone hands out the same section object, so a change to a section through
        // the clone also changes the item it came from.
        Assert.Same(section, item.Clone(deep: true).Inline.Rehearsals.Single());
    }

    [Fact]
    public void Scores_are_the_same_after_their_text_was_packed()
    {
        static Measure Bar(int number) => new() { Number = number, Voices = [new() { PlayEvents = [.. Enumerable.Range(0, 40).Select(i => new PlayEvent { Harmony = new() { Chord = $"{number}.{i}" } })] }] };
        var written = new AnnotationList
        {
            Values = [.. Enumerable.Range(0, 300).Select(i => new Annotation { Id = i.ToString(), Inline = new() { rehrs = new([new() { Name = i.ToString(), Measures = [Bar(i)] }]) } })],
        };
        using var file = new MemoryStream();
        CatalogueFile.Write(file, written);
        file.Position = 0;
        var items = CatalogueFile.Read<AnnotationList>(file, out var text).Values;
        // No score has been opened yet, so the loop below has to get its sections out of the
        // packed text. Item 7 must end with chord "7.39", which would expose a mix-up between
        // scores.
        text.Pack();
        foreach (var item in items)
            Assert.Equal(item.Id + ".39", item.Inline.Rehearsals.Single().Measures.Single().Voices.Single().PlayEvents[^1].Harmony!.Chord);
    }

    [Fact]
    public void Files_from_other_programs_use_the_same_names()
    {
        // Names are case-sensitive: "Id" gives x and the later "id" must not replace it. The byte
        // order mark and the unknown "more" are skipped, and an empty "rehrs" means no sections.
        const string text = "\uFEFF" + """{"more":[1],"Values":[{"Id":"x","id":"y","DisplyName":"Name","Inline":{"Duration":{"Seconds":4},"rehrs":""}}]}""";
        using var file = new MemoryStream();
        // The inner using closes the compressor, which writes its last block, before the stream is
        // rewound; leaveOpen keeps the stream usable.
        using (var zip = new GZipStream(file, CompressionMode.Compress, leaveOpen: true)) zip.Write(Encoding.UTF8.GetBytes(text));
        file.Position = 0;

        var item = CatalogueFile.Read<AnnotationList>(file).Values.Single();
        Assert.Equal(("x", "Name", 4), (item.Id, item.DisplyName, item.Inline.Duration.Seconds));
        Assert.Empty(item.Inline.Rehearsals);
        Assert.NotSame(item.Inline.Rehearsals, item.Inline.Rehearsals);
    }
}
