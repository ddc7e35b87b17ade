namespace Quenta.Content;

/// <summary>By which of its two names a black key is written: the key of the piece decides.</summary>
/// <param name="Fifths">The sharps of the key; its flats below 0.</param>
public readonly record struct Spelling(int Fifths)
{
    /// <summary>As notes are named where no piece has a say.</summary>
    public static readonly Spelling AllSharps = new(Most);

    private const int Most = 5;

    /// <summary>In minor, and in passing, a piece needs so many sharps more than its key has.</summary>
    private const int FurtherSharps = 4;

    private static readonly int[] Naturals = [0, 2, 4, 5, 7, 9, 11];

    /// <summary>From C, by semitones: black keys in the order in which keys have them as sharps, from 1.</summary>
    private static readonly int[] Sharps = [0, 2, 0, 4, 0, 0, 1, 0, 3, 0, 5, 0];

    /// <summary>Of the key whose scale has most of these notes.</summary>
    public static Spelling Of(IEnumerable<int> pitches)
    {
        var counts = new int[12];
        foreach (var pitch in pitches) counts[pitch % 12]++;
        // A fifth has seven semitones.
        return new Spelling(Enumerable.Range(-Most, 2 * Most + 1).OrderBy(Math.Abs).MaxBy(fifths => Naturals.Sum(step => counts[(step + 7 * (fifths + 12)) % 12])));
    }

    /// <summary>1 for a sharp, -1 for a flat.</summary>
    public int AlterOf(int pitch) => Sharps[pitch % 12] switch
    {
        0 => 0,
        var sharp => sharp <= Fifths + FurtherSharps ? 1 : -1,
    };

    /// <summary>A chord as its notes are written: the program knows it by a sharp, but in F major "A#m" is a "Bbm".</summary>
    public string ChordOf(string name)
    {
        if (name is not [>= 'A' and <= 'G' and var letter, '#', .. var ending]) return name;
        var natural = Naturals["CDEFGAB".IndexOf(letter)];
        return AlterOf(natural + 1) < 0 ? $"{(letter == 'G' ? 'A' : (char)(letter + 1))}b{ending}" : name;
    }

    /// <summary>Steps on the staff above the middle C.</summary>
    public int ClefPositionOf(int pitch) => ClefPositionOf(pitch, AlterOf(pitch));

    public static int ClefPositionOf(int pitch, int alter) => Array.IndexOf(Naturals, (pitch - alter) % 12) + 7 * ((pitch - alter) / 12) - 35;

    /// <summary>How many semitones a note lies above the natural one at its place.</summary>
    public static int AlterAt(int clefPosition, int pitch) => pitch - Naturals[(clefPosition + 35) % 7] - 12 * ((clefPosition + 35) / 7);
}
