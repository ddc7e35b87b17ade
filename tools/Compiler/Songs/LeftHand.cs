namespace Quenta.Compiler;

/// <summary>
/// The chords of a song for the pianist's left hand. A pattern stands for one bar, in eighths: 1, 3 and 5 are tones of the chord,
/// C is the whole chord, B its root an octave lower; a dot lets it sound on.
/// </summary>
public static class LeftHand
{
    // The melody's notes have 50.
    private const int Softer = 32;

    public static IEnumerable<(int At, Note Note)> Play(string how, Tune tune)
    {
        var pattern = Pattern(how, tune.Meter);
        var eighth = Score.Quarter / 2;
        var strikes = new List<int>();
        // In the last bar each chord is struck once and rings.
        var end = tune.Length - tune.Meter.Bar;
        for (var at = tune.Chords[0].At / eighth * eighth; at < tune.Length; at += eighth)
            if (at == end || at < end && pattern[at % tune.Meter.Bar / eighth] != '.' || tune.Chords.Any(chord => chord.At == at)) strikes.Add(at);

        for (var i = 0; i < strikes.Count; i++)
        {
            var at = strikes[i];
            var chord = tune.Chords.Last(chord => chord.At <= at).Chord;
            var ring = (i + 1 < strikes.Count ? strikes[i + 1] : tune.Length) - at;
            // Below middle C, where the right hand never comes.
            var root = 48 + chord.Root - (chord.Root > 4 ? 12 : 0);
            var triad = chord.Steps.Order().Take(3).Select((step, tone) => new Note(root + step, ring) { Hand = 2, Finger = 5 - 2 * tone, Velocity = Softer }).ToArray();
            // A chord that comes between the strokes begins like a bar.
            var stroke = at >= end ? how == "notes" ? '1' : 'C' : pattern[at % tune.Meter.Bar / eighth] is var own and not '.' ? own : pattern[0];
            foreach (var note in stroke switch { '1' => [triad[0]], '3' => [triad[1]], '5' => [triad[^1]], 'B' => [triad[0] with { Pitch = root - 12 }], _ => triad })
                yield return (at, note);
        }
    }

    private static string Pattern(string how, Meter meter) => (how, meter.Bar / (Score.Quarter / 2)) switch
    {
        ("notes", var eighths) => "1".PadRight(eighths, '.'),
        ("halves", 8) => "C...C...",
        ("halves", 6) when meter.BeatType == 8 => "C..C..",
        ("broken", 8) => "15351535",
        ("broken", var eighths) => "135353135"[..eighths],
        ("octaves", 8) => "B.C.C.C.",
        ("octaves", 6) => meter.BeatType == 8 ? "B..C.." : "B.C.C.",
        (_, var eighths) => "C".PadRight(eighths, '.'),
    };
}
