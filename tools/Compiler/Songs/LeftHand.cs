namespace Quenta.Compiler;

/// <summary>
/// The chords of a song for the pianist's left hand, each in the inversion that keeps the hand in place: C-E-G, C-F-A, B-D-G. A
/// pattern describes one bar in eighths: C is the whole chord; l, m and h are its lowest, middle and highest note; 1 is its root, B
/// the root an octave lower; with a dot, the sound continues.
/// </summary>
public static class LeftHand
{
    // The notes of the melody have 50.
    private const int Softer = 32;

    // Chords are between this key and middle C, where the right hand never plays. Lower chords would sound muddy.
    private const int Lowest = 47;

    public static IEnumerable<(int At, Note Note)> Play(string how, Tune tune)
    {
        var pattern = Pattern(how, tune.Meter);
        var eighth = Score.Quarter / 2;
        var strikes = new List<int>();
        // In the last bar, each chord is played once and rings.
        var end = tune.Length - tune.Meter.Bar;
        for (var at = tune.Chords[0].At / eighth * eighth; at < tune.Length; at += eighth)
            if (at == end || at < end && pattern[at % tune.Meter.Bar / eighth] != '.' || tune.Chords.Any(chord => chord.At == at)) strikes.Add(at);

        for (var i = 0; i < strikes.Count; i++)
        {
            var at = strikes[i];
            var chord = tune.Chords.Last(chord => chord.At <= at).Chord;
            var ring = (i + 1 < strikes.Count ? strikes[i + 1] : tune.Length) - at;
            var tones = chord.Steps.Order().Take(3).Select(step => Lowest + Tone.Of(chord.Root + step - Lowest)).Order().ToArray();
            var triad = tones.Select((pitch, i) => new Note(pitch, ring) { Hand = 2, Finger = i == 0 ? 5 : i == tones.Length - 1 ? 1 : pitch - tones[0] > 4 ? 2 : 3, Velocity = Softer }).ToArray();
            var root = triad[0] with { Pitch = 48 + chord.Root - (chord.Root > 4 ? 12 : 0) };
            // A chord that begins between two strokes starts like a new bar.
            var stroke = at >= end ? how == "notes" ? '1' : 'C' : pattern[at % tune.Meter.Bar / eighth] is var own and not '.' ? own : pattern[0];
            foreach (var note in stroke switch { '1' => [root], 'l' => [triad[0]], 'm' => [triad[1]], 'h' => [triad[^1]], 'B' => [root with { Pitch = root.Pitch - 12 }], _ => triad })
                yield return (at, note);
        }
    }

    private static string Pattern(string how, Meter meter) => (how, meter.Bar / (Score.Quarter / 2)) switch
    {
        ("notes", var eighths) => "1".PadRight(eighths, '.'),
        ("halves", 8) => "C...C...",
        ("halves", 6) when meter.BeatType == 8 => "C..C..",
        ("broken", 8) => "lhmhlhmh",
        ("broken", var eighths) => "lmhmhmlmh"[..eighths],
        ("octaves", 8) => "B.C.C.C.",
        ("octaves", 6) => meter.BeatType == 8 ? "B..C.." : "B.C.C.",
        (_, var eighths) => "C".PadRight(eighths, '.'),
    };
}
