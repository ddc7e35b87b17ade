namespace Quenta.Compiler;

/// <summary>The drum grooves, each one bar long.</summary>
public sealed class Grooves
{
    private static readonly Dictionary<string, int> Drums = new()
    {
        ["kick"] = 36, ["stick"] = 37, ["snare"] = 38, ["clap"] = 39, ["floor"] = 41, ["hat"] = 42, ["pedal"] = 44, ["tom"] = 45,
        ["open"] = 46, ["crash"] = 49, ["ride"] = 51, ["tambourine"] = 54, ["cowbell"] = 56, ["conga"] = 63, ["lowconga"] = 64,
    };

    private sealed record Groove(string Name, Meter Meter, List<Onset> Onsets);

    private readonly List<Groove> _grooves = [];

    public Grooves(string path)
    {
        foreach (var line in File.ReadLines(path).Where(line => line is not ("" or ['#', ..])))
        {
            var cells = line.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
            if (line[0] != ' ') _grooves.Add(new(line[..line.LastIndexOf(',')], Meter.Parse(cells[^1]), []));
            else Strike(_grooves[^1], Drums[cells[0]], string.Concat(cells[1..]));
        }
    }

    public IReadOnlyList<string> Names(Meter meter) => [.. _grooves.Where(groove => groove.Meter == meter).Select(groove => groove.Name)];

    /// <summary>A groove for so many bars. When it <paramref name="ends"/>, nothing follows the first beat of the last one.</summary>
    public Score Play(string name, Meter meter, int bars, int tempo, bool ends = false)
    {
        var groove = _grooves.FirstOrDefault(groove => groove.Name == name && groove.Meter == meter) ?? _grooves.First(groove => groove.Meter == meter);
        var onsets = Enumerable.Range(0, bars).SelectMany(bar => groove.Onsets.Select(onset => onset with { At = onset.At + bar * meter.Bar }));
        return new(meter, tempo, [.. onsets.Where(onset => !ends || onset.At <= (bars - 1) * meter.Bar)], bars * meter.Bar);
    }

    private static void Strike(Groove groove, int drum, string steps)
    {
        for (var i = 0; i < steps.Length; i++)
        {
            if (steps[i] == '-') continue;
            var at = groove.Meter.Bar * i / steps.Length;
            var note = new Note(drum, groove.Meter.Bar / steps.Length) { Velocity = steps[i] switch { 'X' => 80, 'x' => 55, _ => 30 } };
            var place = groove.Onsets.FindIndex(onset => onset.At >= at);
            if (place >= 0 && groove.Onsets[place].At == at) groove.Onsets[place] = groove.Onsets[place] with { Notes = [.. groove.Onsets[place].Notes, note] };
            else groove.Onsets.Insert(place < 0 ? groove.Onsets.Count : place, new(at, [note]));
        }
    }
}
