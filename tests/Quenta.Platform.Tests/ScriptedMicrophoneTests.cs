/*
 * Checks that a scripted microphone delivers its samples at the pace of the headless frame clock
 * into a ring that starts over when full, and that a sound file can serve as the script.
 */
namespace Quenta.Platform.Tests;

public sealed class ScriptedMicrophoneTests : IDisposable
{
    private const int Rate = 16000;

    private readonly Headless _headless = new();

    public void Dispose() => _headless.Dispose();

    [Fact]
    public void Samples_follow_the_frame_clock_and_wrap_around_in_the_ring()
    {
        var microphone = new ScriptedMicrophone([.. Enumerable.Range(1, 3 * Rate).Select(number => (float)number)]);
        Assert.True(microphone.Start("", 1, Rate));
        _headless.Run(1.25);
        Assert.Equal(Rate / 4, microphone.Position);

        // The newest second, across the end of the ring.
        var window = new float[Rate];
        microphone.Read(window, Rate / 4);
        // After 1.25 s, 20000 samples went into a ring of 16000, so sample 4001 is the oldest left
        // and sample 20000 the newest.
        Assert.Equal([Rate / 4 + 1, Rate * 5 / 4], [window[0], window[^1]]);

        microphone.Play([7, 8]);
        _headless.Run(.25);
        microphone.Read(window.AsSpan(0, 4), Rate / 4 - 1);
        // Position 3999 still holds the last sample before the new ones; silence follows them.
        Assert.Equal([Rate * 5 / 4, 7, 8, 0], window[..4]);
    }

    [Fact]
    public void A_file_with_any_rate_and_channels_can_be_played()
    {
        var microphone = ScriptedMicrophone.FromFile(Path.Combine(AppContext.BaseDirectory, "Files", "tone.ogg"));
        microphone.Start("", 2, Rate);
        _headless.Run(1);
        var heard = new float[Rate];
        microphone.Read(heard, 0);
        // The tone lasts .6 s, so at 16000 per second its last loud sample lies near 9600.
        Assert.InRange(Array.FindLastIndex(heard, sample => Math.Abs(sample) > .01f), .55 * Rate, .61 * Rate);
    }
}
