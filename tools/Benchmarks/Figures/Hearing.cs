/*
 * Times the detection of notes in one window of a recorded chord of six strings, once directly and
 * once after the loudspeakers' sound is taken out. Both walk through 16 overlapping windows, each
 * one step further, and then begin again, so the recording has to reach 15 steps plus one window.
 */
using Quenta.Audio;

namespace Quenta.Benchmarks.Figures;

public static class Hearing
{
    /// <summary>From the newest samples of a strummed chord to its detected notes.</summary>
    public static void Window()
    {
        var samples = GuitarSound.Record([(0.1, [40, 47, 52, 56, 59, 64])]);
        var detector = new DetectionAlgorithm(AudioController.sampleRate);
        var step = 0;
        Measure.Run("a window of the microphone", () =>
            detector.HandleData(samples.AsSpan(step++ % 16 * AudioController.StepLength, AudioController.WindowLength)), times: 5000);
    }

    /// <summary>The same while the loudspeakers play; their sound is removed first.</summary>
    public static void WindowWithOwnSound()
    {
        var samples = GuitarSound.Record([(0.1, [40, 47, 52, 56, 59, 64])]);
        var detector = new DetectionAlgorithm(AudioController.sampleRate);
        var own = new OwnSound();
        var window = new float[AudioController.WindowLength];
        var step = 0;
        Measure.Run("a window of the microphone that hears the loudspeakers", () =>
        {
            var at = step++ % 16 * AudioController.StepLength;
            // TakeOut works on a copy, so that later rounds find the recording unchanged.
            samples.AsSpan(at, window.Length).CopyTo(window);
            // The loudspeakers' part is the newest step of the same window, so the microphone
            // hears exactly that sound.
            own.TakeOut(window, samples.AsSpan(at + window.Length - AudioController.StepLength, AudioController.StepLength));
            detector.HandleData(window, own: own.Own);
        }, times: 5000);
    }
}
