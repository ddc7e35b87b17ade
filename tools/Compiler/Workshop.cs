namespace Quenta.Compiler;

/// <summary>Makes a piece for every order.</summary>
public static class Workshop
{
    public static Piece Make(Order order) => order.Family switch
    {
        "drum loop" => new(order.Number, 0, "guitar", "Drums", new(Drums(order), [])),
        "rhythm riff" => Riff(order),
        _ => Song(order),
    };

    private static Piece Song(Order order)
    {
        var dice = new Dice(order.Number);
        var isPiano = order.Instrument != "guitar";
        var level = Math.Max(1, order.Level);
        var scale = Scale.Parse(dice.Pick<string>(isPiano ? ["C", "G"] : level < 4 ? ["C", "G", "A minor"] : ["C", "G", "D", "A minor", "E minor"]));
        var place = level switch
        {
            1 => new Place(0, 3, 1, 1),
            2 => new Place(0, 3, 1, 2),
            3 => new Place(0, 4, 1, 3),
            _ => new Place(0, 4),
        };
        var pitches = isPiano ? Enumerable.Range(60, Math.Min(24, 4 + level * 3)) : place.Pitches;
        var outline = new Outline(Meter.Common, scale)
        {
            Pitches = [.. pitches.Where(scale.Has)],
            Rhythms = level < 3 ? ["4 4 4 4", "4 4 8", "8 4 4"] : ["4 4 4 4", "4 2 2 4 4", "6 2 4 4", "2 2 4 4 4", "4 4 8"],
            Form = order.Family == "song" ? "aAbA" : "a",
        };
        string[] degrees = scale.IsMinor ? ["i", "iv", "i", "v", "i", "iv", "v", "i", "iv", "i", "VI", "v", "i", "iv", "v", "i"] : ["I", "IV", "I", "V", "I", "IV", "V", "I", "IV", "I", "ii", "V", "I", "IV", "V", "I"];
        var chords = degrees.Select(degree => Degree(scale, degree)).ToArray();
        var line = new Composer(dice, outline).Melody(chords);
        var notes = isPiano ? [.. line.Select(step => new Note(step.Pitch, step.Length) { Hand = 1 })] : Fingering.Of(line, place);
        var score = new Score(Meter.Common, 60 + 10 * Math.Min(level, 6), [.. line.Zip(notes, (step, note) => new Onset(step.At, [note]))], outline.Form.Length * 4 * Meter.Common.Bar);
        var bars = order.Drills > 4 ? 1 : 2;
        var drills = Enumerable.Range(1, order.Drills).Select(i => score.Cut(0, Math.Min(i * bars, score.Bars) * Meter.Common.Bar)).ToArray();
        var rhythm = order.NeedsChords ? Strum(chords, score.Tempo) : null;
        return new(order.Number, order.Level, order.Instrument, order.Title == "" ? $"Quenta — Study {order.Number}" : order.Title, new(score, drills))
        {
            Rhythm = rhythm is null ? null : new(rhythm, [rhythm.Cut(0, 4 * Meter.Common.Bar)]),
            IsSong = order.Family == "song",
            IsMinor = scale.IsMinor,
            Playstyle = isPiano ? "" : "plectrum",
        };
    }

    private static Piece Riff(Order order)
    {
        var dice = new Dice(order.Number);
        var chords = dice.Pick<string[]>([["E5", "A5"], ["A5", "D5"], ["E5", "G5"], ["A5", "C5"]]).Select(Chord.Parse).ToArray();
        var score = Strum(chords, 90);
        return new(order.Number, order.Level, order.Instrument, $"Riff {order.Number}", new(score, [score])) { Rhythm = new(score, [score]), Playstyle = "plectrum" };
    }

    private static Score Strum(Chord[] chords, int tempo) => new(Meter.Common, tempo, [.. chords.SelectMany((chord, bar) => new[] { 0, 960 }.Select(at =>
    {
        var @string = chord.Root is >= 4 and <= 8 ? 6 : 5;
        var fret = Tone.Of(chord.Root - Neck.Pitch(@string, 0));
        return new Onset(bar * Meter.Common.Bar + at, [Neck.Note(@string, fret, 960, 1), Neck.Note(@string - 1, fret + 2, 960, 3)]) { Chord = chord.Symbol, Stroke = Stroke.Down };
    }))], chords.Length * Meter.Common.Bar);

    private static Score Drums(Order order) => new(Meter.Common, 90, [.. Enumerable.Range(0, 8).Select(i =>
        new Onset(i * 240, [new(42, 240), .. i % 4 == 0 ? [new Note(36, 240)] : i % 4 == 2 ? [new Note(38, 240)] : Array.Empty<Note>()]))], Meter.Common.Bar);

    private static Chord Degree(Scale scale, string degree)
    {
        var step = Array.IndexOf(["i", "ii", "iii", "iv", "v", "vi", "vii"], degree.ToLowerInvariant());
        return Chord.Parse(Tone.Name(scale.Tonic + scale.Steps[step]) + (char.IsLower(degree[0]) ? "m" : ""));
    }
}
