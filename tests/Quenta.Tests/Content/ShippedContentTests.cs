/*
 * Runs over the real catalogue, not hand-made items, and checks that courses, lessons, drills and
 * scores fit together. The constructor trims the trainer tables to the shared catalogue and loads
 * it into the client singleton, so each test starts from the same data. Most tests then collect
 * the offending items and expect none, which puts the culprits into the failure message. NotesOf
 * and PitchesOf flatten a score, and FaultOf names the first thing wrong with one.
 */
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Tests.Content;

/// <summary>Everything that ships can be found and played.</summary>
public sealed class ShippedContentTests : IDisposable
{
    private static readonly string[] DrumLoops = Enumerable.Range(1430, 47).Append(2813).Select(APIClient.MelodyId).ToArray();

    /// <summary>
    /// Field initialisers run in this order and before the constructor, so the Installation exists
    /// before Shipped may have to read the catalogue.
    /// </summary>
    private readonly Installation _installation = new();
    private readonly APIClient _client = APIClientSingleton.Instance;
    private readonly Catalogue _catalogue = Items.Shipped;

    public ShippedContentTests()
    {
        LearnControllerData.trimTrainingAnnotationsForGuitarMode(_catalogue);
        // The client is one object for the whole test run, so entries left by an earlier test are
        // removed before the data is set.
        _client.drillsOnlyAnnotationIdMap.Clear();
        _client.SetData(_catalogue);
    }

    public void Dispose() => _installation.Dispose();

    [Fact]
    public void Courses_and_lessons_find_their_music()
    {
        Assert.Equal(0, _catalogue.hasFailedLoadCount);
        var maps = _client.AllHJLists();
        // These are the exact sizes of the four maps, in the order of AllHJLists; adding or
        // removing a challenge means changing them.
        Assert.Equal([124, 925, 383, 1960], maps.Select(map => map.Challenges.Count()));
        Assert.Empty(ContentCheck.OfAll(_client));
    }

    /// <summary>Otherwise the result of a drill would be lost.</summary>
    [Fact]
    public void Drills_belong_to_the_item_that_their_id_names() =>
        Assert.DoesNotContain(_catalogue.Annotations.Values.SelectMany(item => _client.GetAnnotationDrillIds(item)), drill =>
            _client.GetAnnotationInfo(APIClient.GetParentAnnotaionIdFromDrillAnnotationId(drill)).IndexOfDrill(drill) < 0);

    /// <summary>
    /// FaultOf returns null for a good score and only reads, so the scores can be checked in
    /// parallel.
    /// </summary>
    [Fact]
    public void Every_score_can_be_laid_out_judged_and_heard() =>
        Assert.Empty(_catalogue.Annotations.Values.AsParallel().Select(annotation => (annotation.Id, Fault: FaultOf(annotation.Inline))).Where(found => found.Fault != null));

    [Fact]
    public void Ear_training_has_more_pitches_than_it_asks_for()
    {
        foreach (var (index, ids) in LearnControllerData.earTrainingLevelAnnotationsRaw.Index())
        {
            // The first four places ask for one pitch, and each later place for one more: index 4
            // asks for 2, so its pieces need at least 3 different pitches.
            var asked = Math.Max(0, index + 1 - 4) + 1;
            Assert.All(ids, id => Assert.True(PitchesOf(_catalogue.Annotations[id + ".drill.0"].Inline).Distinct().Count() > asked, id));
        }
    }

    [Fact]
    public void The_computer_keyboard_can_play_every_piece_for_the_on_screen_piano()
    {
        GameInfo.instrument = new PlayerInstrument(Instrument.Piano, IsOnScreen: true);
        var pieces = _client.HJList().Challenges.SelectMany(challenge => challenge.parts).SelectMany(part => part.song.Annotations)
            .Concat(_client.ListSongs().Songs.SelectMany(song => song.Annotations)).Select(piece => piece.Id).Distinct().ToList();
        // The check below would also pass for an empty list, so this makes sure that pieces were
        // found.
        Assert.True(pieces.Count > 100);
        Assert.DoesNotContain(pieces.SelectMany(piece => _client.GetAnnotationDrillIds(_catalogue.Annotations[piece]).Append(piece)), piece =>
        {
            var notes = NotesOf(_catalogue.Annotations[piece].Inline).ToList();
            var pitches = notes.Select(note => note.Pitch.PitchNumber).ToHashSet();
            // The two flags say that no note belongs to hand 1 and that none belongs to hand 2. A
            // piece without notes would make Min throw, which fails the test too.
            var keys = new ComputerKeys(KeyRange.OnScreen(pitches.Min(), pitches.Max(), notes.TrueForAll(note => note.Technical.HandNumber != 1), notes.TrueForAll(note => note.Technical.HandNumber != 2)), pitches);
            // Going from pitch to key and back finds a pitch without a key, and also two pitches
            // on one key, since that key can return just one of them.
            return pitches.Any(pitch => keys.KeyOf(pitch) is not { } key || keys.PitchOf(key) != pitch);
        });
    }

    /// <summary>One finger per fret, with the index finger on the fourth.</summary>
    [Fact]
    public void Lessons_and_exercises_teach_the_same_fingers()
    {
        var pieces = _catalogue.Annotations.Values.Where(piece => piece.Inline.DisplayName.Contains("Fret fingers:")).ToList();
        Assert.NotEmpty(pieces);
        // Fret 4 needs finger 1 and fret 7 finger 4. An open string would need "-3" and so counts
        // as a mistake.
        Assert.DoesNotContain(pieces, piece => NotesOf(piece.Inline).Any(note => note.Technical.Finger != $"{note.Technical.Fret - 3}"));
    }

    /// <summary>A player who learns a chord note by note also learns its fingering.</summary>
    [Fact]
    public void Single_notes_use_the_fingers_of_the_chord_that_they_lead_to()
    {
        // The courses rename their lessons, but not the drills.
        var lessons = _catalogue.Annotations.Values.Where(piece => piece.GetDrillIds() is { Length: > 1 } drills && _client.GetAnnotationById(drills[0]).Inline.DisplayName.StartsWith("Chords:")).ToList();
        var held = new List<(string Drill, string Finger, string InChord)>();
        foreach (var lesson in lessons)
        {
            var drills = lesson.GetDrillIds().Select(id => (Id: id, Notes: NotesOf(_client.GetAnnotationById(id).Inline).ToList())).ToList();
            // A drill counts when it is a single pressed note and a later drill of the lesson has
            // several notes. The first such chord is searched for the same string and fret; if
            // there is no chord, or the note isn't in it, the drill is passed over.
            for (var i = 0; i < drills.Count; i++)
                if (drills[i].Notes is [{ Technical: { Fret: > 0 } alone }] && drills.Skip(i).FirstOrDefault(drill => drill.Notes.Count > 1).Notes is { } chord
                    && chord.Find(note => note.Technical.StringNumber == alone.StringNumber && note.Technical.Fret == alone.Fret) is { } inChord)
                    held.Add((drills[i].Id, alone.Finger, inChord.Technical.Finger));
        }
        Assert.NotEmpty(held);
        Assert.DoesNotContain(held, note => note.Finger != note.InChord);
    }

    private static IEnumerable<int> PitchesOf(MusicSheet sheet) => NotesOf(sheet).Select(note => note.Pitch.PitchNumber);

    private static IEnumerable<Note> NotesOf(MusicSheet sheet) =>
        from section in sheet.Rehearsals
        from measure in section.Measures
        from voice in measure.Voices
        from playEvent in voice.PlayEvents
        from note in playEvent.Notes
        select note;

    private static string? FaultOf(MusicSheet sheet)
    {
        var measures = sheet.Rehearsals.SelectMany(section => section.Measures).ToList();
        if (measures.Exists(measure => measure is { Tempo: <= 0 } or { Beats: <= 0 } or { BeatType: <= 0 } or { Divisions: <= 0 } or { Number: < 0 })) return "a measure without time";
        // The checks below read Voices[0], so this one has to come before them.
        if (measures.Exists(measure => measure.Voices.Count != 1)) return "not one voice";
        // Offsets must rise strictly: 0, 480, 480 fails, because Distinct leaves two values to
        // compare with three.
        if (measures.Exists(measure => !measure.Voices[0].PlayEvents.Select(playEvent => playEvent.Offset).SequenceEqual(measure.Voices[0].PlayEvents.Select(playEvent => playEvent.Offset).Distinct().Order()))) return "events out of order";

        var notes = measures.SelectMany(measure => measure.Voices[0].PlayEvents).SelectMany(playEvent => playEvent.Notes).ToList();
        if (notes.Count == 0) return "no notes";
        if (notes.Exists(note => note.Duration <= 0)) return "a note without length";
        if (notes.Exists(note => note.Pitch.PitchNumber is < 28 or > 103)) return "a pitch that can't be heard";
        var links = notes.SelectMany(note => new[] { note.Tie, note.Glissando, note.Slur }).Select(link => link?.Id ?? "").Where(id => id != "").ToList();
        var ids = notes.ToLookup(note => note.Id);
        // A link must meet exactly one note of the piece. An unknown id gives an empty group in
        // the lookup, not an exception, and an id used twice is refused as well.
        if (links.Exists(id => ids[id].Count() != 1)) return "a tie, slide or slur to nowhere";

        var isDrums = sheet.Id.EndsWith(".2") || DrumLoops.Contains(sheet.Id);
        // Pitch must equal open string plus fret. Drums and piano are ruled out first, so their
        // string numbers are never used as an index.
        return !isDrums && !sheet.Instrument.Contains("piano") && notes.Exists(note => note.Pitch.PitchNumber != Technical.OpenStrings[note.Technical.StringNumber] + note.Technical.Fret) ? "a pitch that its fret doesn't give" : null;
    }
}
