namespace Quenta.Compiler;

/// <summary>Note names, from 0 for C to 11 for B.</summary>
public static class Tone
{
    private static readonly string[] Names = ["C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"];

    public static string Name(int tone) => Names[Of(tone)];

    public static int Of(int pitch) => (pitch % 12 + 12) % 12;

    /// <summary>Reads a note name such as F#, Bb or E at the start of a text; <paramref name="length"/> is its number of characters.</summary>
    public static int Read(string text, out int length)
    {
        var tone = text == "" || text[0] == ' ' ? -1 : "C D EF G A B".IndexOf(text[0]);
        if (tone < 0) throw new FormatException($"\"{text}\" doesn't begin with the name of a tone.");
        length = text.Length > 1 && text[1] is '#' or 'b' ? 2 : 1;
        return Of(tone + (length == 1 ? 0 : text[1] == '#' ? 1 : -1));
    }
}

/// <summary>A scale with its tonic, as in "A minor pentatonic" or "D mixolydian".</summary>
public sealed record Scale(int Tonic, string Kind)
{
    private static readonly Dictionary<string, int[]> Kinds = new()
    {
        ["major"] = [0, 2, 4, 5, 7, 9, 11],
        ["minor"] = [0, 2, 3, 5, 7, 8, 10],
        ["harmonic minor"] = [0, 2, 3, 5, 7, 8, 11],
        ["melodic minor"] = [0, 2, 3, 5, 7, 9, 11],
        ["major pentatonic"] = [0, 2, 4, 7, 9],
        ["minor pentatonic"] = [0, 3, 5, 7, 10],
        ["blues"] = [0, 3, 5, 6, 7, 10],
        ["mixolydian"] = [0, 2, 4, 5, 7, 9, 10],
        ["dorian"] = [0, 2, 3, 5, 7, 9, 10],
        ["phrygian"] = [0, 1, 3, 5, 7, 8, 10],
        ["lydian"] = [0, 2, 4, 6, 7, 9, 11],
        ["locrian"] = [0, 1, 3, 5, 6, 8, 10],
        ["chromatic"] = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11],
    };

    public static Scale Parse(string text)
    {
        var tonic = Tone.Read(text, out var length);
        var kind = text[length..].Trim();
        return new(tonic, kind == "" ? "major" : Kinds.ContainsKey(kind) ? kind : throw new FormatException($"Unknown scale \"{text}\"."));
    }

    /// <summary>Half steps above the tonic.</summary>
    public IReadOnlyList<int> Steps => Kinds[Kind];

    public bool IsMinor => Steps.Contains(3) && !Steps.Contains(4);

    public bool Has(int pitch) => Steps.Contains(Tone.Of(pitch - Tonic));

    public override string ToString() => $"{Tone.Name(Tonic)} {Kind}";
}

/// <summary>A chord by its symbol: C, Am7, F#m, D5, Gsus4. The kind is the part after the name of the root.</summary>
public sealed record Chord(string Symbol, int Root, string Kind, IReadOnlyList<int> Steps)
{
    private static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["5"] = [0, 7],
        ["3"] = [0, 4],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["sus2"] = [0, 2, 7],
        ["sus4"] = [0, 5, 7],
        ["7sus4"] = [0, 5, 7, 10],
        ["dim"] = [0, 3, 6],
        ["dim7"] = [0, 3, 6, 9],
        ["m7b5"] = [0, 3, 6, 10],
        ["aug"] = [0, 4, 8],
        ["9"] = [0, 4, 7, 10, 2],
        ["add9"] = [0, 4, 7, 2],
    };

    public static Chord Parse(string symbol)
    {
        var root = Tone.Read(symbol, out var length);
        var kind = symbol[length..];
        return Kinds.TryGetValue(kind, out var steps) ? new(symbol, root, kind, steps) : throw new FormatException($"Unknown chord \"{symbol}\".");
    }

    public bool Has(int pitch) => Steps.Contains(Tone.Of(pitch - Root));

    public Chord Up(int halfSteps) => Parse(Tone.Name(Root + halfSteps) + Kind);
}
