namespace Quenta.Compiler;

/// <summary>
/// The chords of a song as a guitarist plays them. A pattern stands for one bar, in equal steps: D and U strike the chord down and up,
/// B only its lowest string, b the next one; p, i, m and a pluck one string each, p the lowest; w is a bass on the way to the next
/// chord; a dot lets all ring.
/// </summary>
public sealed class Accompaniment(Meter meter, string pattern, Func<Chord, IReadOnlyList<Stop>> shape)
{
    /// <summary>Only chords and parts of chords that one finger a fret can touch.</summary>
    public bool IsVirtual { get; init; }

    public Mute Mute { get; init; }

    /// <summary>Where basses walk.</summary>
    public Scale Key { get; init; } = new(0, "major");

    /// <summary>What is played in the last bars of phrases, and which bars these are.</summary>
    public (string Pattern, IReadOnlySet<int> Bars) Turn { get; init; } = (pattern, new HashSet<int>());

    /// <summary>In the last bar each chord is struck once and rings. What goes round and round has no last bar.</summary>
    public bool Ends { get; init; }

    /// <param name="chords">Each chord with the tick on which it begins.</param>
    /// <param name="symbol">What the player reads; the chord's own symbol when nothing is given.</param>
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
            // Off the beat the next chord is struck late, but this one has no more to say.
            until = Math.Min(until, chords.Where(next => next.At > at && next.Chord != chord.Chord).Select(next => next.At).FirstOrDefault(length));
            var stops = how == 'w' ? [Walk(chord.Chord, chords.FirstOrDefault(next => next.At > at, chord).Chord, at)] : Stops(how, chord.Chord);
            // The more strings sound, the softer each: chords stay below the melody.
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

    // On the last eighth a step of the scale below the next root, or above it, whichever lies between; before that the fifth.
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
            // An upstroke brushes the high strings only.
            'U' => [.. held.TakeLast(3)],
            _ => held,
        };
    }

    // The pattern, and one more strike wherever a chord changes between its strokes.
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
            // Off-beat patterns wait for their own stroke.
            if (how != '.' || changes && pattern[0] != '.') yield return (at, how == '.' || changes && char.IsAsciiLetterLower(how) ? pattern[0] : how);
        }
    }
}
