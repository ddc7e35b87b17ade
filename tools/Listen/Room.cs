using System.Numerics;
using Quenta.Audio;

namespace Quenta.Listen;

/// <summary>The effect of a room and a microphone on a sound.</summary>
/// <param name="Reverb">Seconds until the room is silent.</param>
/// <param name="Wet">The loudness of the reverb, relative to the sound itself.</param>
/// <param name="Noise">The loudness of the noise. The loudest sample of the music is 0.3.</param>
/// <param name="LowCut">The frequency in hertz below which the microphone loses sensitivity.</param>
/// <param name="HighCut">The frequency in hertz above which it does.</param>
/// <param name="Volume">The loudness of everything but the noise.</param>
internal sealed record Room(string Name, double Reverb = .3, float Wet = .3f, float Noise = .0003f, double LowCut = 40, double HighCut = 7500, float Volume = 1)
{
    private const int Rate = AudioController.sampleRate;
    private const int EchoesASecond = 900;
    private const double FirstEcho = .004;

    public static readonly Room[] All =
    [
        new("on the desk", .2, .1f),
        new("living room", .45),
        new("kitchen", .8, .5f),
        new("hall", 1.2, .4f),
        new("laptop", .4, .3f, .001f, 250, 5500, .4f),
        new("laptop whose fan runs", .4, .3f, .004f, 250, 5500, .4f),
        new("across the room", .6, 1, .001f, 100, 6000, .15f),
        new("headset", .2, .1f, .0005f, 120, 3800),
        new("whispering soft", .4, .3f, .0001f, 60, 7500, .02f),
        new("much too loud", .3, .2f, .001f, 60, 7500, 12),
        new("street", .4, .3f, .006f),
    ];

    /// <summary>The samples that the program receives.</summary>
    public float[] Record(float[] samples, int seed)
    {
        var random = new Random(seed);
        var heard = samples.Select(sample => Volume * sample).ToArray();
        Echo(heard, random);
        HighPass(heard, LowCut);
        HighPass(heard, LowCut);
        LowPass(heard, HighCut);
        LowPass(heard, HighCut);
        // Most noise is low.
        float hum = 0;
        for (var i = 0; i < heard.Length; i++)
        {
            var white = 2 * random.NextSingle() - 1;
            hum += .05f * (white - hum);
            heard[i] = Math.Clamp(heard[i] + Noise * (.5f * white + 5 * hum), -1, 1);
        }
        return heard;
    }

    private void Echo(float[] samples, Random random)
    {
        var dry = samples.ToArray();
        // If Wet is 1, all echoes together are as loud as the sound itself.
        var each = Wet * (float)Math.Sqrt(13.8 / Reverb / EchoesASecond);
        for (var time = FirstEcho; time < Reverb; time += 2 * random.NextDouble() / EchoesASecond)
        {
            var gain = (random.Next(2) == 0 ? -each : each) * (float)Math.Exp(-6.9 * time / Reverb);
            var late = (int)(time * Rate);
            var i = late;
            for (; i <= samples.Length - Vector<float>.Count; i += Vector<float>.Count)
                (new Vector<float>(samples, i) + gain * new Vector<float>(dry, i - late)).CopyTo(samples, i);
            for (; i < samples.Length; i++) samples[i] += gain * dry[i - late];
        }
    }

    private static void LowPass(float[] samples, double hertz)
    {
        var share = (float)(1 - Math.Exp(-2 * Math.PI * hertz / Rate));
        float low = 0;
        for (var i = 0; i < samples.Length; i++) samples[i] = low += share * (samples[i] - low);
    }

    private static void HighPass(float[] samples, double hertz)
    {
        var share = (float)(1 - Math.Exp(-2 * Math.PI * hertz / Rate));
        float low = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            low += share * (samples[i] - low);
            samples[i] -= low;
        }
    }
}
