/*
 * Composes a two-bar loop for the feel that the plan names. Make lays out the chords, lets
 * Composer write a riff over them from the scale's notes in this place, and adds strumming, drums
 * and one drill. Composer, strum and groove share one Dice made from the order's number, so the
 * order of these calls affects the result.
 */
namespace Quenta.Compiler;

/// <summary>Two repeating bars: a melody, its chords and its drums. The plan says which part the player plays.</summary>
public sealed class Riffs(ChordBook book, Grooves grooves)
{
    /// <summary>
    /// The tempo is the one reached at level 10. Each strum fills a 4/4 bar with 8, 12 or 16
    /// characters: eighths, triplets or sixteenths.
    /// </summary>
    private sealed record Feel(int Tempo, string[] Grooves, string[] Strums);

    /// <summary>
    /// The first strum of each feel is the one for beginners who play the chords, so the order
    /// matters. A riff name that isn't a key here makes Make throw.
    /// </summary>
    private static readonly Dictionary<string, Feel> Feels = new()
    {
        ["rock"] = new(104, ["rock 1", "rock 2", "rock 3", "rock 4", "rock 5"], ["D.D.D.D.", "D.D.D.DU", "D..D..D.", "D.DDD.DD"]),
        ["hard rock"] = new(112, ["driving", "rock 6", "tom beat"], ["DDDDDDDD", "D.DDD.DD", "D..DD.D."]),
        ["folk"] = new(96, ["country 1", "tambourine", "train"], ["D.DU.UDU", "D.D.DUDU", "B.D.B.D."]),
        ["ballad"] = new(76, ["ballad 1", "ballad 2", "ballad 3"], ["D...D...", "D...D.DU", "D.D.D.DU"]),
        ["blues"] = new(92, ["shuffle 1", "shuffle 2", "slow blues"], ["D.DD.DD.DD.D", "D..D.UD..D.U", "D.UD.UD.UD.U"]),
        ["reggae"] = new(84, ["reggae 1", "reggae 2"], ["..D...D.", "..DU..DU"]),
        ["funk"] = new(96, ["funk 1", "funk 2", "funk 3"], ["D..UD.DU.U.UD.DU", "D.D..U.UD.D..U.U", "D..D..D...DU.U.."]),
        ["soul"] = new(100, ["soul 1", "soul 2"], ["D..UD.DU", "D.DU.UD.", "D..D.UD."]),
        ["latin"] = new(104, ["bossa nova", "rumba", "cha-cha-cha"], ["D..D..D.", "D..UD.DU", "D.DU.UD."]),
        ["pop"] = new(108, ["four on the floor", "rock 1", "handclap"], ["D.DU.UDU", "D.D.DUDU", "D..D..DU"]),
    };

    // Rhythms of one bar in sixteenths, from the easiest to the hardest; each level uses three of the groups.
    private static readonly string[][] Rhythms =
    [
        ["8 8", "4 4 8", "8 4 4"],
        ["4 4 4 4", "4 4 8", "12 4"],
        ["4 4 2 2 4", "6 2 8", "2 2 4 8", "6 2 4 4"],
        ["2 2 2 2 4 4", "4 2 2 2 2 4", "6 2 2 2 4", "2 2 4 2 2 4"],
        ["2 4 2 4 4", "6 6 4", "2 2 2 2 2 2 4", "4 2 4 2 4"],
        ["2 2 2 2 2 2 2 2", "3 1 4 3 1 4", "2 4 2 2 4 2", "-2 2 2 2 4 4"],
        ["1 1 2 4 1 1 2 4", "2 1 1 2 1 1 4 4", "3 3 2 4 4", "1 1 1 1 4 2 2 4"],
        ["2 1 1 2 2 2 1 1 2 2", "1 1 2 2 2 2 2 4", "2 2 1 1 2 2 2 1 1 2"],
        ["1 1 1 1 2 2 1 1 1 1 2 2", "2 1 1 2 1 1 2 1 1 2 1 1", "1 1 1 1 1 1 1 1 4 4", "1 1 2 1 1 2 1 1 2 2 2"],
    ];

    public Piece Make(Order order)
    {
        var dice = new Dice(order.Number);
        var feel = Feels[order.Plan["riff"]];
        // Two beats per minute more for each level up to 10: rock is 86 at level 1, 94 at level 5
        // and 104 from level 10 on.
        var tempo = feel.Tempo - 20 + 2 * Math.Min(order.Level, 10);
        var length = 2 * Meter.Common.Bar;
        var place = order.Plan.Place("melody", new(0, 4));
        var scale = Scale.Parse(order.Plan["scale"]);
        var named = order.Plan.Chords("chords");
        // Three chords: the first one for a bar, the others for half a bar each.
        (int At, Chord Chord)[] chords = named.Count == 3
            ? [(0, named[0]), (length / 2, named[1]), (length * 3 / 4, named[2])]
            : [.. named.Select((chord, i) => (i * length / named.Count, chord))];
        // Needs a chord at 0 and rising times. Both layouts above provide that as long as the plan
        // names at least one chord.
        Chord ChordAt(int at) => chords.Last(chord => chord.At <= at).Chord;

        var playsChords = order.Plan["play"] == "chords";
        // If the player strums, the melody only accompanies, so its rhythms stay at level 3
        // whatever the order's level is.
        var outline = new Outline(Meter.Common, scale) { Pitches = [.. place.Pitches.Where(scale.Has)], Rhythms = RhythmsFor(playsChords ? 3 : order.Level) };
        var steps = new Composer(dice, outline).Riff(ChordAt);
        var notes = Fingering.Of(steps, place);
        var melody = new Score(Meter.Common, tempo, [.. steps.Select((step, i) => new Onset(step.At, [notes[i]]) { Stroke = GuitarSongs.Pick(step) })], length);

        // Barred shapes are all sought near the first chord. The accompaniment and the chord drill
        // share this choice.
        var shape = order.Plan.Has("barred") ? book.BarredNear(named[0]) : book.Shape;
        Score Strum(string pattern, IReadOnlyList<(int, Chord)> line, int end) =>
            new Accompaniment(Meter.Common, pattern, shape) { IsVirtual = order.IsVirtual, Mute = order.Plan.Has("muted") ? Mute.Palm : Mute.None }.Play(line, end, tempo);
        // Below level 5, a player of chords gets the feel's first strum, and the dice aren't used
        // for it.
        var strummed = Strum(order.Level < 5 && playsChords ? feel.Strums[0] : dice.Pick(feel.Strums), chords, length);

        var half = Meter.Common.Bar / 2;
        // A chord that returns is drilled once. Each takes half a bar, so three different chords
        // make a drill of one and a half bars.
        var distinct = named.Distinct().ToArray();
        // Spaced like quick notes, so that the hand moves only where one finger would be on two frets in a row.
        var drill = playsChords
            ? Strum("D...D...", [.. distinct.Select((chord, i) => (i * half, chord))], distinct.Length * half)
            : Line.Of(Fingering.Of([.. Colors(outline.Pitches, steps).Select((pitch, i) => new Step(i * Score.Quarter / 8, Score.Quarter, pitch))], place), Score.Quarter, tempo);
        // The 2 for the drums is the number of bars in length; the two must change together.
        return new(order.Number, order.Level, order.Instrument, order.Title, new(melody, [drill]))
        {
            Rhythm = new(strummed, []),
            Drums = grooves.Play(dice.Pick(feel.Grooves), Meter.Common, 2, tempo),
            IsMinor = scale.IsMinor,
            Playstyle = "plectrum",
        };
    }

    /// <summary>
    /// Takes three neighbouring groups, starting later as the level rises: levels 1 and 2 start at
    /// the first group, level 3 at the second, and level 11 and above at the seventh. With nine
    /// groups, the limit of 6 still leaves three to take, so a new group needs a higher limit.
    /// </summary>
    private static string[] RhythmsFor(int level) => [.. Rhythms.Skip(Math.Clamp((2 * level - 3) / 3, 0, 6)).Take(3).SelectMany(group => group)];

    // The notes around the riff for improvising, within an octave.
    private static IEnumerable<int> Colors(IReadOnlyList<int> pitches, IReadOnlyList<Step> riff)
    {
        // The range starts at the riff's lowest note and includes both ends: from 45, it keeps the
        // scale's notes up to 57. Higher notes of the riff are left out.
        var lowest = riff.Min(step => step.Pitch);
        return pitches.Where(pitch => pitch >= lowest && pitch <= lowest + 12);
    }
}
