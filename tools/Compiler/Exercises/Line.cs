namespace Quenta.Compiler;

/// <summary>Lines of notes of equal length, which exercises consist of.</summary>
public static class Line
{
    /// <summary>Puts guitar notes or keys one after the other; the last one lasts to the end of its bar.</summary>
    public static Score Of(IReadOnlyList<Note> notes, int length, int tempo, Meter? meter = null)
    {
        var measure = meter ?? Meter.Common;
        var end = (notes.Count * length + measure.Bar - 1) / measure.Bar * measure.Bar;
        return new(measure, tempo, [.. notes.Select((note, i) => new Onset(i * length, [note with { Length = i == notes.Count - 1 ? end - i * length : length }]))], end);
    }

    /// <summary>Puts several scores one after the other.</summary>
    public static Score Join(params IReadOnlyList<Score> parts)
    {
        var onsets = new List<Onset>();
        var at = 0;
        foreach (var part in parts)
        {
            onsets.AddRange(part.Onsets.Select(onset => onset with { At = onset.At + at }));
            at += part.Length;
        }
        return parts[0] with { Onsets = onsets, Length = at, PhraseEnds = [at] };
    }

    /// <summary>Upward in thirds: 1 3 2 4 3 5 and so on, ending in 6 8 7 8.</summary>
    public static IReadOnlyList<T> Thirds<T>(IReadOnlyList<T> steps) => [.. Enumerable.Range(0, steps.Count - 2).SelectMany(i => new[] { steps[i], steps[i + 2] }), steps[^2], steps[^1]];

    public static IReadOnlyList<T> UpAndDown<T>(IReadOnlyList<T> steps) => [.. steps, .. steps.Reverse().Skip(1)];

    /// <summary>Groups that each start one step higher: 1 2 3 4, 2 3 4 5 and so on.</summary>
    public static IReadOnlyList<T> Groups<T>(IReadOnlyList<T> steps, int size) => [.. Enumerable.Range(0, steps.Count - size + 1).SelectMany(i => steps.Skip(i).Take(size))];
}
