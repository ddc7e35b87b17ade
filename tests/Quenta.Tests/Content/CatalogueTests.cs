/*
 * Checks how a catalogue is built from small hand-made items: which exercises and progressions it
 * derives, and which pieces it marks as unsuitable for the virtual guitar. The helpers in Items
 * turn short strings of frets and fingers into annotations, and a Catalogue is built from these,
 * through WithExercises where the trainers' exercises are needed. The tests then read its
 * Annotations, SongAnnotations and Unsuitable. One test skips the catalogue and asks VirtualGuitar
 * directly.
 */
using Quenta.Content;
using static Quenta.Tests.Content.Items;

namespace Quenta.Tests.Content;

public sealed class CatalogueTests : IDisposable
{
    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    [Fact]
    public void Progressions_drums_and_broken_chords_are_derived()
    {
        var chords = LearnControllerData.chordTrainingLevelAnnotationsRaw.SelectMany(ids => ids).ToArray();
        // The loops 1430 to 1476 and then 2813 make 48 files, because Item without drills yields a
        // single annotation.
        var drums = Enumerable.Range(1430, 47).Append(2813).SelectMany(number => Item($"song.{number}.annotation.0"));
        var files = chords.SelectMany(id => Item(id, 2)).Concat(drums).ToList();

        var catalogue = WithExercises(files);
        Assert.Equal(0, catalogue.hasFailedLoadCount);
        // Copies of the exercises and their drills, backing tracks for both last drills, and each progression with its drums.
        Assert.Equal(files.Count + 88 * 3 + 88 * 2 + (1531 + 1385 - Repeated()) * 2, catalogue.Annotations.Count);
        var broken = catalogue.Annotations["song.bc-1997.annotation.0"];
        Assert.Equal("song.bc-1997.annotation.0.drill.0,song.bc-1997.annotation.0.drill.1", broken.Ann!.Href);
        Assert.Same(catalogue.Annotations["song.2813.annotation.0"].Inline, catalogue.Annotations["song.bc-1997.annotation.0.drill.1.backing.2"].Inline);
        Assert.Equal(3, catalogue.Annotations["song.progression_diat_root4,M,-IV,-V,I,-V.annotation.0"].Difficulty);

        // The second backing track shares the score of loop 2813, so without that loop the 88
        // copied exercises give 88 failed loads.
        files.RemoveAll(item => item.Id == "song.2813.annotation.0");
        Assert.Equal(88, WithExercises(files).hasFailedLoadCount);

        static int Repeated()
        {
            // An id may stand in several levels but is one key in Annotations, so its repeats are
            // taken off the expected count.
            var ids = LearnControllerData.chordProgressionAnnotationsRaw.Concat(LearnControllerData.arpeggioProgressionAnnotationsRaw).SelectMany(level => level).ToList();
            return ids.Count - ids.Distinct().Count();
        }
    }

    [Theory]
    [InlineData("0+2+2", false)]
    [InlineData("0+0", false)]
    [InlineData("1a+2b+3c", true)]
    [InlineData("1a+2a", false)]
    [InlineData("0+1+2+3", true)]
    [InlineData("1+2+3+4", false)]
    [InlineData("1 8", true)]
    [InlineData("1 9", false)]
    [InlineData("0 9", true)]
    public void The_virtual_guitar_needs_only_a_small_hand(string music, bool canPlay)
    {
        // The piece itself is easy and the music under test is in its drill, so a refusal shows
        // that a drill decides for its parent. Pressed frets may lie 7 apart, as in "1 8", but not
        // 8, as in "1 9"; the open string in "0 9" doesn't count.
        var catalogue = new Catalogue(new() { Values = [Music("song.1.annotation.0", "guitar", "1", "song.1.annotation.0.drill.0"), Music("song.1.annotation.0.drill.0", "guitar", music)] }, new());
        Assert.Equal(canPlay, !catalogue.Unsuitable.Contains("song.1.annotation.0"));
    }

    [Fact]
    public void Muted_and_tied_notes_count_on_the_virtual_guitar()
    {
        var tied = Section("1 1+2");
        // The second event now holds fret 1 twice, but the tie makes one of the two a continuation
        // of the first event's note.
        var events = tied.Measures[0].Voices[0].PlayEvents;
        (events[0].Notes[0].Tie, events[1].Notes[0].Id, events[1].Notes[1].Technical.Fret) = (new() { Id = "on" }, "on", 1);
        var muted = Section("1");
        muted.Measures[0].Voices[0].PlayEvents[0].Harmony = new() { Mute = MuteType.Lift };

        Assert.True(VirtualGuitar.checkIsSuitableForVg(new() { Id = "a.drill.0", Inline = new() { rehrs = new([tied]) } }));
        // The same muted note is refused under a drill's id and accepted under the id "a".
        Assert.False(VirtualGuitar.checkIsSuitableForVg(new() { Id = "a.drill.0", Inline = new() { rehrs = new([muted]) } }));
        Assert.True(VirtualGuitar.checkIsSuitableForVg(new() { Id = "a", Inline = new() { rehrs = new([muted]) } }));
    }

    [Fact]
    public void A_song_too_hard_for_the_virtual_guitar_excludes_its_rhythm_twin()
    {
        var melody = Music("song.1.annotation.0", "guitar", "1 12", "song.1.annotation.0.drill.0");
        // The song lists the melody alone; its twin, easy to play, comes from Values and must
        // still join both sets.
        var catalogue = new Catalogue(new() { Values = [Music("song.1.annotation.1", "guitar", "1")] }, new() { Songs = [new() { Annotations = [melody] }] });
        Assert.Equal(["song.1.annotation.0", "song.1.annotation.1"], catalogue.Unsuitable.Order());
        Assert.Equal(["song.1.annotation.0", "song.1.annotation.1"], catalogue.SongAnnotations.Keys.Order());
    }
}
