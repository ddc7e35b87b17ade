/*
 * Plays pieces of the catalogue with simulated musicians, correctly and with deliberate mistakes,
 * and counts which notes the game accepts. Print builds a take for each combination of piece, font
 * and instrument and hands them to Play in parallel. Play sends each performance through a
 * simulated room, turns it into detection windows and lets the referee judge them against the
 * piece. The results go into one Tally per take, which are then summed by piece, instrument, room
 * and balance of the hands. Some columns count notes that were played, where a high share is good;
 * others count notes that weren't, where a low share is good.
 */
using MeltySynth;
using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Listen;

/// <summary>Measures how many played notes count in the game, and how many that weren't played.</summary>
internal static class GameSurvey
{
    /// <summary>
    /// Seconds of a piece that are used at most. Strokes must start less than Longest - 1 after the
    /// beginning, which leaves the last one a second to ring.
    /// </summary>
    private const double Longest = 25;

    /// <summary>Silence before the first note.</summary>
    private const double LeadIn = .7;

    /// <summary>The number of windows in which only the loudspeakers play: eight seconds.</summary>
    private const int Intro = 250;

    /// <summary>The number of windows in which the metronome counts in.</summary>
    private const int CountIn = 70;
    /// <summary>
    /// Factor for the samples of the count-in, which only the program's own output contains in the
    /// test with headphones.
    /// </summary>
    private const float ClickVolume = .3f;

    /// <summary>Seconds of television. Each take uses a part of it.</summary>
    private const int Programme = 300;

    /// <summary>
    /// A program number that also marks the piano parts: a part whose Sounds equals it gets a
    /// balance between the hands.
    /// </summary>
    private const int Piano = 0;
    private const int RightHand = 1;

    /// <summary>How much louder pianists play with the left hand, in steps of MIDI velocity.</summary>
    private static readonly int[] Balances = [-20, -10, 0, 10, 20];

    /// <summary>The distances of wrong keys from the right ones, in half steps. Most fingers land on a neighbor.</summary>
    private static readonly int[] Slips = [1, -2, 2, -1, 4, 1, -1, -3, 2, -2, 7, 1, -5];

    /// <summary>
    /// The order here is the order of the report. The key of a piece is built from its number, and
    /// a number that the catalogue lacks ends the survey with an exception.
    /// </summary>
    public static readonly Part[] Parts =
    [
        new("guitar", 25, [24, 25, 26, 27, 28, 29], [86, 93, 539, 544, 461, 597, 471, 307]),
        new("chords", 25, [24, 25, 26, 27], [530, 532, 428, 302, 300, 476]),
        new("power", 25, [24, 25, 26, 27, 29, 30], [531]),
        new("piano", Piano, [0, 1, 2], [2111, 2118, 2125, 2151, 2165, 2172, 2178, 2126, 2127, 2627]),
        new("octaves", Piano, [0, 1, 2], [2117, 2273, 2275, 2276, 2277, 2279, 2309, 2311, 2313, 2332]),
    ];

    /// <param name="fonts">Sound fonts. Each one plays every piece.</param>
    /// <param name="talks">Recordings of anything but music.</param>
    /// <param name="parts">The names of the parts to measure; empty for all.</param>
    public static void Print(SoundFont[] fonts, AudioClip[] talks, string[] parts)
    {
        var catalogue = Catalogue.Read();
        var voices = talks.Select(talk => talk.ToMono(AudioController.sampleRate)).ToArray();
        // Without talks there is no television either. Play then skips both columns, and they show
        // a dash.
        var television = voices.Length == 0 ? [] : Television.Play(fonts[0], voices, Programme, new Random(1));
        Console.WriteLine($"{"percent of the notes that counted",-42}{string.Concat(Tally.Columns.Select(column => $"{column,11}"))}{"median",11}");
        foreach (var part in Parts.Where(part => parts.Length == 0 || parts.Contains(part.Name)))
        {
            var takes = from number in part.Pieces
                        from font in fonts
                        from program in part.Programs
                        select (number, font, program);
            // The index is given before the work is spread over threads. It chooses the room,
            // balance and pedal and seeds the chance, so a take doesn't depend on which thread
            // runs first. Another font or piece shifts the indices of later takes.
            var tallies = takes.Index().AsParallel().Select(each =>
            {
                var (number, font, program) = each.Item;
                var piece = catalogue.Annotations[$"song.{number}.annotation.0"].Inline;
                // A piece without a rhythm track is its own accompaniment.
                var accompaniment = catalogue.Annotations.GetValueOrDefault(APIClient.getRhythmTrackId($"song.{number}.annotation.0"))?.Inline ?? piece;
                var room = Room.All[each.Index % Room.All.Length];
                int? louder = part.Sounds == Piano ? Balances[each.Index % Balances.Length] : null;
                var tally = Play(piece, accompaniment, new Musician(font, program, hasPedal: each.Index % 2 == 1, louder: louder), new Musician(fonts[0], part.Sounds, isMachine: true), room, voices, television, each.Index);
                return (Piece: piece.DisplayName, Instrument: $"{font.Info.BankName}, {program}", Room: room.Name, Louder: louder, Tally: tally);
            }).ToArray();
            var hands = tallies.Where(each => each.Louder is not null).GroupBy(each => $"left hand {each.Louder:+0;-0;0}");
            // Each take is counted once in each kind of group, so the groups overlap and their
            // shares can't be added up.
            foreach (var group in tallies.GroupBy(each => each.Piece).Concat(tallies.GroupBy(each => each.Instrument)).Concat(tallies.GroupBy(each => each.Room)).Concat(hands))
                Print("  " + group.Key, group.Select(each => each.Tally));
            Print(part.Name, tallies.Select(each => each.Tally));
        }
    }

    private static Tally Play(MusicSheet piece, MusicSheet accompaniment, Musician musician, Musician machine, Room room, float[][] voices, float[] television, int seed)
    {
        // Verdicts are paired with these notes by position, here and in all the tests below. The
        // strokes that are kept must therefore cover the first notes of the list, and asked is
        // their number.
        var notes = Referee.NotesOf(piece);
        var begin = notes[0].startPosition / Referee.UnitsPerSecond - LeadIn;
        var strokes = StrokesOf(notes);
        var asked = strokes.Sum(stroke => stroke.Length);
        // With the first note at 2 s, begin is 1.3 s. A last stroke at 11.3 s is then 10 s into
        // the take, which lasts 11 s.
        var seconds = strokes[^1][0].startPosition / Referee.UnitsPerSecond - begin + 1;
        // The performances below draw from this one sequence in turn, so a test that is added,
        // skipped or moved changes the chance of those after it.
        var random = new Random(seed);
        var tally = new Tally();

        var played = musician.Play(strokes, begin, seconds, random);
        var verdicts = Judge(played.Recording)[..asked];
        tally.Add("played", verdicts.Count(verdict => verdict.Counts), asked);
        tally.Add("great", verdicts.Count(verdict => verdict.Timing == NotePlayedTiming.Great), asked);
        tally.Delays.AddRange(verdicts.Zip(notes).Where(each => each.First.Counts).Select(each => each.First.At - played.Times[each.Second]));

        // Leaves out the strokes 4, 9, 14 and so on. A note that counts but has no time in Times
        // was never played.
        var kept = strokes.Where((_, i) => i % 5 != 4).ToArray();
        var times = musician.Play(kept, begin, seconds, random);
        verdicts = Judge(times.Recording)[..asked];
        tally.Add("left out", verdicts.Zip(notes).Count(each => each.First.Counts && !times.Times.ContainsKey(each.Second)), asked - times.Times.Count);

        // One hand forgets some of the notes that both play together. The other hand's notes count.
        var together = strokes.Where(stroke => stroke.Any(note => note.handNumber != stroke[0].handNumber)).Where((_, i) => i % 3 == 2).ToArray();
        if (together.Length > 0)
        {
            // The even ones of these strokes keep only the notes of hand 1, the odd ones those of
            // hand 2. Arrays are compared by reference, so IndexOf finds the very same stroke and
            // not one with equal notes.
            var forgetful = strokes.Select(stroke => together.IndexOf(stroke) is >= 0 and var i ? [.. stroke.Where(note => note.handNumber == 1 + i % 2)] : stroke).ToArray();
            var single = musician.Play(forgetful, begin, seconds, random);
            var ofTogether = Judge(single.Recording)[..asked].Zip(notes).Where(each => together.Any(stroke => stroke.Contains(each.Second))).ToLookup(each => single.Times.ContainsKey(each.Second), each => each.First.Counts);
            tally.Add("one hand", ofTogether[true].Count(counts => counts), ofTogether[true].Count());
            tally.Add("other's", ofTogether[false].Count(counts => counts), ofTogether[false].Count());
        }

        // A chord is due twice in a row, and the second time another one is played.
        var again = strokes.Index().Skip(1).Where(each => Pitches(each.Item).SetEquals(Pitches(strokes[each.Index - 1]))).Select(each => each.Item).Where((_, i) => i % 2 == 0).ToArray();
        // Of four equal chords in a row, the last three repeat their predecessor, and the second
        // and the fourth are replaced. The correct chord is thus still heard in between.
        if (again.Length > 0)
        {
            // 7 half steps up and 5 down lead to the same note names, an octave apart. The chord
            // 40, 47, 52 becomes 47, 54, 59, so 47 is still heard and only 40 and 52 are missing.
            var mistaken = strokes.Select(stroke => again.Contains(stroke) ? Moved(stroke, again.IndexOf(stroke) % 2 == 0 ? 7 : -5) : stroke).ToArray();
            var wrong = musician.Play(mistaken, begin, seconds, random);
            // Both chords may share notes.
            var missing = again.SelectMany(stroke => stroke.Where(note => !Pitches(mistaken[strokes.IndexOf(stroke)]).Contains(note.pitchNumber))).ToArray();
            tally.Add("not again", Judge(wrong.Recording)[..asked].Zip(notes).Count(each => each.First.Counts && missing.Contains(each.Second)), missing.Length);
        }

        tally.Add("random", Judge(musician.Play(Others(strokes, random), begin, seconds, random).Recording)[..asked].Count(verdict => verdict.Counts), asked);

        if (voices.Length > 0)
        {
            tally.Add("talk", Overhear(voices[seed % voices.Length], 0), asked);
            // The start is drawn so that the whole take fits into the television. A separate
            // Random keeps this draw from shifting the sequence of the other tests.
            tally.Add("TV", Overhear(television, new Random(seed).Next(television.Length - (int)(seconds * AudioController.sampleRate))), asked);
        }

        // The loudspeakers play the piece after an intro, and the microphone receives it slightly later.
        var music = machine.Play(StrokesOf(Referee.NotesOf(accompaniment)), begin, seconds, random).Recording.ToMono(AudioController.sampleRate);
        // The delay is from 20 to 200 milliseconds, in samples. The loudness below lies between
        // 10^-.3 and 10^-1.5, which is about .5 to .03 of the music's level.
        var late = random.Next(AudioController.sampleRate / 50, AudioController.sampleRate / 5);
        var loudness = (float)Math.Pow(10, -.3 - 1.2 * random.NextDouble());
        tally.Add("itself", Hear(music), asked);
        tally.Add("with it", Hear([.. played.Recording.ToMono(AudioController.sampleRate).Zip(music, (mine, its) => mine + loudness * its)], loudness), asked);

        // The same with headphones: the program plays, but the microphone only receives the player.
        float[] clicks = [.. machine.Play([], begin, seconds, random).Recording.ToMono(AudioController.sampleRate).Take(CountIn * AudioController.StepLength).Select(sample => ClickVolume * sample)];
        // The microphone gets silence while the metronome counts in. The windows of that time are
        // cut off afterwards, so that the first one judged belongs to begin.
        var alone = room.Record([.. new float[clicks.Length], .. played.Recording.ToMono(AudioController.sampleRate)], seed);
        tally.Add("phones", Referee.Judge(piece, begin, Hearing.Windows(alone, [.. clicks, .. music, .. new float[late]])[CountIn..])[..asked].Count(verdict => verdict.Counts), asked);

        // A guitarist strikes only the lowest string of each chord.
        if (!piece.Instrument.Contains("piano") && strokes.Any(stroke => stroke.Length > 1))
        {
            // The other notes of a chord are due but not struck, so each one that counts is an
            // error.
            var lowest = musician.Play([.. strokes.Select(stroke => new[] { stroke.MinBy(note => note.pitchNumber)! })], begin, seconds, random);
            tally.Add("one string", Judge(lowest.Recording)[..asked].Zip(notes).Count(each => each.First.Counts && !lowest.Times.ContainsKey(each.Second)), asked - lowest.Times.Count);
        }

        // Where the right hand plays the same as the left hand, one or more octaves higher, one of them strikes wrong keys in every second stroke.
        var alike = strokes.Where(IsInOctaves).Where((_, i) => i % 2 == 0).ToArray();
        Slip("slips", "beside", IsRight);
        Slip("left slips", "beside it", note => !IsRight(note));
        return tally;

        // Notes with exactly the same start form a stroke. Begin is that of the piece, so an
        // accompaniment loses what it plays up to then.
        NoteObject[][] StrokesOf(NoteObject[] all) =>
            [.. all.GroupBy(note => note.startPosition).Where(stroke => stroke.Key / Referee.UnitsPerSecond - begin is > 0 and < Longest - 1).Select(stroke => stroke.ToArray())];

        // Counts the notes accepted while the loudspeakers play. The program's own sound is passed
        // along, moved ahead by late samples and filled up with silence, so the microphone lags
        // behind it. Volume must be the level of the music in the sound, or the intro would be
        // louder or softer than what follows.
        int Hear(float[] sound, float volume = 1)
        {
            // Repeat a short piece.
            var intro = Enumerable.Range(0, Intro * AudioController.StepLength).Select(i => music[i % music.Length]).ToArray();
            var heard = room.Record([.. intro.Select(sample => volume * sample), .. sound], seed);
            var windows = Hearing.Windows(heard, [.. intro.Concat(music).Skip(late), .. new float[late]]);
            return Referee.Judge(piece, begin, windows[Intro..])[..asked].Count(verdict => verdict.Counts);
        }

        int Overhear(float[] others, int from) =>
            Listen([.. others.Skip(from).Take((int)(seconds * AudioController.sampleRate))])[..asked].Count(verdict => verdict.Counts);

        void Slip(string wrong, string beside, Func<NoteObject, bool> slips)
        {
            // Only the hand chosen by slips is moved. If the left hand has 48 and 52 and the right
            // hand moves from 60 and 64 up by 4, it strikes 64 and 68. The 64 is still heard, so
            // only 60 is missed.
            var slipped = strokes.Select(stroke => alike.IndexOf(stroke) is >= 0 and var i ? Slipped(stroke, slips, Slips[i % Slips.Length]) : stroke).ToArray();
            var missed = alike.SelectMany(stroke => stroke.Where(note => slips(note) && !Pitches(slipped[strokes.IndexOf(stroke)]).Contains(note.pitchNumber))).ToHashSet();
            // Returns before anything is played, so the two columns show a dash and no chance is
            // used up.
            if (missed.Count == 0) return;
            var right = alike.SelectMany(stroke => stroke.Where(note => !slips(note))).ToHashSet();
            var counted = Judge(musician.Play(slipped, begin, seconds, random).Recording)[..asked].Zip(notes).Where(each => each.First.Counts).Select(each => each.Second).ToArray();
            tally.Add(wrong, counted.Count(missed.Contains), missed.Count);
            tally.Add(beside, counted.Count(right.Contains), right.Count);
        }

        Verdict[] Judge(AudioClip recording) => Listen(recording.ToMono(AudioController.sampleRate));

        Verdict[] Listen(float[] samples) => Referee.Judge(piece, begin, Hearing.Windows(room.Record(samples, seed)));
    }

    private static HashSet<int> Pitches(NoteObject[] stroke) => [.. stroke.Select(note => note.pitchNumber)];

    private static NoteObject[] Moved(NoteObject[] stroke, int steps) => [.. stroke.Select(note => Changed(note, note.pitchNumber + steps))];

    private static bool IsRight(NoteObject note) => note.handNumber == RightHand;

    /// <summary>
    /// Both hands must play, and each right note needs a left one 12, 24 or more whole octaves
    /// below. With 48 on the left, 60 and 72 fit, but 67 is 19 half steps away and doesn't. Left
    /// notes may lack a partner.
    /// </summary>
    private static bool IsInOctaves(NoteObject[] stroke)
    {
        var left = stroke.Where(note => !IsRight(note)).ToArray();
        return left.Length > 0 && left.Length < stroke.Length
            && stroke.Where(IsRight).All(note => left.Any(other => other.pitchNumber < note.pitchNumber && (note.pitchNumber - other.pitchNumber) % 12 == 0));
    }

    private static NoteObject[] Slipped(NoteObject[] stroke, Func<NoteObject, bool> slips, int steps) => [.. stroke.Select(note => slips(note) ? Changed(note, note.pitchNumber + steps) : note)];

    /// <summary>
    /// Makes a new note, because the original must keep its pitch: the piece is still judged by it.
    /// </summary>
    private static NoteObject Changed(NoteObject note, int pitch) =>
        new() { position = note.position, size = note.size, stringNumber = note.stringNumber, handNumber = note.handNumber, noteIndex = note.noteIndex, pitchNumber = pitch };

    /// <summary>The same rhythm with other notes from the same range.</summary>
    private static NoteObject[][] Others(NoteObject[][] strokes, Random random)
    {
        var pitches = strokes.SelectMany(stroke => stroke).Select(note => note.pitchNumber).ToArray();
        // The range spans at least an octave, so that a piece on few pitches leaves others to
        // choose from: 60 to 64 becomes 60 to 72.
        var (lowest, highest) = (pitches.Min(), Math.Max(pitches.Max(), pitches.Min() + 12));
        return
        [
            .. strokes.Select(stroke => stroke.Select(note =>
                Changed(note, Enumerable.Repeat(0, 100).Select(_ => random.Next(lowest, highest + 1)).First(pitch => !stroke.Any(other => other.pitchNumber == pitch)))).ToArray()),
        ];
    }

    private static void Print(string name, IEnumerable<Tally> tallies)
    {
        var all = tallies.ToArray();
        var delays = all.SelectMany(tally => tally.Delays).Order().ToArray();
        // The median is the upper of the two middle delays when their number is even, and 0 when
        // nothing counted.
        Console.WriteLine($"{(name.Length > 40 ? name[..40] : name),-42}{string.Concat(Tally.Columns.Select(column => $"{Percent(column),11:0.0}"))}{1000 * delays.ElementAtOrDefault(delays.Length / 2),7:0} ms");

        // Sums before dividing, so long pieces weigh more: 90 of 100 and 10 of 20 give 83.3, not
        // 70.
        string Percent(string column) => all.Sum(tally => tally[column].Asked) is > 0 and var asked ? $"{100.0 * all.Sum(tally => tally[column].Counted) / asked:0.0}" : "-";
    }

    /// <summary>Pieces for some instruments of a font.</summary>
    /// <param name="Sounds">The instrument with which the game itself plays the pieces.</param>
    /// <param name="Programs">The players' instruments.</param>
    /// <param name="Pieces">The numbers of the pieces in the catalogue.</param>
    internal sealed record Part(string Name, int Sounds, int[] Programs, int[] Pieces);

    private sealed class Tally
    {
        /// <summary>
        /// The order of the printed columns. A name given to Add must be in this list, or its
        /// result isn't shown.
        /// </summary>
        public static readonly string[] Columns = ["played", "great", "left out", "one hand", "other's", "not again", "random", "talk", "TV", "itself", "with it", "phones", "one string", "slips", "beside", "left slips", "beside it"];

        private readonly Dictionary<string, (int Counted, int Asked)> _shares = [];

        /// <summary>Seconds from each stroke until it counted.</summary>
        public List<double> Delays { get; } = [];

        /// <summary>
        /// A column that a take didn't measure gives 0 of 0 and so doesn't affect the sums.
        /// </summary>
        public (int Counted, int Asked) this[string column] => _shares.GetValueOrDefault(column);

        /// <summary>
        /// A second call for the same column replaces the first result instead of adding to it.
        /// </summary>
        public void Add(string column, int counted, int asked) => _shares[column] = (counted, asked);
    }
}
