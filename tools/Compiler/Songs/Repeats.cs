namespace Quenta.Compiler;

/// <summary>Finds the fingering of each phrase once, so that repetitions are played in the same way.</summary>
public static class Repeats
{
    /// <param name="chords">The notes played together, in order of time.</param>
    /// <param name="finger">Finds the fingering for such a list.</param>
    public static T[] Once<T>(Tune tune, IReadOnlyList<Step[]> chords, Func<IReadOnlyList<Step[]>, IReadOnlyList<T>> finger)
    {
        var phrases = chords.GroupBy(chord => tune.PhraseEnds.Count(end => end <= chord[0].At)).Select(phrase => phrase.ToArray()).ToArray();
        var names = phrases.Select(phrase => string.Join(' ', phrase.SelectMany(chord => chord).Select(step => $"{step.At - phrase[0][0].At}:{step.Pitch}:{step.Length}"))).ToArray();
        var first = names.Select(name => Array.IndexOf(names, name)).ToArray();
        var fingered = finger([.. phrases.Where((_, i) => first[i] == i).SelectMany(phrase => phrase)]);
        var done = 0;
        var starts = phrases.Select((phrase, i) => first[i] == i ? (done += phrase.Length) - phrase.Length : 0).ToArray();
        return [.. phrases.SelectMany((phrase, i) => fingered.Skip(starts[first[i]]).Take(phrase.Length))];
    }
}
