namespace Quenta.Compiler;

/// <summary>The accompaniment of a tune, by bar. <see cref="Turn"/> is for the last bar of a phrase.</summary>
public sealed record Style(string Name, Meter Meter, string Bar, string Turn, string Drums);

/// <summary>The styles, read from their file.</summary>
public sealed class Styles(string path)
{
    private readonly Style[] _styles =
        [.. File.ReadLines(path).Where(line => line is not ("" or ['#', ..])).Select(line => line.Split(',', StringSplitOptions.TrimEntries))
            .Select(cells => new Style(cells[0], Meter.Parse(cells[1]), cells[2], cells.Length > 3 ? cells[3] : cells[2], cells.Length > 4 ? cells[4] : ""))];

    /// <summary>The tune's own style, or the usual one for its meter.</summary>
    public Style Of(Tune tune)
    {
        var name = tune.Style != "" ? tune.Style : tune.Meter switch { (6, 8) or (9, 8) => "jig", (3, 4) => "waltz", (2, 4) => "polka", _ => "song" };
        return _styles.FirstOrDefault(style => style.Name == name && style.Meter == tune.Meter) ?? _styles.FirstOrDefault(style => style.Meter == tune.Meter)
            ?? throw new FormatException($"No style says how {tune.Title} is accompanied in {tune.Meter.Beats}/{tune.Meter.BeatType}.");
    }
}
