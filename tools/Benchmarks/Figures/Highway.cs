using System.Diagnostics;
using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Benchmarks.Figures;

public static class Highway
{
    private const int Quarter = 480;
    private const float Speed = 2.5f;
    private const double LeadIn = 2;
    private const double Frame = 1000 / 60.0;

    /// <summary>A riff of full chords at 120, played for a minute: more than 10,000 notes, of which about 70 are in sight.</summary>
    public static void RiffBeingPlayed()
    {
        GameInfo.isRiffMode = GameInfo.metronomeEnabled = true;
        GameInfo.hideFingers = false;
        using var headless = new Headless();
        var notes = headless.Stage.Scenes.Add(new NotesController());
        headless.Step();
        notes.Run.hasSeenTimingTest = true;
        notes.UpdateGameSpeed(Speed);

        var start = Stopwatch.GetTimestamp();
        notes.LayoutGuitar(Riff(), new RunLayout());
        Measure.Tell("layout", [Stopwatch.GetElapsedTime(start).TotalMilliseconds], $"{notes.noteObjects.Length:N0} notes");
        notes.Prehear.cancelPlayTrack = notes.Prehear.cancelOtherTrack = true;
        notes.State.Charge = .6f;
        notes.State.Fail = .4f;

        var strokes = notes.noteObjects.GroupBy(note => note.startPosition).Take(120).Select(chord => (LeadIn + chord.Key / Speed, chord.Select(note => note.pitchNumber).ToArray()));
        Device.Microphone = new ScriptedMicrophone(GuitarSound.Record(strokes));
        var ears = new AudioController { handleDetection = notes.HandleDetectionOutput };
        ears.StartMicrophone(forced: true);
        using var bitmap = new SKBitmap(new SKImageInfo(headless.Width, headless.Height, SKColorType.Bgra8888, SKAlphaType.Opaque));
        using var canvas = new SKCanvas(bitmap);

        // The compiler's faster code comes in the first seconds.
        for (var i = 0; i < 600; i++) Play();
        var milliseconds = new double[3000];
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < milliseconds.Length; i++)
        {
            start = Stopwatch.GetTimestamp();
            Play();
            milliseconds[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        Measure.Tell("a frame with hearing, judging and painting", milliseconds,
            $"{allocated / milliseconds.Length} bytes, longest {milliseconds.Max():0.0} ms, {milliseconds.Count(time => time > Frame)} dropped, {notes.State.Notes.InSight.Length} notes in sight");

        void Play()
        {
            ears.StepMicrophone();
            notes.MovedToOffset((notes.GetPrehearSongTime() - GameInfo.GetDetectionDelay()) * Speed - notes.PlayLineXOffset() - PlayLine.Width / 2);
            headless.Step();
            headless.Stage.Render(canvas);
        }
    }

    private static MusicSheet Riff()
    {
        var beats = Enumerable.Range(0, 4).Select(beat => new PlayEvent
        {
            Offset = beat * Quarter,
            Harmony = beat == 0 ? new Harmony { Chord = "Am" } : null,
            Notes = [.. Technical.OpenStrings.Take(4).Select((open, line) => Note(open, line, (beat + line) % 4))],
        });
        var sheet = new MusicSheet { Id = "riff" };
        sheet.SetRehearsals([new Rehearsal { Measures = [new Content.Measure { Tempo = 120, Beats = 4, BeatType = 4, Divisions = Quarter, Voices = [new Voice { PlayEvents = [.. beats] }] }] }]);
        return sheet;
    }

    private static Note Note(int open, int line, int fret) => new()
    {
        Id = $"{line}.{fret}",
        Duration = Quarter,
        Pitch = new Pitch { PitchNumber = open + fret },
        Technical = new Technical { StringNumber = line, Fret = fret, Finger = fret == 0 ? "" : $"{fret}" },
    };
}
