namespace Quenta.Compiler;

/// <summary>
/// The chords of a song, played on the guitar. A pattern describes one bar in equal steps: D and U strum the chord down and up; B
/// plays only its lowest string, b the next one; p, i, m and a pluck one string each, p the lowest; w is a bass note that leads to
/// the next chord; with a dot, everything keeps ringing.
/// </summary>
public sealed class Accompaniment(Meter meter, string pattern, Func<Chord, IReadOnlyList<Stop>> shape)
{
    /// <summary>Uses only chords, or parts of them, that work with one finger per fret.</summary>
    public bool IsVirtual { get; init; }

    public Mute Mute { get; init; }

    /// <summary>The key for walking bass notes.</summary>
    public Scale Key { get; init; } = new(0, "major");

    /// <summary>The pattern for the last bars of phrases, and the numbers of these bars.</summary>
    public (string Pattern, IReadOnlySet<int> Bars) Turn { get; init; } = (pattern, new HashSet<int>());

    /// <summary>In the last bar, each chord is played once and rings. Music that repeats has no last bar.</summary>
    public bool Ends { get; init; }

    /// <param name="chords">Each chord with the tick where it begins.</param>
    /// <param name="symbol">The symbol that the player reads; by default the chord's own.</param>
    public Score Play(IReadOnlyList<(int At, Chord Chord)> chords, int length, int tempo, Func<Chord, string>? symbol = null)
    {
        var strikes = Strikes(chords, length).ToArray();
        var onsets = new List<Onset>();
        for (var i = 0; i < strikes.Length; i++)
        {
            var (at, how) = strikes[i];
            var chord = chords.Last(chord => chord.At <= at);
            var isNew = i == 0 || chords.Last(before => before.At <= strikes[i - 1].At) != chord;
            var until = char.IsAsciiLetterUpper(how) || how is 'b' or 'w' ? i + 1 < strikes.Length ? strikes[i + 1].At : length : Math.Min(at / meter.Bar * meter.Bar + meter.Bar, length);
            // Offbeat patterns play the next chord late, but this one must still end on time.
            until = Math.Min(until, chords.Where(next => next.At > at && next.Chord != chord.Chord).Select(next => next.At).FirstOrDefault(length));
            var stops = how == 'w' ? [Walk(chord.Chord, chords.FirstOrDefault(next => next.At > at, chord).Chord, at)] : Stops(how, chord.Chord);
            // The more strings are played, the softer each one is, so that chords stay quieter than the melody.
            var pluck = char.IsAsciiLetterLower(how) && how is not ('b' or 'w') ? how : '\0';
            var velocity = stops.Count switch { 1 => pluck == 0 ? 50 : 34, 2 => 40, 3 => 30, _ => 24 };
            onsets.Add(new(at, [.. stops.Select(stop => stop.Ring(until - at) with { Velocity = velocity, Pluck = pluck })])
            {
                Chord = isNew ? (symbol ?? (named => named.Symbol))(chord.Chord) : "",
                Stroke = how switch { 'D' => Stroke.Down, 'U' => Stroke.Up, _ => Stroke.None },
                Mute = Mute,
            });
        }
        return new(meter, tempo, onsets, length);
    }

    // On the last eighth, a note of the scale just below or above the next root, on the side of this chord; before that, the fifth.
    private Stop Walk(Chord chord, Chord next, int at)
    {
        var isLast = (at + meter.Beat / (meter.BeatType == 4 ? 2 : 1)) % meter.Bar == 0;
        var way = Tone.Of(next.Root - chord.Root);
        var side = way <= 6 ? -1 : 1;
        var tone = !isLast || way == 0 ? chord.Root + 7 : next.Root + (Key.Has(next.Root + 2 * side) ? 2 * side : side);
        var bass = new Place(0, 4, 4, 6);
        var (@string, fret) = bass.Spots(bass.Pitches.Where(pitch => Tone.Of(pitch - tone) == 0).MinBy(pitch => Math.Abs(pitch - shape(next)[0].Pitch))).First();
        return new(@string, fret, 0);
    }

    private IReadOnlyList<Stop> Stops(char how, Chord chord)
    {
        var held = shape(chord);
        return how switch
        {
            'B' or 'p' => [held[0]],
            'b' => [held[Math.Min(1, held.Count - 1)]],
            'i' or 'm' or 'a' => [held[Math.Max(0, held.Count + "ima".IndexOf(how) - 3)]],
            _ when IsVirtual => ChordBook.Touchable(held, chord),
            // An upstroke hits only the high strings.
            'U' => [.. held.TakeLast(3)],
            _ => held,
        };
    }

    // The pattern, with an extra stroke wherever a chord changes between its strokes.
    private IEnumerable<(int At, char How)> Strikes(IReadOnlyList<(int At, Chord Chord)> chords, int length)
    {
        var step = meter.Bar / pattern.Length;
        for (var at = chords[0].At / step * step; at < length; at += step)
        {
            var how = (Turn.Bars.Contains(at / meter.Bar) ? Turn.Pattern : pattern)[at % meter.Bar / step];
            var changes = chords.Any(chord => chord.At == at);
            if (Ends && at >= length - meter.Bar)
            {
                if (changes || at == length - meter.Bar) yield return (at, 'D');
                continue;
            }
            // Offbeat patterns wait for their next regular stroke.
            if (how != '.' || changes && pattern[0] != '.') yield return (at, how == '.' || changes && char.IsAsciiLetterLower(how) ? pattern[0] : how);
        }
    }
}
