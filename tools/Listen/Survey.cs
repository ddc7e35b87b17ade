/*
 * Records a fixed list of trials with each instrument of a sound font, runs the detector on them
 * and prints one table row per trial. After the rows of an instrument follows a line with the
 * wrong intervals that its single notes often set off. Strokes and strikes are matched by time
 * alone: a strike belongs to a stroke if it comes soon enough after it.
 */
using MeltySynth;

namespace Quenta.Listen;

/// <summary>Measures how well recorded instruments are detected.</summary>
internal static class Survey
{
    private static readonly (string Name, int Program)[] Instruments =
        [("nylon", 24), ("steel", 25), ("jazz", 26), ("clean", 27), ("muted", 28), ("overdriven", 29), ("distorted", 30), ("piano", 0)];

    /// <summary>
    /// The first trial must stay one of single notes, because PrintIntervals reads only the first
    /// pitch of its strokes.
    /// </summary>
    private static readonly Trial[] Trials =
    [
        new("every note from E2 to E6", Pieces.Melody(Pieces.EveryNote, 1)),
        new("the same, very soft", Pieces.Melody(Pieces.EveryNote, 1), Volume: 0.01f),
        .. from rate in new[] { 2, 4, 8 } select new Trial($"notes repeated, {rate} a second", Pieces.Melody(Pieces.EveryNote.Repeat(8), rate)),
        .. from rate in new[] { 2, 4, 8 } select new Trial($"scale, {rate} a second", Pieces.Melody(Pieces.Scale, rate), Ring: 1.0 / rate),
        new("the same, left ringing", Pieces.Melody(Pieces.Scale, 8)),
        .. from rate in new[] { 1, 2, 4 } select new Trial($"chords, {rate} a second", Pieces.Strum(Pieces.Chords.Repeat(4), rate), Ring: 2),
        .. from cents in new[] { -60, -50, -40, -30, 30, 40, 50, 60 } select new Trial($"open strings, {cents:+0;-0} cents", Pieces.Melody(Pieces.OpenStrings, 1), Cents: cents),
    ];

    /// <summary>
    /// Prints, for each instrument and piece: the detected notes, the strokes that the game would accept, the median and the longest delay, and
    /// how often a neighbor of a single note was detected, too.
    /// </summary>
    public static void Print(SoundFont soundFont)
    {
        Console.WriteLine($"{"",-12}{"",-30}{"notes",9}{"strokes",9}{"median",9}{"longest",9}{"neighbors",12}");
        foreach (var (name, program) in Instruments)
        {
            var guitar = new SampledGuitar(soundFont, program);
            foreach (var trial in Trials) Print(name, trial, Hearing.Strikes(guitar.Record(trial.Strokes, trial.Ring, trial.Cents, trial.Volume)));
            // Ring, tuning and volume are left at their defaults, which are also those of the
            // first trial.
            PrintIntervals(name, Hearing.Strikes(guitar.Record(Trials[0].Strokes)));
        }
    }

    private static void Print(string instrument, Trial trial, List<Strike> strikes)
    {
        var delays = trial.Strokes.Select(stroke => Hearing.Delays(stroke, strikes)).ToArray();
        // A pitch that was not heard has no finite delay. Sorting puts the median in the middle
        // and the longest delay last; of four delays, the third is printed as the median. If
        // nothing was heard, both columns show 0 ms.
        var struck = delays.SelectMany(each => each).Where(double.IsFinite).Order().ToArray();
        // A stroke may count although some of its pitches were missed, as long as the number it
        // needs was heard.
        var taken = trial.Strokes.Zip(delays).Count(each => each.Second.Count(double.IsFinite) >= each.First.Needed);
        // Only strokes of one pitch can have neighbors here, so trials of chords show 0 %.
        var neighbors = trial.Strokes.Count(stroke => stroke.Pitches is [var pitch] && (Follows(strikes, stroke, pitch - 1) || Follows(strikes, stroke, pitch + 1)));
        Console.WriteLine($"{instrument,-12}{trial.Name,-30}{Share(struck.Length, delays.Sum(each => each.Length)),9}{Share(taken, delays.Length),9}"
            + $"{1000 * struck.ElementAtOrDefault(struck.Length / 2),6:0} ms{1000 * struck.LastOrDefault(),6:0} ms{Share(neighbors, trial.Strokes.Length),12}");
    }

    /// <summary>Prints which notes a single note often strikes, too: its harmonics, and notes that have it as a harmonic.</summary>
    private static void PrintIntervals(string instrument, List<Strike> strikes)
    {
        // Covers 24 semitones below to 28 above. An interval is listed if more than a tenth of the
        // strokes set it off: of 49 strokes, 5 are enough and 4 are not.
        var intervals =
            from interval in Enumerable.Range(-24, 53)
            let count = Trials[0].Strokes.Count(stroke => Follows(strikes, stroke, stroke.Pitches[0] + interval))
            where interval != 0 && count * 10 > Trials[0].Strokes.Length
            orderby count descending
            select $"{interval:+0;-0}: {Share(count, Trials[0].Strokes.Length)}";
        Console.WriteLine($"{instrument,-12}semitones away, struck as well: {string.Join(", ", intervals)}");
    }

    /// <summary>
    /// A strike at the very moment of the stroke doesn't count, but one exactly at the latest
    /// allowed time does.
    /// </summary>
    private static bool Follows(List<Strike> strikes, Stroke stroke, int pitch) =>
        strikes.Exists(strike => strike.Pitch == pitch && strike.At > stroke.At && strike.At <= stroke.At + Hearing.Latest);

    private static string Share(int part, int whole) => $"{100.0 * part / whole:0.#} %";

    private sealed record Trial(string Name, Stroke[] Strokes, double Ring = 1, double Cents = 0, float Volume = 1);
}
