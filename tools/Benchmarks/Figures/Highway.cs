/*
 * Measures the note highway without the rest of the game: first the layout of a long riff, then a
 * minute of frames in which a scripted microphone plays it. The strokes are derived from the notes
 * that the layout placed, so the layout has to come first. In each frame the microphone advances
 * before the notes move.
 */
using System.Diagnostics;
using Quenta.Audio;
using Quenta.Content;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Benchmarks.Figures;

public static class Highway
{
    private const int Quarter = 480;
    /// <summary>
    /// Serves both the layout and the conversion of positions back into seconds, which have to
    /// agree.
    /// </summary>
    private const float Speed = 2.5f;
    private const double LeadIn = 2;

    /// <summary>A riff of full chords at 120 beats per minute, played for a minute: more than 10,000 notes, about 70 of them in sight.</summary>
    public static void RiffBeingPlayed()
    {
        using var headless = new Headless();
        var notes = headless.Stage.Scenes.Add(new NotesController());
        headless.Step();
        notes.UpdateGameSpeed(Speed);

        var start = Stopwatch.GetTimestamp();
        notes.LayoutGuitar(Riff(), new RunSetup { IsRiff = true, HasMetronome = true });
        Measure.Tell("layout", [Stopwatch.GetElapsedTime(start).TotalMilliseconds], $"{notes.noteObjects.Length:N0} notes");
        notes.Prehear.cancelPlayTrack = notes.Prehear.cancelOtherTrack = true;
        notes.State.Charge = .6f;
        notes.State.Fail = .4f;

        // A chord at position 5 is played at 2 + 5 / 2.5 = 4 s. At 120 beats per minute, 120
        // chords fill a minute.
        var strokes = notes.noteObjects.GroupBy(note => note.startPosition).Take(120).Select(chord => (LeadIn + chord.Key / Speed, chord.Select(note => note.pitchNumber).ToArray()));
        Device.Microphone = new ScriptedMicrophone(GuitarSound.Record(strokes));
        var ears = new AudioController { handleDetection = notes.HandleDetectionOutput };
        ears.StartMicrophone(forced: true);
        using var painter = new Painter(headless);
        painter.PaintMinute("a frame with hearing, judging and painting", () => $"{notes.State.Notes.InSight.Length} notes in sight", () =>
        {
            ears.StepMicrophone();
            // The view follows the song time less the detection delay. Subtracting the line's
            // offset and half its width puts the notes of that moment at the middle of the line.
            notes.MovedToOffset((notes.GetPrehearSongTime() - notes.Setup.DetectionDelay) * Speed - notes.PlayLineXOffset() - PlayLine.Width / 2);
        });
    }

    private static MusicSheet Riff()
    {
        // Four chords on the quarters, at offsets 0, 480, 960 and 1440. The frets shift by one
        // with each beat: 0, 1, 2, 3 on the first, then 1, 2, 3, 0. Only the first beat names a
        // chord.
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
