namespace Quenta.Compiler;

/// <summary>The hand moves to another position: a number of frets, or of white keys, in a certain time.</summary>
public readonly record struct Leap(int At, int Way, double Seconds)
{
    public double Speed => Way / Seconds;

    /// <summary>On the piano, each hand leaps by itself, and an octave counts as within reach.</summary>
    public static IEnumerable<Leap> Of(Score score) => IsGuitar(score)
        ? Between(score, note => note.Finger > 0, note => note.Fret - note.Finger, 1)
        : new[] { 1, 2 }.SelectMany(hand => Between(score, note => note.Hand == hand, note => PianoFingering.Key(note.Pitch), 7));

    public static bool IsGuitar(Score score) => score.Onsets.Any(onset => onset.Notes.Any(note => note.String > 0));

    // An open string needs no finger, which gives the hand time.
    private static IEnumerable<Leap> Between(Score score, Func<Note, bool> isPressed, Func<Note, int> place, int reach)
    {
        var places = score.Onsets.Select(onset => (onset.At, Places: onset.Notes.Where(isPressed).Select(place).ToArray())).Where(onset => onset.Places.Length > 0).ToArray();
        return from pair in places.Zip(places.Skip(1))
               let way = Math.Max(pair.Second.Places.Min() - pair.First.Places.Max(), pair.First.Places.Min() - pair.Second.Places.Max())
               where way > reach
               select new Leap(pair.Second.At, way, (pair.Second.At - pair.First.At) * 60.0 / Score.Quarter / score.Tempo);
    }
}
