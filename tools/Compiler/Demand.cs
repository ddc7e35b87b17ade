namespace Quenta.Compiler;

/// <summary>How hard a piece is for the hands.</summary>
/// <param name="Speed">Strokes per second in its busy bars.</param>
/// <param name="Voices">Notes per stroke; a strummed chord counts as one.</param>
/// <param name="Leaps">Number of leaps per second, weighted by their speed.</param>
/// <param name="Stretch">Frets between the fingers, or white keys beyond a fourth.</param>
public readonly record struct Demand(double Speed, double Voices, double Leaps, double Stretch)
{
    /// <summary>The total difficulty: a melody of three notes a second, played in one position, is 3.</summary>
    public double Total => Speed * (0.7 + 0.3 * Voices) + 0.3 * Leaps + 0.3 * Stretch;

    public static Demand Of(Score score)
    {
        var isGuitar = Leap.IsGuitar(score);
        var strikes = score.Onsets.Where(onset => onset.Notes.Count > 0).ToArray();
        var second = Score.Quarter * score.Tempo / 60.0;
        var bars = strikes.GroupBy(onset => onset.At / score.Meter.Bar).Select(bar => bar.Count() * second / score.Meter.Bar).Order().ToArray();
        return new(
            bars[bars.Length * 4 / 5],
            strikes.Average(onset => onset.Stroke != Stroke.None || isGuitar && onset.Notes.Count > 4 ? 1 : onset.Notes.Count),
            Leap.Of(score).Sum(leap => Math.Min(20, leap.Speed)) * second / score.Length,
            strikes.Average(onset => isGuitar ? Span(onset.Notes.Where(note => note.Finger > 0).Select(note => note.Fret))
                : new[] { 1, 2 }.Max(hand => Math.Max(0, Span(onset.Notes.Where(note => note.Hand == hand).Select(note => PianoFingering.Key(note.Pitch))) - 3))));
    }

    private static int Span(IEnumerable<int> places)
    {
        var sorted = places.Order().ToArray();
        return sorted.Length == 0 ? 0 : sorted[^1] - sorted[0];
    }
}
