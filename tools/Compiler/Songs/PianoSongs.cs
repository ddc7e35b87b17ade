namespace Quenta.Compiler;

/// <summary>Sets tunes for the piano. What the left hand does is the plan's "left": nothing, notes, chords, halves, broken or octaves.</summary>
public sealed class PianoSongs
{
    private const int MiddleC = 60;

    public static Piece Make(Order order, Tune tune)
    {
        tune = Fit(tune, order.Plan["key"], Keys(order.Plan));
        var right = tune.Steps.Zip(Fingers(tune.Steps), (step, finger) => (step.At, Note: new Note(step.Pitch, step.Length) { Hand = 1, Finger = finger }));
        var isMelodyOnly = order.Plan["left"] == "";
        var left = Left(order.Plan["left"], tune);
        var symbols = tune.Chords.ToDictionary(chord => chord.At, chord => chord.Chord.Symbol);
        var onsets = right.Concat(left).GroupBy(sound => sound.At, sound => sound.Note).OrderBy(onset => onset.Key)
            .Select(onset => new Onset(onset.Key, [.. onset.OrderBy(note => note.Pitch)]) { Chord = isMelodyOnly ? "" : symbols.GetValueOrDefault(onset.Key, "") });
        var score = new Score(tune.Meter, tune.Tempo, [.. onsets], tune.Length) { PhraseEnds = tune.PhraseEnds };
        return new(order.Number, order.Level, order.Instrument, $"{tune.Composer} — {tune.Title}", Practice.Phrases(score, order.Drills))
        {
            // A beginner's melody gets soft chords to sound along.
            Rhythm = isMelodyOnly ? new(score with { Onsets = [.. Left("chords", tune).GroupBy(sound => sound.At, sound => sound.Note).Select(onset => new Onset(onset.Key, [.. onset]))] }, []) : null,
            IsSong = true,
            IsMinor = tune.Key.IsMinor,
            Name = tune.Name,
        };
    }

    /// <summary>The keys that the right hand may use: "60-67" from middle C to G.</summary>
    public static (int From, int To) Keys(Plan plan) => plan.Has("keys") ? Plan.Range(plan["keys"]) : (MiddleC, MiddleC + 24);

    // A single note that lies outside the hand moves by an octave, as beginners' books have it.
    private static Tune Fit(Tune tune, string key, (int From, int To) keys)
    {
        var choices = from halfSteps in Enumerable.Range(-24, 49)
                      where key == "" ? Tone.Of(halfSteps) == 0 : Tone.Of(tune.Key.Tonic + halfSteps) == Tone.Read(key, out _)
                      let outside = tune.Steps.Count(step => step.Pitch + halfSteps < keys.From || step.Pitch + halfSteps > keys.To)
                      orderby outside, Math.Abs(halfSteps)
                      select tune.Up(halfSteps);
        var fitted = choices.First();
        return fitted with { Steps = [.. fitted.Steps.Select(step => step with { Pitch = step.Pitch < keys.From ? step.Pitch + 12 : step.Pitch > keys.To ? step.Pitch - 12 : step.Pitch })] };
    }

    private static IEnumerable<(int At, Note Note)> Left(string how, Tune tune)
    {
        var bar = tune.Meter.Bar;
        for (var i = 0; i < tune.Chords.Count; i++)
        {
            var (at, chord) = tune.Chords[i];
            var end = i + 1 < tune.Chords.Count ? tune.Chords[i + 1].At : tune.Length;
            var root = MiddleC - 12 + chord.Root - (chord.Root > 4 ? 12 : 0);
            var triad = chord.Steps.Order().Take(3).Select(step => root + step).ToArray();
            for (var from = at; from < end; from = from / bar * bar + bar)
            {
                var to = Math.Min(end, from / bar * bar + bar);
                switch (how)
                {
                    case "notes":
                        yield return (from, Key(root, to - from, 5));
                        break;
                    case "chords":
                        foreach (var note in Chord(from, to)) yield return note;
                        break;
                    case "halves":
                        var half = Half(tune.Meter);
                        for (var beat = from; beat < to; beat += half)
                            foreach (var note in Chord(beat, Math.Min(to, beat + half))) yield return note;
                        break;
                    case "broken":
                        var eighth = Score.Quarter / 2;
                        for (var (beat, n) = (from, 0); beat < to; beat += eighth, n++)
                        {
                            var tone = tune.Meter.BeatType == 8 || tune.Meter.Beats == 3 ? n % 6 is 0 ? 0 : n % 2 == 1 ? 1 : 2 : n % 4 switch { 0 => 0, 2 => 1, _ => 2 };
                            yield return (beat, Key(triad[tone], eighth, 5 - 2 * tone));
                        }
                        break;
                    case "octaves":
                        var pulse = tune.Meter.Beat * (tune.Meter.BeatType == 8 ? 3 : 1);
                        for (var (beat, n) = (from, 0); beat < to; beat += pulse, n++)
                            if (n == 0) yield return (beat, Key(root - 12, pulse, 5));
                            else foreach (var note in Chord(beat, Math.Min(to, beat + pulse))) yield return note;
                        break;
                }
            }

            IEnumerable<(int, Note)> Chord(int from, int to) => triad.Select((pitch, tone) => (from, Key(pitch, to - from, 5 - 2 * tone)));
        }

        static Note Key(int pitch, int length, int finger) => new(pitch, length) { Hand = 2, Finger = finger };

        static int Half(Meter meter) => meter switch { (4, 4) => 2 * Score.Quarter, (6, 8) => 3 * Score.Quarter / 2, _ => meter.Bar };
    }

    /// <summary>Fingers of the right hand: neighbouring keys for neighbouring fingers, and the thumb passes under when the hand runs out.</summary>
    private static int[] Fingers(IReadOnlyList<Step> steps)
    {
        var cost = new double[steps.Count, 6];
        var from = new int[steps.Count, 6];
        for (var i = 0; i < steps.Count; i++)
            for (var finger = 1; finger <= 5; finger++)
            {
                var best = i == 0 ? Math.Abs(finger - 3) * 0.01 : double.MaxValue;
                for (var before = 1; i > 0 && before <= 5; before++)
                {
                    var way = cost[i - 1, before] + Reach(WhiteSteps(steps[i].Pitch) - WhiteSteps(steps[i - 1].Pitch), before, finger);
                    if (way < best) (best, from[i, finger]) = (way, before);
                }
                cost[i, finger] = best + (finger is 1 or 5 && Tone.Name(steps[i].Pitch).Length > 1 ? 0.6 : 0);
            }

        var fingers = new int[steps.Count];
        var at = Enumerable.Range(1, 5).MinBy(finger => cost[steps.Count - 1, finger]);
        for (var i = steps.Count - 1; i >= 0; at = from[i, at], i--) fingers[i] = at;
        return fingers;
    }

    private static double Reach(int keys, int from, int to)
    {
        if (keys == 0) return from == to ? 0 : 1;
        var passes = keys > 0 && to == 1 && from is 2 or 3 or 4 || keys < 0 && from == 1 && to is 2 or 3 or 4;
        if (passes) return Math.Abs(keys) == 1 ? 1.2 : 4;
        if (Math.Sign(to - from) != Math.Sign(keys)) return 8;
        return Math.Abs(keys - (to - from)) * 0.7;
    }

    private static int WhiteSteps(int pitch) => pitch / 12 * 7 + Tone.Of(pitch) switch { 0 or 1 => 0, 2 or 3 => 1, 4 => 2, 5 or 6 => 3, 7 or 8 => 4, 9 or 10 => 5, _ => 6 };
}
