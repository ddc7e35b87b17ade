/*
 * Turns a tune into a guitar piece: a part to play, a second part and drums. Tunes marked as solo
 * go straight to Solo, without a change of key. For the others, Fit picks the key first, and then
 * the melody and the chords are both built from the transposed tune, so they agree. The plan
 * decides which of the two is played and which accompanies. Chords turns the plan's rhythm into a
 * strum pattern and a way to find shapes, and leaves the strokes to Accompaniment.
 */
namespace Quenta.Compiler;

/// <summary>Arranges tunes for the guitar: melody, chords, drums.</summary>
public sealed class GuitarSongs(ChordBook book, Grooves grooves, Styles styles)
{
    // The difficulty of each key, by half steps from C; a minor key counts as its relative major.
    private static readonly double[] KeyCost = [0, 4, 0.6, 4, 0.8, 1.2, 5, 0.1, 5, 0.6, 3, 4];

    public Piece Make(Order order, Tune tune)
    {
        if (tune.IsSolo) return Solo(order, tune);
        var place = order.Plan.Place("melody", new(0, 4));
        // Must come before the fingering and the chords, which read the transposed steps and
        // chords. Throws if no key fits.
        tune = Fit(tune, place, order.Plan["key"]);
        // One note per step, in the same order: notes[i] belongs to tune.Steps[i], and both
        // branches below rely on that.
        var notes = Fingering.Of(tune.Steps, place);
        var isFingerstyle = order.Plan["style"] == "fingerstyle";
        // Strokes are marked from level 4 on, the same limit at which Playstyle below changes from
        // finger to plectrum.
        var melody = isFingerstyle
            ? new Fingerstyle(book, order.IsVirtual).Set(tune, notes)
            : new(tune.Meter, tune.Tempo, [.. tune.Steps.Select((step, i) => new Onset(step.At, [notes[i]]) { Stroke = order.Level < 4 ? Stroke.None : Pick(step) })], tune.Length) { PhraseEnds = tune.PhraseEnds };
        // Practice.Phrases cuts drills at the phrase ends, and the chords may need drills in
        // either role.
        var chords = Chords(order, tune) with { PhraseEnds = tune.PhraseEnds };
        // In some songs the player plays the chords; then the melody is the accompaniment.
        var (played, other) = order.Plan["play"] == "chords" ? (chords, melody) : (melody, chords);
        // Joins an existing remark in parentheses: "Air (easy)" becomes "Air (easy, fingerstyle)",
        // and "Air" becomes "Air (fingerstyle)".
        var name = !isFingerstyle ? tune.Title : tune.Title.EndsWith(')') ? $"{tune.Title[..^1]}, fingerstyle)" : $"{tune.Title} (fingerstyle)";
        // The second part gets drills of its own only if the order has chords; otherwise it just
        // plays along, and fingerstyle, which has its own bass, goes without. Drums named in the
        // plan replace those of the style, and an empty name means none.
        return new(order.Number, order.Level, order.Instrument, $"{tune.Composer} — {name}", Practice.Phrases(played, order.Drills))
        {
            Rhythm = order.HasChords ? Practice.Phrases(other) : isFingerstyle ? null : new(other, []),
            Drums = isFingerstyle || (order.Plan.Has("drums") ? order.Plan["drums"] : styles.Of(tune).Drums) is not { Length: > 0 } drums ? null
                : grooves.Play(drums, tune.Meter, tune.Length / tune.Meter.Bar, tune.Tempo, Turns(tune)),
            IsSong = true,
            IsMinor = tune.Key.IsMinor,
            Playstyle = isFingerstyle || order.Level < 4 ? "finger" : "plectrum",
            Name = tune.Name,
        };
    }

    /// <summary>
    /// The score stays whole, but with a da capo the drills cover only the music before the
    /// beginning returns.
    /// </summary>
    private static Piece Solo(Order order, Tune tune) =>
        new(order.Number, order.Level, order.Instrument, $"{tune.Composer} — {tune.Title}", Practice.Phrases(GuitarSolos.Set(tune), order.Drills, tune.DaCapo))
        {
            IsSong = true, IsMinor = tune.Key.IsMinor, Playstyle = "finger", Name = tune.Name,
        };

    /// <summary>Transposes a tune to the key that is easiest on this part of the neck.</summary>
    private static Tune Fit(Tune tune, Place place, string key)
    {
        var pitches = tune.Steps.Select(step => step.Pitch).Distinct().ToArray();
        // Tries shifts from 36 half steps down to 23 up, and keeps those where each pitch has a
        // spot in this place. The cost is that of the key plus 0.1 for each half step between the
        // average pitch and 63, so ten half steps weigh as much as one point in KeyCost. A minor
        // counts as C: 9 + 3 is 12, which wraps to 0. If the plan names a key, only octaves of it
        // remain, and the distance alone decides.
        var choices = from halfSteps in Enumerable.Range(-36, 60)
                      where pitches.All(pitch => place.Spots(pitch + halfSteps).Any())
                      let tonic = Tone.Of(tune.Key.Tonic + halfSteps)
                      where key == "" || Tone.Read(key, out _) == tonic
                      let major = Tone.Of(tonic + tune.Key.Kind switch { "minor" => 3, "dorian" => -2, _ => 0 })
                      orderby KeyCost[major] + Math.Abs(tune.Steps.Average(step => step.Pitch) + halfSteps - 63) * 0.1
                      select halfSteps;
        return choices.Any() ? tune.Up(choices.First())
            : throw new FormatException($"{tune.Title} doesn't fit on frets {place.LowFret} to {place.HighFret} of strings {place.FirstString} to {place.LastString}.");
    }

    /// <summary>Downstrokes on the beat, upstrokes between the beats.</summary>
    public static Stroke Pick(Step step) => step.At % Score.Quarter == 0 || step.Length < Score.Quarter / 2 && step.At % (Score.Quarter / 2) == 0 ? Stroke.Down : Stroke.Up;

    private Score Chords(Order order, Tune tune)
    {
        var place = order.Plan.Place("bass", new(0, 3, 4, 6));
        // True if the player strums these chords, not the band. It then drops sevenths at low
        // levels, picks the default pattern and turns off the style's special bars.
        var isPlayed = order.HasChords || order.Plan["play"] == "chords";
        var style = styles.Of(tune);
        // Beginners play chords without the seventh.
        var chords = isPlayed && order.Level < 6 ? tune.Chords.Select(chord => (chord.At, chord.Chord.Kind == "7" ? As(chord.Chord, "") : chord.Chord)).ToArray() : tune.Chords;
        // The patterns here are defaults, because Play prefers the plan's own strum. Power chords
        // and thirds replace the chord itself, so they pass a function for the symbol too;
        // otherwise the shown name wouldn't match the shape.
        return order.Plan["rhythm"] switch
        {
            "bass" => Play(Held(tune.Meter), chord => [Bass(chord, place)]),
            "power" => Play(Held(tune.Meter), chord => book.Shape(As(chord, "5")), chord => As(chord, "5").Symbol),
            "thirds" => Play(Held(tune.Meter), chord => book.Shape(As(chord, "3")), chord => As(chord, "3").Symbol),
            "barred" => Play(Strummed(tune.Meter, order.IsVirtual), book.BarredNear(chords[0].Chord)),
            "open" => Play(Held(tune.Meter), book.Shape),
            "strummed" => Play(Strummed(tune.Meter, order.IsVirtual), book.Shape),
            _ => Play(isPlayed ? Strummed(tune.Meter, order.IsVirtual) : style.Bar, book.Shape),
        };

        Score Play(string pattern, Func<Chord, IReadOnlyList<Stop>> shape, Func<Chord, string>? symbol = null)
        {
            var player = new Accompaniment(tune.Meter, order.Plan["strum"] is { Length: > 0 } own ? own : pattern, shape)
            {
                // The style's turn is used only when the style also chose the pattern. If the
                // player strums, or the plan sets a rhythm or strum, the set of bars is empty.
                IsVirtual = order.IsVirtual && isPlayed,
                Ends = true,
                Key = tune.Key,
                Mute = order.Plan.Has("muted") ? Mute.Palm : Mute.None,
                Turn = isPlayed || order.Plan["rhythm"] != "" || order.Plan["strum"] != "" ? (pattern, new HashSet<int>()) : (style.Turn, Turns(tune)),
            };
            return player.Play(chords, tune.Length, tune.Tempo, symbol);
        }
    }

    // The last bars of phrases, where the band announces a new one; none for phrases of a bar or two.
    private static HashSet<int> Turns(Tune tune) =>
        [.. tune.PhraseEnds.Where((end, i) => end < tune.Length && end - (i == 0 ? 0 : tune.PhraseEnds[i - 1]) > 3 * tune.Meter.Bar).Select(end => (end - 1) / tune.Meter.Bar)];

    /// <summary>
    /// Keeps only the root, so the old kind is lost: D7 becomes D with "" and D5 with "5".
    /// </summary>
    private static Chord As(Chord chord, string kind) => Chord.Parse(Tone.Name(chord.Root) + kind);

    /// <summary>The chord's root if it is available here, otherwise its fifth or third.</summary>
    private static Stop Bass(Chord chord, Place place)
    {
        // The order of the steps is the order of preference: root, fifth, then the minor or major
        // third. For A minor that is A, E, C. Fingers repeat every three frets: frets 1 to 3 get
        // fingers 1 to 3, fret 4 gets 1 again, and an open string gets 0.
        var spots = from step in new[] { 0, 7, chord.Steps.Contains(3) ? 3 : 4 }
                    from pitch in place.Pitches
                    where Tone.Of(pitch - chord.Root) == step
                    from spot in place.Spots(pitch)
                    select new Stop(spot.String, spot.Fret, spot.Fret == 0 ? 0 : (spot.Fret - 1) % 3 + 1);
        // Throws if the place has none of the three tones.
        return spots.First();
    }

    // One or two strokes per bar.
    private static string Held(Meter meter) => meter switch { (4, 4) => "D...D...", (3, 4) => "D.....", (2, 4) => "D...", (6, 8) => "D..D..", _ => "D.." };

    /// <summary>
    /// One character per eighth, so 4/4 needs eight, and 3/4 and 6/8 both need six, grouped in twos
    /// or threes.
    /// </summary>
    private static string Strummed(Meter meter, bool isVirtual) => meter switch
    {
        (4, 4) => isVirtual ? "B.D.b.D." : "D.DU.UDU",
        (3, 4) => isVirtual ? "B.D.D." : "D.DUDU",
        (2, 4) => isVirtual ? "B.D." : "D.DU",
        (6, 8) => isVirtual ? "B.DB.D" : "D.DD.U",
        _ => "D..",
    };
}
