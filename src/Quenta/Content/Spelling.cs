namespace Quenta.Content;

/// <summary>Decides whether black keys are written as sharps or flats, by the key of the piece.</summary>
/// <param name="Fifths">The number of sharps in the key; negative for flats.</param>
public readonly record struct Spelling(int Fifths)
{
    /// <summary>For note names outside a piece.</summary>
    public static readonly Spelling AllSharps = new(Most);

    private const int Most = 5;

    /// <summary>Minor keys and passing notes need up to this many more sharps than the key has.</summary>
    private const int FurtherSharps = 4;

    /// <summary>A major chord has a third that is even sharper than its root, so fewer of them are written with a sharp.</summary>
    private const int FurtherSharpsOfMajorChords = 2;

    // Of A minor.
    private const int Tonic = 9;
    private const int LeadingNote = 8;

    private static readonly int[] Naturals = [0, 2, 4, 5, 7, 9, 11];

    private static readonly int[] HarmonicMinor = [Tonic, 11, 0, 2, 4, 5, LeadingNote];

    /// <summary>By semitones from C: the position of each black key in the order of sharps, from 1.</summary>
    private static readonly int[] Sharps = [0, 2, 0, 4, 0, 0, 1, 0, 3, 0, 5, 0];

    /// <summary>Finds the key whose scale has the most of these notes.</summary>
    public static Spelling Of(IEnumerable<int> pitches)
    {
        var counts = new int[12];
        foreach (var pitch in pitches) counts[pitch % 12]++;
        var keys = Enumerable.Range(-Most, 2 * Most + 1).OrderBy(Math.Abs).ToList();
        // A leading note that is more frequent than its tonic belongs to another key.
        var minorKeys = keys.Where(fifths => Count(fifths, Tonic) > Count(fifths, LeadingNote));
        var major = keys.MaxBy(fifths => Count(fifths, Naturals));
        var minor = minorKeys.OrderByDescending(fifths => Count(fifths, HarmonicMinor)).FirstOrDefault(major);
        return new Spelling(Count(minor, HarmonicMinor) > Count(major, Naturals) ? minor : major);

        // A fifth is seven semitones.
        int Count(int fifths, params int[] steps) => steps.Sum(step => counts[(step + 7 * (fifths + 12)) % 12]);
    }

    /// <summary>1 for a sharp, -1 for a flat.</summary>
    public int AlterOf(int pitch) => AlterOf(pitch, FurtherSharps);

    /// <summary>Renames a chord to match its notes: the program always uses sharps, but in F major "A#m" is "Bbm".</summary>
    public string ChordOf(string name)
    {
        if (name is not [>= 'A' and <= 'G' and var letter, '#', .. var ending]) return name;
        var natural = Naturals["CDEFGAB".IndexOf(letter)];
        var isMajor = ending is not ("m" or ['m', not 'a', ..] or ['d', 'i', 'm', ..]);
        return AlterOf(natural + 1, isMajor ? FurtherSharpsOfMajorChords : FurtherSharps) < 0 ? $"{(letter == 'G' ? 'A' : (char)(letter + 1))}b{ending}" : name;
    }

    /// <summary>Steps on the staff above middle C.</summary>
    public int ClefPositionOf(int pitch) => ClefPositionOf(pitch, AlterOf(pitch));

    public static int ClefPositionOf(int pitch, int alter) => Array.IndexOf(Naturals, (pitch - alter) % 12) + 7 * ((pitch - alter) / 12) - 35;

    /// <summary>How many semitones a pitch is above the natural note at this staff position.</summary>
    public static int AlterAt(int clefPosition, int pitch) => pitch - Naturals[(clefPosition + 35) % 7] - 12 * ((clefPosition + 35) / 7);

    private int AlterOf(int pitch, int furtherSharps) => Sharps[pitch % 12] switch
    {
        0 => 0,
        var sharp => sharp <= Fifths + furtherSharps ? 1 : -1,
    };
}
