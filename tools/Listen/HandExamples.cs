/*
 * Builds labelled examples of whether each hand played its part of a stroke, by rendering piano
 * pieces with randomly omitted hands and running the detector on the sound. Collect picks the
 * pieces and passes each pair of piece and sound font to Take, with its index as seed. Take
 * decides what is left out, has the rest performed and recorded, then matches the detector's
 * windows to the strokes that were due.
 */
using MeltySynth;
using Quenta.Audio;
using Quenta.Content;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Listen;

/// <summary>Collects examples for <see cref="VoterTraining"/>, from pianists who often forget what one hand has to play.</summary>
internal static class HandExamples
{
    private const double Longest = 75;
    private const double LeadIn = .7;

    /// <summary>The least number of strokes with both hands that make a piece useful.</summary>
    private const int LeastTogether = 35;

    /// <summary>A stroke is detected at most this many seconds after its first note.</summary>
    private const double Latest = .14;

    private const double Forgotten = .4;

    /// <param name="fonts">Sound fonts. Each one plays every piece.</param>
    public static Example[] Collect(SoundFont[] fonts)
    {
        var tested = GameSurvey.Parts.SelectMany(part => part.Pieces).Select(number => $"song.{number}.annotation.0").ToHashSet();
        // The other half is left for tests.
        var pieces = Catalogue.Read().Annotations.Values
            .Where(each => each.Id.StartsWith("song.") && each.Id.EndsWith(".annotation.0") && each.Inline.Instrument.Contains("piano") && !tested.Contains(each.Id))
            .Select(each => each.Inline).Where(piece => StrokesOf(piece).Count(AreTogether) >= LeastTogether)
            .Where((_, i) => i % 2 == 0).ToArray();
        // The index seeds each take, and AsOrdered returns the results in that order, so working
        // in parallel doesn't shuffle the examples.
        return [.. pieces.SelectMany(_ => fonts, (piece, font) => (piece, font)).Index().AsParallel().AsOrdered().SelectMany(each => Take(each.Item.piece, each.Item.font, each.Index))];
    }

    private static NoteObject[][] StrokesOf(MusicSheet piece) => [.. Referee.NotesOf(piece).GroupBy(note => note.startPosition).Select(stroke => stroke.ToArray())];

    private static bool AreTogether(NoteObject[] stroke) => stroke.Any(note => note.handNumber != stroke[0].handNumber);

    private static List<Example> Take(MusicSheet piece, SoundFont font, int seed)
    {
        var random = new Random(seed);
        var room = Room.All[random.Next(Room.All.Length)];
        var strokes = StrokesOf(piece);
        var begin = strokes[0][0].startPosition / Referee.UnitsPerSecond - LeadIn;
        strokes = [.. strokes.TakeWhile(stroke => stroke[0].startPosition / Referee.UnitsPerSecond < begin + Longest)];
        // On average, four of ten strokes with both hands keep only the drawn hand, 1 or 2. The
        // array stays parallel to strokes, so one index finds both what was due and what sounded.
        var played = strokes.Select(stroke => random.Next(1, 3) is var hand && AreTogether(stroke) && random.NextDouble() < Forgotten ? [.. stroke.Where(note => note.handNumber == hand)] : stroke).ToArray();
        var performance = new Musician(font, random.Next(3), hasPedal: random.Next(2) == 0).Play(played, begin, Longest + 1, random);

        var examples = new List<Example>();
        var votes = new HandVotes();
        var times = played.Select(stroke => stroke.Min(note => performance.Times[note])).ToArray();
        var (last, next) = (-1, 0);
        Hearing.Play(room.Record(performance.Recording.ToMono(AudioController.sampleRate), seed), (now, heard) =>
        {
            while (next < times.Length && now > times[next] + Latest) next++;
            // A strike counts only up to .14 seconds after the stroke: one at 2.00 is met by a
            // window at 2.10, but at 2.15 the loop has moved on.
            var isStroke = heard.isStroke && next < times.Length && now > times[next];
            if (isStroke) last = next++;
            votes.Hear(heard.spectrum, isStroke);
            // The last detected stroke stays current, so later windows add examples too, until
            // another is detected. What was due decides here, not what was played.
            if (last < 0 || !votes.CanTell || !AreTogether(strokes[last])) return;
            foreach (var hand in strokes[last].ToLookup(note => note.handNumber))
            {
                var other = strokes[last].Where(note => note.handNumber != hand.Key).Select(note => note.pitchNumber).ToList();
                // A hand is left out as a whole, so its first note tells whether it was played.
                examples.Add(new(votes.FactsAbout([.. hand.Select(note => note.pitchNumber)], other), hand.Count(), played[last].Contains(hand.First())));
            }
        });
        return examples;
    }
}
