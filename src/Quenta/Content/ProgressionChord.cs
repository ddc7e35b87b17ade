namespace Quenta.Content;

/// <summary>A chord in the id of a progression: a Roman numeral such as "+IV", "-bVII" or "ii7".</summary>
internal sealed record ProgressionChord(int Step, ChordType Type)
{
    private static readonly (string Numeral, int Step)[] Degrees =
        [("vii", 11), ("vi", 9), ("iv", 5), ("v", 7), ("iii", 4), ("ii", 2)];

    // Ordered from single roots to four-note chords.
    private static readonly string[] Families =
    [
        "progression_root3", "progression_diat_root4", "progression_diat_power", "progression_all_power", "progression_diat_third",
        "progression_all_third", "progression_diat_triad", "progression_all_triad", "progression_sevenths", "progression_sevenths_2",
    ];

    /// <summary>The chord symbol; "[P]" stands for the name of the root.</summary>
    public string Name => "[P]" + Type switch
    {
        ChordType.MinorThird or ChordType.Minor => "m",
        ChordType.Seventh => "7",
        ChordType.MinorSeventh => "m7",
        ChordType.MajSeventh => "maj7",
        _ => "",
    };

    /// <summary>The family sets how many notes the chords of a progression have; an arpeggio always has full chords.</summary>
    public static ProgressionChord Parse(string token, string family, bool isArpeggio)
    {
        var numeral = token.ToLowerInvariant();
        var octave = token.Contains('-') ? -1 : token.Contains("++") ? 2 : token.Contains('+') ? 1 : 0;
        var step = Degrees.FirstOrDefault(degree => numeral.Contains(degree.Numeral)).Step + 12 * octave - (token.Contains('b') ? 1 : 0);
        return new ProgressionChord(step, TypeOf(token, Array.IndexOf(Families, family) + 1, isArpeggio));
    }

    private static ChordType TypeOf(string token, int family, bool isArpeggio)
    {
        if (!isArpeggio && family <= 2) return ChordType.Root;
        if (!isArpeggio && family <= 4) return ChordType.Power;
        var isTriad = isArpeggio || family >= 7;
        if (token.Contains('i') || token.Contains('v'))
            return token.Contains('7') ? ChordType.MinorSeventh : isTriad ? ChordType.Minor : ChordType.MinorThird;
        return token.Contains("maj7") ? ChordType.MajSeventh
            : token.Contains('7') ? ChordType.Seventh
            : isTriad ? ChordType.Major : ChordType.MajorThird;
    }
}

internal enum ChordType
{
    Root,
    MajorThird,
    MinorThird,
    Power,
    Major,
    Minor,
    Seventh,
    MinorSeventh,
    MajSeventh,
}
