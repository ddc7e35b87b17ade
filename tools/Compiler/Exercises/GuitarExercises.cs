/*
 * Builds guitar exercises from orders. Make chooses a method by the plan's kind; each yields one
 * or more scores, of which the last becomes the melody and all become its drills. Single notes are
 * put on the neck by Place or Neck.Note and set in time by Line, while chords go through
 * Accompaniment with shapes from the chord book.
 */
namespace Quenta.Compiler;

/// <summary>Guitar exercises, with one method per kind. Their drills get longer, and the last one is the whole exercise.</summary>
public sealed class GuitarExercises(ChordBook book)
{
    public Piece Make(Order order)
    {
        var drills = order.Plan.Kind switch
        {
            "frets" => Frets(order),
            "scale" => Scale(order),
            "arpeggio" => Arpeggio(order),
            "strum" => Strum(order),
            "spider" => Spider(order),
            "run" => [Run(order)],
            "find" => [Find(order)],
            "change" => [Change(order)],
            _ => throw new FormatException($"No exercise \"{order.Plan.Kind}\"."),
        };
        return new(order.Number, order.Level, order.Instrument, order.Title, new(drills[^1], drills)) { IsMinor = order.Plan.Has("scale") && Compiler.Scale.Parse(order.Plan["scale"]).IsMinor, Playstyle = "plectrum" };
    }

    private static int Tempo(Order order, int otherwise) => order.Plan.Number("tempo", otherwise);

    /// <summary>
    /// The quarter steps only give the fingering an order in time; callers hand the real note
    /// length to Line.Of afterwards.
    /// </summary>
    private static IReadOnlyList<Note> Place(IEnumerable<int> pitches, Place place) => Fingering.Of([.. pitches.Select((pitch, i) => new Step(i * Score.Quarter, Score.Quarter, pitch))], place);

    // Adjacent frets of one string in changing order. The first drills go straight up and down, and all return to the first note.
    private static Score[] Frets(Order order)
    {
        // Each digit is a distance in frets from the low fret of the place.
        string[] plain = ["0123", "3210", "0102", "3231", "0121", "2321", "1012", "1232"];
        string[] jumps = ["0213", "3120", "0203", "3130", "1302", "2031", "0313", "3020"];
        var place = order.Plan.Place("neck", new(0, 3));
        var step = order.Plan.Number("step", 1);
        var dice = new Dice(order.Number);
        // Step 2 mixes the six plain cells after the straight ones with four jumps; any step other
        // than 1 or 2 uses jumps alone.
        var cells = step switch { 1 => plain, 2 => [.. plain[2..], .. jumps[..4]], _ => jumps };
        // Without "whole", three drills have 4, 6 and 8 notes, before the closing one. Lengths
        // must stay even, because Row fills a remainder with exactly two notes.
        int[] lengths = order.Plan.Has("whole") ? [4, 8, 16, 24] : [.. Enumerable.Range(0, order.Drills).Select(i => 4 + 2 * i)];
        return [.. lengths.Select((length, drill) => Line.Of([.. Row(length, drill < 2 ? plain[drill] : dice.Pick(cells))], Score.Quarter, Tempo(order, 60 + 8 * step)))];

        IEnumerable<Note> Row(int length, string row)
        {
            // A cell equal to the last four digits is drawn again, so no cell follows itself. For
            // length 10, "0123" grows by one cell to 8 digits, and "21" completes it.
            while (row.Length + 4 <= length)
                if (dice.Pick(cells) is var cell && cell != row[^4..]) row += cell;
            if (row.Length < length) row += "21";
            // With two strings, groups of notes alternate between them.
            return row.Select((digit, i) => Press(i / 4 % 2 == 0 ? place.LastString : place.FirstString, digit - '0')).Append(Press(place.LastString, 0));
        }

        // At low fret 0 the finger equals the fret, so an open string has finger 0. Higher up,
        // distances 0 to 3 take fingers 1 to 4: low fret 5 and distance 2 mean fret 7 with finger
        // 3.
        Note Press(int @string, int fret) => Neck.Note(@string, place.LowFret + fret, Score.Quarter, place.LowFret == 0 ? fret : fret + 1);
    }

    /// <summary>The scale from the lowest tonic to the highest one here.</summary>
    private static IReadOnlyList<int> Octaves(Scale scale, Place place)
    {
        var pitches = place.Pitches.Where(scale.Has).ToArray();
        var (first, last) = (Array.FindIndex(pitches, IsTonic), Array.FindLastIndex(pitches, IsTonic));
        // Needs two different tonics. If there is none, both indexes are -1, and this throws as
        // well.
        return first < last ? pitches[first..(last + 1)] : throw new FormatException($"{scale} has no octave there.");

        bool IsTonic(int pitch) => Tone.Of(pitch) == scale.Tonic;
    }

    private static Score[] Scale(Order order)
    {
        var place = order.Plan.Place("neck", new(0, 4));
        var notes = Place(Octaves(Compiler.Scale.Parse(order.Plan["scale"]), place), place);
        var length = order.Level < 5 ? Score.Quarter : Score.Quarter / 2;
        var tempo = Tempo(order, 60 + 6 * order.Level);
        if (order.Plan.Has("triplets"))
        {
            IReadOnlyList<Note> rise = Line.Groups(notes, 3), fall = Line.Groups([.. notes.Reverse()], 3);
            // Twelve notes are four triplets, enough for a short first drill.
            return [Triplets([.. rise.Take(12)]), Triplets(rise), Triplets(fall), Line.Join(Triplets(rise), Triplets(fall))];
        }
        var (up, down, thirds) = (Line.Of(notes, length, tempo), Line.Of([.. notes.Reverse()], length, tempo), Line.Of(Line.Thirds(notes), length, tempo));
        var around = Line.Of(Line.UpAndDown(notes), length, tempo);
        return [up, down, thirds, Line.Join(around, thirds, down)];

        // The last note is repeated so that the line ends on a beat: after twelve notes, which
        // fill four quarters, the thirteenth starts the fifth.
        Score Triplets(IReadOnlyList<Note> line) => Line.Of([.. line, line[^1]], Score.Quarter / 3, tempo);
    }

    private static Score[] Arpeggio(Order order)
    {
        var place = order.Plan.Place("neck", new(0, 4));
        var length = order.Level < 7 ? Score.Quarter : Score.Quarter / 2;
        var tempo = Tempo(order, 60 + 5 * order.Level);
        var chords = order.Plan.Chords("arpeggio").Select(chord =>
        {
            // Skips chord notes below the first root, so that each arpeggio starts on its root.
            var pitches = place.Pitches.Where(chord.Has).SkipWhile(pitch => Tone.Of(pitch) != chord.Root).ToArray();
            var around = Line.Of(Line.UpAndDown(Place(pitches, place)), length, tempo);
            // Only the first onset carries the symbol, so it isn't repeated over every note.
            return around with { Onsets = [around.Onsets[0] with { Chord = chord.Symbol }, .. around.Onsets.Skip(1)] };
        }).ToArray();
        // The first drill is one bar of the first chord. The last one plays all chords twice and
        // returns to the first: A B A B A for two chords, but just A A for one.
        return [chords[0].Cut(0, chords[0].Meter.Bar), .. chords, Line.Join([.. chords, .. chords, .. chords.Length > 1 ? chords[..1] : []])];
    }

    // Each chord first in long strokes, then in a steady strum; the first chord ends the exercise.
    private Score[] Strum(Order order)
    {
        var chords = order.Plan.Chords("strum");
        var tempo = Tempo(order, 60 + 5 * order.Level);
        return [Play("D.......", chords, 1), Play("D...D...", chords, 1), Play("D.D.D.D.", chords, 2), Play(order.Level < 6 ? "D.D.D.DU" : "D.DU.UDU", chords, 2)];

        Score Play(string pattern, IReadOnlyList<Chord> all, int rounds)
        {
            var bar = Meter.Common.Bar;
            // The extra bar holds the closing first chord. Three chords in two rounds take 7 bars;
            // a single chord counts as two, so one round takes 3.
            var bars = Math.Max(2, all.Count) * rounds + 1;
            var changes = Enumerable.Range(0, bars).Select(i => (i * bar, all[i < bars - 1 ? i % all.Count : 0])).ToArray();
            return new Accompaniment(Meter.Common, pattern, Shape(order)) { Ends = true }.Play(changes, bars * bar, tempo);
        }
    }

    /// <summary>
    /// The kind is also the plan's key for the chords, so this works for both "strum" and "change".
    /// Barred shapes are all chosen near the first chord.
    /// </summary>
    private Func<Chord, IReadOnlyList<Stop>> Shape(Order order) => order.Plan.Has("barred") ? book.BarredNear(order.Plan.Chords(order.Plan.Kind)[0]) : book.Shape;

    // One finger after the other up the frets, string by string.
    private static Score[] Spider(Order order)
    {
        var fingers = order.Plan["spider"].Split(' ').Select(int.Parse).ToArray();
        var tempo = Tempo(order, 80);
        // Finger 1 lies on fret 5, so fingers "1 2 3 4" cover frets 5 to 8, from string 6 to
        // string 1.
        Note[] up = [.. from @string in Enumerable.Range(1, 6).Reverse() from finger in fingers select Neck.Note(@string, 4 + finger, 0, finger)];
        Note[] back = [.. from @string in Enumerable.Range(1, 6) from finger in fingers.Reverse() select Neck.Note(@string, 4 + finger, 0, finger)];
        // The drills cover two strings, then four, then all six, and finally the way there and
        // back. The way back begins by repeating the top note.
        return [Walk(up[..(2 * fingers.Length)]), Walk(up[..(4 * fingers.Length)]), Walk(up), Walk([.. up, .. back])];

        Score Walk(IReadOnlyList<Note> notes) => Line.Of(notes, Score.Quarter / 2, tempo);
    }

    /// <summary>One scale upward, with its name above the notes.</summary>
    private static Score Run(Order order)
    {
        var place = order.Plan.Place("neck", new(0, 4));
        var scale = Compiler.Scale.Parse(order.Plan["scale"]);
        return Line.Of(Place(Octaves(scale, place), place), Score.Quarter, 60) with { Section = $"{scale}" };
    }

    /// <summary>Single notes to find, each of them once.</summary>
    private static Score Find(Order order)
    {
        // Each spot is a string and a fret: "6/3" is fret 3 on string 6.
        var spots = order.Plan["find"].Split(' ').Select(spot => spot.Split('/').Select(int.Parse).ToArray()).ToArray();
        var pressed = spots.Select(spot => spot[1]).Where(fret => fret > 0).DefaultIfEmpty(1).ToArray();
        // Open strings don't affect the hand. It stays at fret 1 if nothing lies above fret 4, and
        // otherwise moves to the lowest pressed fret: frets 5 and 7 get fingers 1 and 3. Wider
        // spots are capped at finger 4.
        var hand = pressed.Max() <= 4 ? 1 : pressed.Min();
        return Line.Of([.. spots.Select(spot => Neck.Note(spot[0], spot[1], 0, Math.Min(4, spot[1] - hand + 1)))], Score.Quarter, 60);
    }

    /// <summary>Each chord once.</summary>
    private Score Change(Order order)
    {
        var chords = order.Plan.Chords("change");
        var half = Meter.Common.Bar / 2;
        // Chords change every half bar, and the pattern strikes once in each half, so each chord
        // sounds once.
        return new Accompaniment(Meter.Common, "D...D...", Shape(order)).Play([.. chords.Select((chord, i) => (i * half, chord))], chords.Count * half, 60);
    }
}
