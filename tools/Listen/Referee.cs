using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Listen;

/// <summary>The game's own highway, which judges what was heard of a piece. One piece after the other: there is one frame clock.</summary>
internal static class Referee
{
    public const float UnitsPerSecond = 2.5f;

    /// <summary>From a stroke to its detection, as the latency test finds it.</summary>
    private const double DetectionTime = .08;

    private static readonly Lock OneAtATime = new();

    /// <summary>The notes of one pass, in their order.</summary>
    public static NoteObject[] NotesOf(MusicSheet piece)
    {
        lock (OneAtATime)
            return [.. NotesParser.InfoFromSong(piece, new SheetOptions { Speed = UnitsPerSecond, Repeats = 1 }).noteObjects.OrderBy(note => note.startPosition)];
    }

    /// <summary>For each note, how it was judged and after how many seconds.</summary>
    /// <param name="piece">What was to be played.</param>
    /// <param name="begin">Second of the piece with which the recording begins.</param>
    /// <param name="windows">What was heard, one after the other.</param>
    public static Verdict[] Judge(MusicSheet piece, double begin, IReadOnlyList<DetectionOutput> windows)
    {
        lock (OneAtATime)
        {
            using var headless = new Headless();
            var highway = headless.Stage.Scenes.Add(new NotesController());
            highway.UpdateGameSpeed(UnitsPerSecond);
            var instrument = new PlayerInstrument(piece.Instrument.Contains("piano") ? Instrument.Piano : Instrument.Guitar);
            highway.LayoutGuitar(piece, new RunSetup { Instrument = instrument, Layout = new RunLayout { Repeats = 1 } });
            var notes = highway.State.Notes.All;
            var hits = new double[notes.Length];
            Array.Fill(hits, double.NaN);
            for (var i = 0; i < windows.Count; i++)
            {
                var now = Hearing.EndOfWindow(i);
                var center = UnitsPerSecond * (float)(begin + now - DetectionTime);
                highway.MovedToOffset(center - highway.PlayLineXOffset() - PlayLine.Width / 2);
                highway.HandleDetectionOutput(windows[i]);
                headless.Step((double)AudioController.StepLength / AudioController.sampleRate);
                for (var note = 0; note < notes.Length; note++)
                    if (double.IsNaN(hits[note]) && notes[note].timing != NotePlayedTiming.None)
                        hits[note] = now;
            }
            var verdicts = new Verdict[notes.Length];
            for (var i = 0; i < notes.Length; i++) verdicts[i] = new Verdict(notes[i].timing, hits[i]);
            return verdicts;
        }
    }
}

/// <summary>How a note was judged, and after how many seconds of the recording first; not a number when it didn't count.</summary>
internal readonly record struct Verdict(NotePlayedTiming Timing, double At)
{
    public bool Counts => Timing != NotePlayedTiming.None;
}
