namespace Quenta.Compiler;

/// <summary>One string of a chord: its fret and finger.</summary>
public readonly record struct Stop(int String, int Fret, int Finger)
{
    public int Pitch => Neck.Pitch(String, Fret);

    public Note Ring(int length) => Neck.Note(String, Fret, length, Finger);
}

/// <summary>Chord fingerings for the guitar: open shapes by name, and movable shapes.</summary>
public sealed class ChordBook
{
    private readonly Dictionary<string, Stop[]> _open = [];
    private readonly Dictionary<string, Stop[]> _movable = [];

    public ChordBook(string path)
    {
        foreach (var cells in File.ReadLines(path).Where(line => line is not ("" or ['#', ..])).Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries)))
        {
            var stops = Enumerable.Range(0, 6).Where(i => cells[1][i] != 'x').Select(i => new Stop(6 - i, cells[1][i] - '0', cells[2][i] - '0')).ToArray();
            // Movable shapes are stored relative to their root.
            if (cells[0].Contains('*')) _movable[cells[0]] = [.. stops.Select(stop => stop with { Fret = stop.Fret - stops[0].Fret })];
            else _open[cells[0]] = stops;
        }
    }

    /// <summary>The easiest shape, from the lowest string to the highest.</summary>
    public IReadOnlyList<Stop> Shape(Chord chord) => _open.GetValueOrDefault(Tone.Name(chord.Root) + chord.Kind) ?? Barred(chord);

    /// <summary>The movable shape with its root on string 6 or 5, whichever is lower on the neck.</summary>
    public IReadOnlyList<Stop> Barred(Chord chord, int lowestFret = 1) =>
        (from root in new[] { (Name: "E*", String: 6), (Name: "A*", String: 5) }
         let fret = lowestFret + Tone.Of(chord.Root - Neck.Pitch(root.String, lowestFret))
         where _movable.ContainsKey(root.Name + chord.Kind)
         orderby fret
         select _movable[root.Name + chord.Kind].Select(stop => stop with { Fret = stop.Fret + fret }).ToArray()).FirstOrDefault()
        ?? throw new FormatException($"No shape for the chord {chord.Symbol}.");

    /// <summary>Barred shapes close to that of the first chord, so that the hand doesn't have to move far.</summary>
    public Func<Chord, IReadOnlyList<Stop>> BarredNear(Chord first)
    {
        var lowest = Math.Max(1, Barred(first)[0].Fret - 2);
        return chord => Barred(chord, lowest);
    }

    /// <summary>
    /// The part of a shape that works with one finger per fret: up to four adjacent strings, three of them fretted, each on its own
    /// fret. It prefers the highest strings, because they define the chord's character.
    /// </summary>
    public static IReadOnlyList<Stop> Touchable(IReadOnlyList<Stop> shape, Chord chord)
    {
        var parts = from size in Enumerable.Range(1, Math.Min(4, shape.Count))
                    from start in Enumerable.Range(0, shape.Count - size + 1)
                    let part = shape.Skip(start).Take(size).ToArray()
                    where part.Select(stop => stop.Fret).Distinct().Count() == size && part.Count(stop => stop.Fret > 0) <= 3
                        && part.Where(stop => stop.Finger > 0).Select(stop => stop.Finger).Distinct().Count() == part.Count(stop => stop.Finger > 0)
                    orderby part.Select(stop => Tone.Of(stop.Pitch)).Distinct().Count() descending, HasThird(part, chord) descending, size, start descending
                    select part;
        return parts.First();
    }

    private static bool HasThird(Stop[] part, Chord chord) => part.Any(stop => Tone.Of(stop.Pitch - chord.Root) is 3 or 4);
}
