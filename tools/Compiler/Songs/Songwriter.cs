namespace Quenta.Compiler;

/// <summary>Writes a new tune for a song that has none yet: chords phrase by phrase, then the melody over them.</summary>
public static class Songwriter
{
    // Four bars each. A question stays open, its answer begins alike and comes home.
    private static readonly Dictionary<string, (string[] Questions, string Home, string[] Middles)> Harmonies = new()
    {
        ["major"] = (["I IV I V", "I vi IV V", "I iii IV V", "I V vi V", "vi IV I V", "I ii IV V"], "V I", ["IV IV I V", "vi iii IV V", "IV I ii V", "ii V I V"]),
        ["minor"] = (["i iv i v", "i VI III VII", "i VII VI v", "i III VII v", "i iv VII v"], "v i", ["III VII i v", "VI III VII v", "iv i VI v", "III III VII VII"]),
        ["harmonic minor"] = (["i iv i V", "i VI iv V", "i i iv V"], "V i", ["iv i V V", "VI iv i V"]),
        ["mixolydian"] = (["I VII IV IV", "I IV VII VII", "I VII I IV"], "VII I", ["IV I VII VII", "v IV I VII"]),
        ["dorian"] = (["i IV i IV", "i VII i IV", "i IV VII VII"], "VII i", ["III IV i IV", "VII IV i VII"]),
    };

    private static readonly string[] Forms = ["aAbA", "aAbA", "aAbB", "abAB", "aabA"];

    // Lengths in sixteenths, from the easiest to the hardest; a player's level uses three of the groups.
    private static readonly Dictionary<Meter, string[][]> Rhythms = new()
    {
        [new(4, 4)] =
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
        ],
        [new(3, 4)] =
        [
            ["8 4", "12"],
            ["4 4 4", "8 4"],
            ["4 2 2 4", "6 2 4"],
            ["2 2 2 2 4", "4 4 2 2", "6 2 2 2"],
            ["2 2 2 2 2 2", "6 6", "2 4 2 4"],
            ["2 1 1 4 4", "3 1 4 2 2", "2 2 2 2 2 2"],
            ["1 1 1 1 4 4", "2 1 1 2 1 1 4"],
            ["2 1 1 2 1 1 2 2", "1 1 1 1 2 2 2 2"],
            ["1 1 1 1 1 1 1 1 4", "2 1 1 2 1 1 2 1 1"],
        ],
        [new(6, 8)] =
        [
            ["6 6"],
            ["4 2 6", "6 4 2"],
            ["2 2 2 6", "4 2 4 2"],
            ["2 2 2 4 2", "4 2 2 2 2"],
            ["2 2 2 2 2 2", "3 1 2 4 2"],
            ["3 1 2 3 1 2", "2 1 1 2 4 2"],
            ["2 1 1 2 2 1 1 2", "1 1 1 1 2 4 2"],
            ["2 1 1 2 2 2 1 1", "1 1 1 1 2 2 2 2"],
            ["1 1 1 1 1 1 1 1 2 2", "2 1 1 2 1 1 2 1 1"],
        ],
    };

    public static Tune Write(Order order, IReadOnlyList<int> range)
    {
        var dice = new Dice(order.Number);
        var scale = Scale.Parse(order.Plan["scale"]);
        var meter = order.Plan["meter"] is { Length: > 0 } given ? Meter.Parse(given) : Meter.Common;
        var outline = new Outline(meter, scale)
        {
            // A tune lives in little more than an octave; the higher part of the range carries it best.
            Pitches = [.. range.Where(scale.Has).TakeLast(scale.Steps.Count + 3)],
            Rhythms = RhythmsFor(meter, order.Level),
            Form = dice.Pick(Forms),
        };
        var chords = Harmony(dice, scale, outline.Form);
        if (order.Plan.Has("sevenths")) chords = [.. chords.Select(chord => Seventh(chord, scale))];
        var phrase = Composer.PhraseBars * meter.Bar;
        // From level 5 on the notes get faster, not the beat.
        var tempo = order.Level < 5 ? 72 + 5 * order.Level : order.Level < 10 ? 92 : 60 + 4 * order.Level;
        return new(Name(order.Title), order.Title, "Quenta", meter, tempo + 4 * dice.Next(6), scale)
        {
            Steps = new Composer(dice, outline).Melody(chords),
            Chords = [.. chords.Select((chord, bar) => (bar * meter.Bar, chord))],
            PhraseEnds = [.. Enumerable.Range(1, outline.Form.Length).Select(i => i * phrase)],
        };
    }

    /// <summary>The rhythms of one bar that suit a player's level.</summary>
    public static IReadOnlyList<string> RhythmsFor(Meter meter, int level) => [.. Rhythms[meter].Skip(Math.Clamp((2 * level - 3) / 3, 0, 6)).Take(3).SelectMany(group => group)];

    private static string Name(string title) => string.Concat(title.ToLowerInvariant().Replace(' ', '-').Where(c => char.IsAsciiLetterOrDigit(c) || c == '-'));

    private static List<Chord> Harmony(Dice dice, Scale scale, string form)
    {
        var kind = scale.Kind switch { "major pentatonic" => "major", "minor pentatonic" or "blues" or "phrygian" => "minor", "melodic minor" => "harmonic minor", "lydian" => "major", var own => own };
        var (questions, home, middles) = Harmonies[kind];
        var phrases = new Dictionary<char, string[]>();
        var chords = new List<Chord>();
        foreach (var letter in form)
        {
            var question = char.ToLowerInvariant(letter);
            if (!phrases.ContainsKey(question)) phrases[question] = dice.Pick(question == 'a' ? questions : middles).Split(' ');
            var degrees = phrases[question];
            chords.AddRange((char.IsUpper(letter) ? [.. degrees[..2], .. home.Split(' ')] : degrees).Select(degree => Degree(new(scale.Tonic, kind), degree)));
        }
        return chords;
    }

    // The chord with the seventh that the scale has above it.
    private static Chord Seventh(Chord chord, Scale scale)
    {
        var name = Tone.Name(chord.Root);
        return Chord.Parse(chord.IsMinor ? name + "m7" : scale.Has(chord.Root + 11) ? name + "maj7" : name + "7");
    }

    /// <summary>The chord on a step of the scale: capitals for major, small letters for minor.</summary>
    public static Chord Degree(Scale scale, string degree)
    {
        var step = Array.IndexOf(["i", "ii", "iii", "iv", "v", "vi", "vii"], degree.ToLowerInvariant());
        return Chord.Parse(Tone.Name(scale.Tonic + scale.Steps[step]) + (char.IsLower(degree[0]) ? "m" : ""));
    }
}
