namespace Quenta.Compiler;

/// <summary>Arranges tunes for the piano. The plan's "left" describes the left hand.</summary>
public sealed class PianoSongs
{
    private const int MiddleC = 60;
    private const int LowestHeard = 28;

    public static Piece Make(Order order, Tune tune)
    {
        if (tune.IsSolo) return Solo(order, tune);
        tune = Fit(tune, order.Plan["key"], Keys(order.Plan));
        var right = tune.Steps.Zip(Fingers(tune.Steps), (step, finger) => (step.At, Note: new Note(step.Pitch, step.Length) { Hand = 1, Finger = finger }));
        var isMelodyOnly = order.Plan["left"] == "";
        var left = isMelodyOnly ? [] : LeftHand.Play(order.Plan["left"], tune);
        var symbols = tune.Chords.ToDictionary(chord => chord.At, chord => chord.Chord.Symbol);
        var onsets = right.Concat(left).GroupBy(sound => sound.At, sound => sound.Note).OrderBy(onset => onset.Key)
            .Select(onset => new Onset(onset.Key, [.. onset.OrderBy(note => note.Pitch)]) { Chord = isMelodyOnly ? "" : symbols.GetValueOrDefault(onset.Key, "") });
        var score = new Score(tune.Meter, tune.Tempo, [.. onsets], tune.Length) { PhraseEnds = tune.PhraseEnds };
        return new(order.Number, order.Level, order.Instrument, $"{tune.Composer} — {tune.Title}", Practice.Phrases(score, order.Drills))
        {
            // For beginners who play only the melody, soft chords play along.
            Rhythm = isMelodyOnly ? new(score with { Onsets = [.. LeftHand.Play("chords", tune).GroupBy(sound => sound.At, sound => sound.Note).Select(onset => new Onset(onset.Key, [.. onset]))] }, []) : null,
            IsSong = true,
            IsMinor = tune.Key.IsMinor,
            Name = tune.Name,
        };
    }

    /// <summary>The keys for the right hand: "60-67" is middle C to G.</summary>
    public static (int From, int To) Keys(Plan plan) => plan.Has("keys") ? Plan.Range(plan["keys"]) : (MiddleC, MiddleC + 24);

    // A tune stays in its own key, or goes up a fourth or a fifth if it doesn't fit. In the five-finger position that isn't enough,
    // so single notes outside are moved by an octave, as in books for beginners.
    private static Tune Fit(Tune tune, string key, (int From, int To) keys)
    {
        var choices = from halfSteps in Enumerable.Range(-24, 49)
                      where key == "" ? Tone.Of(halfSteps) is 0 or 5 or 7 : Tone.Of(tune.Key.Tonic + halfSteps) == Tone.Read(key, out _)
                      let outside = tune.Steps.Count(step => step.Pitch + halfSteps < keys.From || step.Pitch + halfSteps > keys.To)
                      orderby outside, key == "" && Tone.Of(halfSteps) != 0, Math.Abs(halfSteps)
                      select tune.Up(halfSteps);
        var fitted = choices.First();
        return fitted with { Steps = [.. fitted.Steps.Select(step => step with { Pitch = step.Pitch < keys.From ? step.Pitch + 12 : step.Pitch > keys.To ? step.Pitch - 12 : step.Pitch })] };
    }

    private static Piece Solo(Order order, Tune tune)
    {
        var onsets = Hand(1).Concat(Hand(2)).GroupBy(sound => sound.At, sound => sound.Note).OrderBy(onset => onset.Key).Select(onset => new Onset(onset.Key, [.. onset.OrderBy(note => note.Pitch)]));
        return new(order.Number, order.Level, order.Instrument, $"{tune.Composer} — {tune.Title}",
            Practice.Phrases(new(tune.Meter, tune.Tempo, [.. onsets], tune.Length) { PhraseEnds = tune.PhraseEnds }, order.Drills))
        {
            IsSong = true, IsMinor = tune.Key.IsMinor, Name = tune.Name,
        };

        IEnumerable<(int At, Note Note)> Hand(int number)
        {
            var chords = tune.Steps.Select(Heard).DistinctBy(step => (step.At, step.Pitch)).GroupBy(step => step.At).Select(chord => Hands([.. chord])[number - 1]).Where(chord => chord.Length > 0).ToArray();
            return chords.Zip(Repeats.Once(tune, chords, phrases => PianoFingering.Of(phrases, isLeft: number == 2)), (chord, fingers) => chord.Zip(fingers, (step, finger) => (step.At, new Note(step.Pitch, step.Length) { Hand = number, Finger = finger })))
                .SelectMany(notes => notes);
        }
    }

    // The lowest keys are hard to tell apart, so they are played an octave higher.
    private static Step Heard(Step step) => step.Pitch < LowestHeard ? step with { Pitch = step.Pitch + 12 } : step;

    // If a hand would have to reach farther than a tenth, the other one helps.
    private static Step[][] Hands(Step[] chord)
    {
        var right = chord.Where(step => step.Voice[0] != 'L').ToList();
        var left = chord.Except(right).ToList();
        for (; IsTooWide(right); right.RemoveAt(0)) left.Add(right[0]);
        for (; IsTooWide(left); left.RemoveAt(left.Count - 1)) right.Insert(0, left[^1]);
        return [[.. right], [.. left]];

        static bool IsTooWide(List<Step> hand) => hand.Count > 0 && hand[^1].Pitch - hand[0].Pitch > 16;
    }

    /// <summary>Fingers for the right hand: adjacent fingers for adjacent keys, and the thumb passes under when there are no fingers left.</summary>
    private static int[] Fingers(IReadOnlyList<Step> steps) =>
        [.. CheapestWay.Through([.. steps.Select(step => Enumerable.Range(1, 5).Select(finger => (Key: PianoFingering.Key(step.Pitch), Finger: finger, IsBlack: Tone.Name(step.Pitch).Length > 1)).ToArray())],
            key => key is { IsBlack: true, Finger: 1 or 5 } ? 0.6 : 0,
            (from, to) => PianoFingering.Reach(to.Key - from.Key, from.Finger, to.Finger)).Select(key => key.Finger)];
}
