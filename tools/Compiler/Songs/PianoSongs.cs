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
        var right = Fingered(tune.Steps.Select(step => (step.At, new Note(step.Pitch, step.Length) { Hand = 1 })), isLeft: false);
        var isMelodyOnly = order.Plan["left"] == "";
        var left = isMelodyOnly ? [] : LeftHand.Play(order.Plan["left"], tune);
        // Chords always have the same fingers, but those of single notes depend on the way.
        if (order.Plan["left"] == "notes") left = Fingered(left, isLeft: true);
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
            Practice.Phrases(new(tune.Meter, tune.Tempo, [.. onsets], tune.Length) { PhraseEnds = tune.PhraseEnds }, order.Drills, tune.DaCapo))
        {
            IsSong = true, IsMinor = tune.Key.IsMinor, Name = tune.Name,
        };

        IEnumerable<(int At, Note Note)> Hand(int number)
        {
            var steps = tune.Steps.Select(Heard).DistinctBy(step => (step.At, step.Pitch)).GroupBy(step => step.At).SelectMany(chord => Hands([.. chord])[number - 1]);
            return Fingered(steps.Select(step => (step.At, new Note(step.Pitch, step.Length) { Hand = number })), isLeft: number == 2);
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

    private static IEnumerable<(int At, Note Note)> Fingered(IEnumerable<(int At, Note Note)> hand, bool isLeft)
    {
        var chords = hand.GroupBy(sound => sound.At, (_, sounds) => sounds.OrderBy(sound => sound.Note.Pitch).ToArray()).ToArray();
        var steps = chords.Select(chord => chord.Select(sound => new Step(sound.At, sound.Note.Length, sound.Note.Pitch)).ToArray()).ToArray();
        return chords.Zip(PianoFingering.Of(steps, isLeft), (chord, fingers) => chord.Zip(fingers, (sound, finger) => (sound.At, sound.Note with { Finger = finger }))).SelectMany(notes => notes);
    }
}
