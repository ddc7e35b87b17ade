using Quenta.Platform;

namespace Quenta.Audio;

/// <summary>A measure of clicks to play in a loop, so that a developer sees what the microphone picks up from the loudspeakers.</summary>
internal static class Clicks
{
    private const int Beats = 4;
    private const int Tempo = 140;
    private const int Rate = 44100;
    private const float Volume = .5f;

    /// <summary>The phase step and the fading per sample. The pitch falls along with the volume.</summary>
    private const float Pace = .3f;
    private const float Fading = .993f;

    public static AudioClip Measure()
    {
        var samples = new float[Beats * Rate * 60 / Tempo];
        var (loudness, phase) = (0f, 0f);
        for (var i = 0; i < samples.Length; i++)
        {
            // The first beat is the loudest.
            if (i % (samples.Length / Beats) == 0) loudness = i == 0 ? 2 : 1;
            samples[i] = Volume * loudness * MathF.Sin(phase);
            phase += Pace * loudness;
            loudness *= Fading;
        }
        return new AudioClip(samples, rate: Rate);
    }
}
