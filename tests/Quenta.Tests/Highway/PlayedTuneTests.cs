/*
 * Plays a shipped tune to the program through a scripted microphone and checks the judging of its
 * notes. The test lays out the tune, leaves out or alters every seventh stroke, and turns the rest
 * into a recording. A loop then feeds the detector, whose output goes to
 * NotesController.HandleDetectionOutput, while the highway moves with the clock. GameLog collects
 * the missed pitches and timings that are compared at the end.
 */
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Tests.Content;

namespace Quenta.Tests.Highway;

public sealed class PlayedTuneTests : IDisposable
{
    private const float Speed = 2.5f;
    private const double FirstStroke = 1;
    private const int RightHand = 1;
    private const int LeftHand = 2;

    /// <summary>The delay of microphone and driver, in seconds.</summary>
    private const double Microphone = .08;

    private readonly Sounding _sounding = new();

    public void Dispose()
    {
        // Device.Microphone is static and would outlive the test, so it is replaced here.
        AudioController.StopMic();
        _sounding.Dispose();
        Device.Microphone = new NoMicrophone();
    }

    /// <summary>From the catalogue's file through layout, detector and judging to the score.</summary>
    [Theory]
    [InlineData(2752, Instrument.Guitar)]
    [InlineData(2627, Instrument.Piano, LeftHand)]
    [InlineData(2117, Instrument.Piano, RightHand, 1)] // where the left hand plays the same, an octave lower
    public void Hears_every_note_of_a_tune_except_the_missing_ones(int song, Instrument instrument, int? hand = null, int wrongBy = 0)
    {
        var tune = Items.Shipped.Annotations[$"song.{song}.annotation.0"];
        var game = new GameLog();
        var notes = _sounding.Stage.Stage.Scenes.Add(new NotesController { Delegate = game });
        notes.UpdateGameSpeed(Speed);
        notes.LayoutGuitar(tune.Inline, new RunSetup { Instrument = new PlayerInstrument(instrument) });

        var first = notes.GetFirstActiveNoteXPos();
        var strokes = notes.noteObjects.GroupBy(note => note.startPosition).ToList();
        // Strokes 6, 13, 20 and so on are picked, and within them only notes of the given hand.
        // The other hand's notes still sound.
        var missing = strokes.Where((_, i) => i % 7 == 6).SelectMany(chord => chord.Where(note => hand is null || note.handNumber == hand)).ToHashSet();
        // Without wrongBy the missing notes are silent, and a stroke with nothing left is dropped.
        // Otherwise they sound wrongBy semitones off and must still count as missed. A stroke 5
        // units after the first is recorded at 1 + .08 + 5 / 2.5 = 3.08 seconds.
        Device.Microphone = new ScriptedMicrophone(GuitarSound.Record(
            from chord in strokes
            let pitches = chord.Where(note => wrongBy != 0 || !missing.Contains(note)).Select(note => note.pitchNumber + (missing.Contains(note) ? wrongBy : 0)).ToArray()
            where pitches.Length > 0
            select (FirstStroke + Microphone + (chord.Key - first) / Speed, pitches)));
        var ears = new AudioController { handleDetection = notes.HandleDetectionOutput };
        ears.StartMicrophone(forced: true);

        // The first note is under the visible line when it is struck.
        var start = first - Speed * ((float)FirstStroke + notes.Setup.DetectionDelay) - notes.PlayLineXOffset() - PlayLine.Width / 2;
        // Runs on for 1 unit, or .4 seconds, after the last note ends, which leaves time for the
        // delayed sound to be judged.
        while (notes.PlayLinePosition() < notes.noteObjects[^1].endPosition + 1)
        {
            ears.StepMicrophone();
            notes.MovedToOffset(start + (float)FrameTime.Now * Speed);
            _sounding.Stage.Step();
        }

        Assert.Equal(missing.Select(note => note.pitchNumber), game.Missed);
        Assert.Equal(notes.noteObjects.Length - missing.Count, game.Timings.Count(timing => timing == NotePlayedTiming.Great));
    }
}
