using System.Globalization;

namespace Quenta.Compiler;

/// <summary>The description of a piece: "tune ode-to-joy, melody 1-3:0-3, rhythm power". Each part is a name with a value.</summary>
public sealed class Plan
{
    private readonly Dictionary<string, string> _parts;

    public Plan(string text)
    {
        var parts = text.Split(',', StringSplitOptions.TrimEntries).Select(part => part.Split(' ', 2)).ToArray();
        Kind = parts[0][0];
        _parts = parts.ToDictionary(part => part[0], part => part.Length > 1 ? part[1] : "");
    }

    /// <summary>The first name, which is the kind of the piece.</summary>
    public string Kind { get; }

    /// <summary>The value of a part; empty if there is none.</summary>
    public string this[string name] => _parts.GetValueOrDefault(name, "");

    public bool Has(string name) => _parts.ContainsKey(name);

    public int Number(string name, int otherwise) => _parts.TryGetValue(name, out var value) ? int.Parse(value, CultureInfo.InvariantCulture) : otherwise;

    /// <summary>Reads a part of the neck, strings before frets: "1-3:0-4".</summary>
    public Place Place(string name, Place otherwise)
    {
        if (!_parts.TryGetValue(name, out var value)) return otherwise;
        var (strings, frets) = (Range(value.Split(':')[0]), Range(value.Split(':')[1]));
        return new(frets.From, frets.To, strings.From, strings.To);
    }

    public IReadOnlyList<Chord> Chords(string name) => [.. this[name].Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Chord.Parse)];

    /// <summary>Reads "2-5", or "3" for 3 to 3.</summary>
    public static (int From, int To) Range(string text)
    {
        var ends = text.Split('-').Select(end => int.Parse(end, CultureInfo.InvariantCulture)).ToArray();
        return (ends[0], ends[^1]);
    }
}
