/*
 * Makes every piece from the content directory once and checks the results against rules of music,
 * playability and the orders that asked for them. The static fields load orders, pieces and tunes,
 * and the tests share them without changing them. Scores flattens the pieces into named scores,
 * and AssertAll applies a rule to them and lists each name that breaks it. Other tests look up
 * single pieces by number and compare exact results, so those depend on the content.
 */
using System.Runtime.CompilerServices;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Compiler.Tests;

public class MusicTests
{
    /// <summary>
    /// Must stay the first field, because static initializers run in the order of the text and
    /// those below read it.
    /// </summary>
    internal static readonly string Content = Path.Combine(Here(), "../../content");
    private static readonly IReadOnlyList<Order> Orders = Order.Read(Path.Combine(Content, "pieces.tsv"));
    /// <summary>
    /// A duplicate number makes ToDictionary throw. Like any failure while the pieces are made,
    /// that fails every test that touches the static fields, not just one.
    /// </summary>
    private static readonly Dictionary<int, Piece> Pieces = new Workshop(Content).MakeAll().ToDictionary(piece => piece.Number);

    private static readonly Dictionary<string, Tune> Tunes = Directory.EnumerateFiles(Path.Combine(Content, "tunes")).Select(AbcReader.Read).ToDictionary(tune => tune.Name);

    /// <summary>
    /// The compiler fills in the path of this source file, so the tests find the content wherever
    /// they run from, as long as the source tree is still at the place where it was compiled.
    /// </summary>
    private static string Here([CallerFilePath] string path = "") => Path.GetDirectoryName(path)!;

    /// <summary>
    /// Yields the whole score and then the drills of both parts, skipping a missing chord part.
    /// Names look like "311 melody drill 0". The whole score of a part that is only accompaniment
    /// ends in "along", which the rules for touched notes use to leave it out. The query runs anew
    /// at each use.
    /// </summary>
    private static IEnumerable<(Order Order, string Name, Score Score)> Scores =>
        from order in Orders
        let piece = Pieces[order.Number]
        from part in new[] { (Name: "melody", Part: piece.Melody, IsPlayed: true), (Name: "chords", Part: piece.Rhythm!, IsPlayed: order.HasChords || order.Plan["play"] == "chords") }
        where part.Part is not null
        from score in part.Part.Drills.Select((drill, i) => (Name: $"drill {i}", Score: drill)).Prepend((Name: part.IsPlayed ? "" : "along", part.Part.Score))
        select (order, $"{order.Number} {part.Name} {score.Name}", score.Score);

    /// <summary>Lists all scores that break a rule.</summary>
    private static void AssertAll(Func<Score, bool> rule, Func<Order, string, bool>? which = null) =>
        Assert.Empty(Scores.Where(score => (which is null || which(score.Order, score.Name)) && !rule(score.Score)).Select(score => score.Name));

    [Fact]
    public void Every_order_is_fulfilled()
    {
        // The numbers are compared in sequence: no piece may be missing or extra, and they must
        // come in the order of pieces.tsv.
        Assert.Equal(Orders.Select(order => order.Number), Pieces.Keys);
        Assert.All(Orders, order =>
        {
            var piece = Pieces[order.Number];
            Assert.True(piece.Melody.Drills.Count >= order.Drills, $"{order.Number} has too few drills");
            Assert.True(!order.HasChords || piece.Rhythm is { Drills.Count: > 0 }, $"{order.Number} has no chords to play");
            Assert.True(piece.Title != "" || !piece.IsSong, $"{order.Number} has no title");
        });
    }

    /// <summary>
    /// Each entry is fret.finger. The hand starts at fret 5 with one finger per fret, up to 8 with
    /// the fourth. The note on fret 4 lies outside, so the first finger moves there, and fret 5 now
    /// gets finger 2.
    /// </summary>
    [Fact]
    public void The_hand_moves_if_a_scale_needs_more_than_four_frets() =>
        Assert.Equal("5.1 7.3 8.4 5.1 7.3 8.4 6.2 7.3 4.1 5.2 7.4 5.2 6.3 4.1 5.2", string.Join(' ', Pieces[311].Melody.Drills[0].Onsets.Select(onset => $"{onset.Notes[0].Fret}.{onset.Notes[0].Finger}")));

    /// <summary>Except bars at the border of two phrases: after a repeat, they may be different. After a da capo, the last bar may lack its end.</summary>
    [Fact]
    public void The_drills_of_a_song_contain_the_whole_song() =>
        Assert.Empty(Pieces.Values.Where(piece => piece.IsSong).SelectMany(piece => new[] { piece.Melody, piece.Rhythm }.Where(part => part is { Drills.Count: > 0 }).Select(part => (piece.Number, Part: part!)))
            .Where(song =>
            {
                // The drills' bars as text, without their position, so that a bar is found
                // wherever a drill has it.
                var known = song.Part.Drills.SelectMany(Bars).Select(bar => bar.Notes).ToHashSet();
                // StartsWith lets a last bar that is cut short match a longer one. A bar with a
                // phrase end strictly inside is excused, but an end exactly on a bar line excuses
                // nothing.
                return Bars(song.Part.Score).Any(bar => !known.Any(notes => notes.StartsWith(bar.Notes, StringComparison.Ordinal)) && !song.Part.Score.PhraseEnds.Any(end => end > bar.At && end < bar.At + song.Part.Score.Meter.Bar));
            })
            .Select(song => song.Number));

    /// <summary>
    /// Describes a bar as time:pitch pairs, with times counted from its bar line. In 4/4, a note of
    /// pitch 60 at tick 2400 belongs to the bar at 1920 and becomes "480:60". Lengths and fingers
    /// are ignored, and a bar without onsets is left out.
    /// </summary>
    private static IEnumerable<(int At, string Notes)> Bars(Score score) => score.Onsets.GroupBy(onset => onset.At / score.Meter.Bar)
        .Select(bar => (bar.Key * score.Meter.Bar, string.Join(' ', bar.SelectMany(onset => onset.Notes, (onset, note) => $"{onset.At % score.Meter.Bar}:{note.Pitch}"))));

    /// <summary>
    /// Seven drills of eight bars and a last one of four are expected.
    /// </summary>
    [Fact]
    public void A_beginning_that_returns_at_the_end_changes_no_drills() =>
        Assert.Equal([8, 8, 8, 8, 8, 8, 8, 4], Pieces[2360].Melody.Drills.Select(drill => drill.Bars));

    /// <summary>
    /// Looks at the drills of the melody only. Exactly 60 seconds is still allowed.
    /// </summary>
    [Fact]
    public void No_drill_of_a_song_is_long() =>
        Assert.Empty(Pieces.Values.Where(piece => piece.IsSong).Where(piece => piece.Melody.Drills.Any(drill => drill.Seconds > 60)).Select(piece => piece.Number));

    [Fact]
    public void Every_score_can_be_laid_out_and_played()
    {
        // Needed because the rules below hold trivially for a score without onsets.
        AssertAll(score => score.Onsets.Any(onset => onset.Notes.Count > 0));
        AssertAll(score => score.Tempo > 0 && score.Length > 0 && score.Onsets.All(onset => onset.At >= 0 && onset.At < score.Length && onset.Notes.All(note => note.Length > 0)));
        // Times must rise strictly, so notes that start together have to share one onset.
        AssertAll(score => score.Onsets.Zip(score.Onsets.Skip(1)).All(pair => pair.First.At < pair.Second.At));
    }

    [Fact]
    public void Guitar_notes_are_at_positions_with_their_pitch_and_use_each_string_once()
    {
        // Pitch is stored besides string and fret, so the two could disagree. This ties them
        // together, open strings included.
        AssertAll(score => score.Onsets.SelectMany(onset => onset.Notes).All(note => note.Pitch == Neck.Pitch(note.String, note.Fret) && note.Fret is >= 0 and <= Neck.LastFret), IsGuitar);
        AssertAll(score => score.Onsets.All(onset => onset.Notes.DistinctBy(note => note.String).Count() == onset.Notes.Count), IsGuitar);
    }

    /// <summary>A finger may bar several strings on one fret.</summary>
    [Fact]
    public void Fingers_on_the_neck_do_not_cross() =>
        AssertAll(score => score.Onsets.All(onset => onset.Notes.Where(note => note.Fret > 0 && note.Finger > 0).OrderBy(note => note.Fret).ToArray() is var pressed
            && pressed.Zip(pressed.Skip(1)).All(pair => pair.Second.Fret == pair.First.Fret || pair.Second.Finger > pair.First.Finger)), IsGuitar);

    /// <summary>
    /// The name isn't needed here, but the signature has to fit the filter of AssertAll.
    /// </summary>
    private static bool IsGuitar(Order order, string name) => !order.IsPiano && order.Plan.Kind != "drums";

    [Fact]
    public void Pieces_for_the_virtual_guitar_need_one_finger_per_fret()
    {
        // Open strings count as fret 0, so the distinct frets allow at most one of them. The
        // largest chord is thus three fretted notes and an open string, and no finger may press
        // two notes.
        AssertAll(score => score.Onsets.All(onset => onset.Notes.Count <= 4 && onset.Notes.Count(note => note.Fret > 0) <= 3
            && onset.Notes.DistinctBy(note => note.Fret).Count() == onset.Notes.Count
            && onset.Notes.Where(note => note.Finger > 0).DistinctBy(note => note.Finger).Count() == onset.Notes.Count(note => note.Finger > 0)), IsTouched);
        // Over a whole score, frets 3 to 10 pass and 3 to 11 don't. DefaultIfEmpty keeps Max and
        // Min from throwing when only open strings are played.
        AssertAll(score => score.Onsets.SelectMany(onset => onset.Notes).Where(note => note.Fret > 0).Select(note => note.Fret).DefaultIfEmpty(1).ToArray() is var frets
            && frets.Max() - frets.Min() < 8, IsTouched);

        static bool IsTouched(Order order, string name) => order.IsVirtual && !name.EndsWith("along", StringComparison.Ordinal);
    }

    /// <summary>Except in the five-finger position, where notes outside are moved by an octave.</summary>
    [Fact]
    public void A_transposed_tune_keeps_its_intervals()
    {
        // Takes only orders whose melody follows the tune note by note. Piano orders count if
        // their keys span more than an octave, since a narrower range moves single notes.
        var tunes = Orders.Where(order => order.Plan.Kind == "tune" && !Tunes[order.Plan["tune"]].IsSolo && order.Plan["play"] != "chords" && order.Plan["style"] == ""
            && !order.Plan.Has("lesson") && (!order.IsPiano || PianoSongs.Keys(order.Plan) is var (from, to) && to - from > 12));
        Assert.Empty(tunes.Where(order =>
        {
            var steps = Tunes[order.Plan["tune"]].Steps;
            // Notes of hand 2 would shift the pairing with the steps of the tune, so they are left
            // out.
            var melody = Pieces[order.Number].Melody.Score.Onsets.SelectMany(onset => onset.Notes).Where(note => note.Hand != 2);
            // Transposing adds the same number to each pitch. A tune moved up by 5 gives only the
            // difference 5, while a single wrong note gives a second value.
            return melody.Zip(steps, (note, step) => note.Pitch - step.Pitch).Distinct().Count() != 1;
        }).Select(order => $"{order.Number} {order.Plan["tune"]}"));
    }

    /// <summary>Except the lowest keys, which are played an octave higher.</summary>
    [Fact]
    public void A_piece_in_several_voices_is_played_as_written()
    {
        var pieces = Orders.Where(order => order.Plan.Kind == "tune" && Tunes[order.Plan["tune"]].IsSolo).ToList();
        // Keeps the check below from passing because hardly any piece was selected.
        Assert.True(pieces.Count > 100);
        Assert.Empty(pieces.Where(order =>
        {
            var tune = Tunes[order.Plan["tune"]].Round(order.Plan.Number("times", 1));
            // Pitch 27 is expected as 39, while 28 stays.
            var written = tune.Steps.Select(step => (step.At, Pitch: step.Pitch < 28 ? step.Pitch + 12 : step.Pitch)).ToHashSet();
            // SetEquals finds missing as well as additional notes, whatever their order. Length
            // and hand aren't compared.
            return !written.SetEquals(Pieces[order.Number].Melody.Score.Onsets.SelectMany(onset => onset.Notes, (onset, note) => (onset.At, note.Pitch)));
        }).Select(order => $"{order.Number} {order.Plan["tune"]}"));
    }

    [Fact]
    public void Chord_shapes_contain_only_notes_of_their_chords()
    {
        var file = Path.Combine(Content, "chords.txt");
        var book = new ChordBook(file);
        var names = File.ReadLines(file).Where(line => line is not ("" or ['#', ..])).Select(line => line.Split(' ')[0]);
        Assert.All(names, name =>
        {
            // A starred name stands for a movable shape. Its first two characters are replaced by
            // F#, so a name of the form A*m is tried as F#m.
            var chord = Chord.Parse(name.Contains('*') ? "F#" + name[2..] : name);
            var shape = name.Contains('*') ? book.Barred(chord) : book.Shape(chord);
            // A shape may omit notes of its chord, but not the root, which is checked next.
            Assert.All(shape, stop => Assert.True(chord.Has(stop.Pitch), $"{name}: {Tone.Name(stop.Pitch)} on string {stop.String}"));
            Assert.Contains(shape, stop => Tone.Of(stop.Pitch) == chord.Root);
        });
    }

    [Fact]
    public void An_offbeat_chord_ends_when_the_harmony_changes()
    {
        // Eight characters share a bar of 1920 ticks, 240 each, so the chords start at 480 and
        // 1440. The first lasts 960, until the second. That one would last until 2400, but the G
        // at 1920 cuts it to 480. The second bar does the same up to the end at 3840.
        var player = new Accompaniment(Meter.Common, "..D...D.", new ChordBook(Path.Combine(Content, "chords.txt")).Shape);
        var score = player.Play([(0, Chord.Parse("C")), (1920, Chord.Parse("G"))], 3840, 100);
        Assert.Equal([960, 480, 960, 480], score.Onsets.Select(onset => onset.Notes[0].Length));
    }

    [Fact]
    public void Backing_loops_are_as_long_as_their_pieces() =>
        Assert.All(AnnotationBackgroundMusicPlayer.Tracks, track =>
        {
            // The second part of the key is the number of the piece. If there are more than four
            // parts, the last is the index of a drill, otherwise the loop belongs to the whole
            // melody.
            var parts = track.Key.Split('.');
            var melody = Pieces[int.Parse(parts[1])].Melody;
            using var loop = new NVorbis.VorbisReader(Device.Assets.Open($"guitar/bg_music/{track.Value.Loop}.ogg"));
            // The tolerance is a millisecond, because a difference would add up with each repeat.
            Assert.Equal((parts.Length > 4 ? melody.Drills[int.Parse(parts[^1])] : melody.Score).Seconds, loop.TotalTime.TotalSeconds, 0.001);
        });

    [Fact]
    public void The_same_sources_give_the_same_music()
    {
        // A new workshop makes this piece alone, while the shared one made it among all others.
        // The result must therefore not depend on chance or on what was made before.
        var again = new Workshop(Content).Piece(1929);
        Assert.Equal(Tablature.Of(Pieces[1929].Melody.Score), Tablature.Of(again.Melody.Score));
    }
}
