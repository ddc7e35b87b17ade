/*
 * Simulates a recording device from one prepared buffer, 300 seconds of faint noise. Strike has
 * strings plucked into that buffer a little ahead of the moment now heard, and Read copies a
 * stretch of it out as if from the ring of a real recording. Both find their place from the frame
 * clock and the time of Start, so Start has to come before either.
 */
using Quenta.Audio;
using Quenta.Platform;

namespace Quenta.Tests.Game;

/// <summary>A microphone that hears a guitar, which tests can play at any time.</summary>
internal sealed class LiveGuitar : IMicrophone
{
    private const int Rate = AudioController.sampleRate;
    private const int LongestEvening = 300;

    /// <summary>The delay of microphone and driver, in seconds.</summary>
    private const double Delay = .08;

    // No room is completely silent.
    private static readonly float[] Room = Noise();

    /// <summary>
    /// A copy for each guitar, so that notes struck in one test never reach the shared noise.
    /// </summary>
    private readonly float[] _sound = [.. Room];
    private double _start;
    private int _ring;

    public bool IsPluggedIn { get; set; } = true;

    public IReadOnlyList<MicrophoneDevice> Devices => IsPluggedIn ? [new("Built-in guitar", Rate, Rate)] : [];

    public bool IsRecording => _ring > 0 && IsPluggedIn;

    public int Position => IsRecording ? Heard % _ring : 0;

    private int Heard => (int)Math.Round((FrameTime.Now - _start) * Rate);

    public bool Start(string device, int seconds, int rate)
    {
        _ring = seconds * rate;
        _start = FrameTime.Now;
        return true;
    }

    public void Strike(IEnumerable<int> pitches, double seconds)
    {
        foreach (var pitch in pitches) GuitarSound.Pluck(_sound.AsSpan(Heard + (int)(Delay * Rate), (int)(seconds * Rate)), pitch, .2f, Rate);
    }

    /// <summary>Plays every string long enough for the tuner.</summary>
    public void PlayOpenStrings(Headless stage)
    {
        foreach (var pitch in AudioController.ebgdaeNumbers)
        {
            Strike([(int)pitch + 8], 1.5);
            stage.Run(2);
        }
    }

    public void Read(Span<float> to, int position)
    {
        var heard = Heard;
        // Turns a place in the ring into the latest matching sample of the evening. With a ring of
        // 10, 23 samples heard and position 8, the distance is (23 - 8 + 10) % 10 = 5, so reading
        // starts at 18.
        var from = heard - (heard - position + _ring) % _ring;
        for (var i = 0; i < to.Length; i++) to[i] = from + i < 0 ? 0 : _sound[from + i];
    }

    public void End() => _ring = 0;

    private static float[] Noise()
    {
        // The fixed seed gives the same noise in each run.
        var random = new Random(1);
        var noise = new float[LongestEvening * Rate];
        for (var i = 0; i < noise.Length; i++) noise[i] = .0002f * (random.NextSingle() - .5f);
        return noise;
    }
}
