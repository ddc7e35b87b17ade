using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Listen;

/// <summary>Judges recordings with the game's own highway. It handles one piece at a time, because there is only one frame clock.</summary>
internal static class Referee
{
    public const float UnitsPerSecond = 2.5f;

    /// <summary>The time from a stroke to its detection, as measured by the latency test.</summary>
    private const double DetectionTime = .08;

    private static readonly Lock OneAtATime = new();

    /// <summary>The notes of one pass, in order.</summary>
    public static NoteObject[] NotesOf(MusicSheet piece)
    {
        lock (OneAtATime)
            return [.. NotesParser.InfoFromSong(piece, new SheetOptions { Speed = UnitsPerSecond, Repeats = 1 }).noteObjects.OrderBy(note => note.startPosition)];
    }

    /// <summary>Does what needs the frame clock.</summary>
    public static void Alone(Action<Headless> judge)
    {
        lock (OneAtATime)
        {
            using var headless = new Headless();
            judge(headless);
        }
    }

    /// <summary>The judgment of each note, and its time in seconds.</summary>
    /// <param name="piece">The piece to play.</param>
    /// <param name="begin">The second of the piece where the recording starts.</param>
    /// <param name="windows">The detector's results, in order.</param>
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

/// <summary>The judgment of a note, and the second of the recording when it first counted; NaN if it didn't.</summary>
internal readonly record struct Verdict(NotePlayedTiming Timing, double At)
{
    public bool Counts => Timing != NotePlayedTiming.None;
}
