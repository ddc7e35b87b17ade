using Quenta.Audio;

namespace Quenta.Benchmarks.Figures;

public static class Hearing
{
    /// <summary>From the newest samples of a strummed chord to the notes that were struck.</summary>
    public static void Window()
    {
        var samples = GuitarSound.Record([(0.1, [40, 47, 52, 56, 59, 64])]);
        var detector = new DetectionAlgorithm(AudioController.sampleRate);
        var step = 0;
        Measure.Run("a window of the microphone", () =>
            detector.HandleData(samples.AsSpan(step++ % 16 * AudioController.StepLength, AudioController.WindowLength)), times: 5000);
    }
}
