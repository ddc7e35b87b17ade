namespace Quenta.Compiler;

/// <summary>The drum grooves, each of them one bar long.</summary>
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

    /// <summary>Plays a groove for a number of bars.</summary>
    /// <param name="turns">The last bars of phrases, where the groove's ending is played, if it has one. In the last bar of the
    /// piece, there is only the first beat.</param>
    public Score Play(string name, Meter meter, int bars, int tempo, IReadOnlySet<int>? turns = null)
    {
        var groove = Find(name, meter) ?? _grooves.First(groove => groove.Meter == meter);
        var end = Find(name + " end", meter) ?? groove;
        var onsets = Enumerable.Range(0, bars).SelectMany(bar => (turns?.Contains(bar) == true ? end : groove).Onsets.Select(onset => onset with { At = onset.At + bar * meter.Bar }));
        return new(meter, tempo, [.. onsets.Where(onset => turns is null || onset.At <= (bars - 1) * meter.Bar)], bars * meter.Bar);
    }

    private Groove? Find(string name, Meter meter) => _grooves.FirstOrDefault(groove => groove.Name == name && groove.Meter == meter);

    // Soft beats have their own recordings.
    private static int Soft(int drum) => drum switch { 36 => 35, 38 => 40, 41 => 43, _ => drum };

    private static void Strike(Groove groove, int drum, string steps)
    {
        for (var i = 0; i < steps.Length; i++)
        {
            if (steps[i] == '-') continue;
            var at = groove.Meter.Bar * i / steps.Length;
            var note = new Note(steps[i] == 'o' ? Soft(drum) : drum, groove.Meter.Bar / steps.Length) { Velocity = steps[i] switch { 'X' => 80, 'x' => 55, _ => 30 } };
            // The program plays all drums softly and equally loud, so a louder beat is made of several notes at once.
            Note[] notes = [.. Enumerable.Repeat(note, steps[i] switch { 'X' => 3, 'x' => 2, _ => 1 })];
            var place = groove.Onsets.FindIndex(onset => onset.At >= at);
            if (place >= 0 && groove.Onsets[place].At == at) groove.Onsets[place] = groove.Onsets[place] with { Notes = [.. groove.Onsets[place].Notes, .. notes] };
            else groove.Onsets.Insert(place < 0 ? groove.Onsets.Count : place, new(at, notes));
        }
    }
}
