namespace Quenta.Compiler;

/// <summary>The part of the neck that a piece may use.</summary>
public sealed record Place(int LowFret = 0, int HighFret = 4, int FirstString = 1, int LastString = 6)
{
    public IEnumerable<(int String, int Fret)> Spots(int pitch) =>
        from @string in Enumerable.Range(FirstString, LastString - FirstString + 1)
        let fret = pitch - Neck.Pitch(@string, 0)
        where fret >= LowFret && fret <= HighFret
        select (@string, fret);

    /// <summary>Every pitch that is available here, ascending.</summary>
    public IReadOnlyList<int> Pitches =>
        [.. Enumerable.Range(FirstString, LastString - FirstString + 1).SelectMany(s => Enumerable.Range(LowFret, HighFret - LowFret + 1).Select(f => Neck.Pitch(s, f))).Distinct().Order()];
}

/// <summary>Finds strings, frets and fingers for a line of single notes, as a guitarist would: the hand stays in place as long as possible.</summary>
public static class Fingering
{
    private readonly record struct Grip(int At, int String, int Fret, int Hand, bool IsDetour)
    {
        // The hand covers one fret per finger; the first and the last finger can stretch by one more.
        public int Finger => Fret == 0 ? 0 : Math.Clamp(Fret - Hand + 1, 1, 4);

        public double Effort => Hand * 0.05 + (Finger == 4 ? 0.5 : 0) + (Fret > 0 && (Fret < Hand || Fret > Hand + 3) ? 2 : 0) + (IsDetour ? 1.5 : 0);
    }

    public static IReadOnlyList<Note> Of(IReadOnlyList<Step> line, Place place)
    {
        var grips = CheapestWay.Through([.. line.Select(step => Grips(step, place))], grip => grip.Effort, Move);
        return [.. line.Zip(grips, (step, grip) => Neck.Note(grip.String, grip.Fret, step.Length, grip.Finger))];
    }

    private static Grip[] Grips(Step step, Place place)
    {
        var lowest = Math.Max(1, place.LowFret);
        var spots = place.Spots(step.Pitch).ToArray();
        // In first position, the lowest fret for a note is the normal one, ideally the open string.
        var home = place.LowFret == 0 ? spots.Select(spot => spot.Fret).DefaultIfEmpty().Min() : Neck.LastFret;
        var grips = spots.SelectMany(spot =>
            Enumerable.Range(lowest, Math.Max(1, place.HighFret - lowest - 1)).Where(hand => spot.Fret == 0 || spot.Fret >= hand - 1 && spot.Fret <= hand + 4)
                .Select(hand => new Grip(step.At, spot.String, spot.Fret, hand, spot.Fret > home && spot.Fret <= 5))).ToArray();
        return grips.Length > 0 ? grips : throw new FormatException($"{Tone.Name(step.Pitch)} ({step.Pitch}) can't be played on frets {place.LowFret} to {place.HighFret} of strings {place.FirstString} to {place.LastString}.");
    }

    private static double Move(Grip from, Grip to)
    {
        var jump = Math.Abs(from.String - to.String);
        var shift = Math.Abs(from.Hand - to.Hand);
        // A finger can't be on two frets. It may slide when the hand moves, but using another finger is faster.
        var hops = from.Finger > 0 && from.Finger == to.Finger && from.Fret != to.Fret;
        // Moving is harder between short notes.
        var haste = Math.Max(1, Score.Quarter / 2.0 / (to.At - from.At));
        return jump * 0.3 + (shift == 0 ? 0 : (from.Fret == 0 || to.Fret == 0 ? 0.8 : 2) + shift * 0.3 * haste) + (hops ? shift == 0 ? 3 : 1 : 0);
    }
}
