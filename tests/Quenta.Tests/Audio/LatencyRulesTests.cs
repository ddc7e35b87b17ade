/*
 * Drives the measurement of the delay between a beep and its detection, on a clock that the tests
 * move themselves. Two tests hand in the heard strike directly at a chosen time; the third sends
 * the real beep through a scripted microphone and the detector. Begin must come first, and Step
 * has to be called repeatedly for beeps to be raised.
 */
using Quenta.Audio;
using Quenta.Platform;

namespace Quenta.Tests.Audio;

public sealed class LatencyRulesTests : IDisposable
{
    private readonly Headless _headless = new();
    private readonly LatencyRules _latency = new();
    private readonly DetectionOutput _strike = DetectionOutput.Silence();

    public LatencyRulesTests()
    {
        _strike.noteStrikes[38] = true;
        _latency.Begin();
    }

    public void Dispose()
    {
        _headless.Dispose();
        // The microphone is static and would otherwise stay scripted for other tests.
        Device.Microphone = new NoMicrophone();
    }

    [Fact]
    public void The_median_of_five_delays_counts()
    {
        foreach (var delay in new[] { .18, .20, .19, .21, .185 }) Answer(delay);
        Assert.Equal(5, _latency.Measured.Count);
        // Sorted, the delays are 180, 185, 190, 200 and 210 ms. The middle one is 190, while their
        // mean of 193 would fail.
        Assert.InRange(_latency.Median, 189, 190);
    }

    [Fact]
    public void A_beep_that_is_not_heard_in_time_restarts_the_count()
    {
        for (var i = 0; i < 4; i++) Answer(.2);
        Answer(.02); // Too early to be the beep
        Assert.Equal(4, _latency.Measured.Count);
        // 0.45 s is too late and discards all four delays, whereas 0.3 s still counts as the first
        // of a new series.
        Answer(.45);
        Assert.Empty(_latency.Measured);
        Answer(.3);
        Assert.Single(_latency.Measured);
        Assert.Equal(0, _latency.Missed);
    }

    [Fact]
    public void The_detector_hears_the_beep_through_the_microphone()
    {
        const double way = .1;
        var microphone = new ScriptedMicrophone([]);
        Device.Microphone = microphone;
        var audio = new AudioController { handleDetection = _latency.Hear };
        audio.StartMicrophone(forced: true);
        // What the microphone hears: 0.1 s of silence for the way through the air and the devices,
        // then the beep itself.
        var beep = new float[(int)(way * AudioController.sampleRate)].Concat(LatencyRules.Sound().ToMono(AudioController.sampleRate)).ToArray();
        _latency.Beep += () => microphone.Play(beep);
        for (var i = 0; i < 12 * 60; i++)
        {
            // The clock moves first, then a beep may load its echo, and only then is the
            // microphone read.
            _headless.Step();
            _latency.Step(0);
            audio.StepMicrophone();
        }
        Assert.Equal(5, _latency.Measured.Count);
        // The delays are in milliseconds. Up to 100 of them may be added by the detection.
        Assert.All(_latency.Measured, delay => Assert.InRange(delay, 1000 * way, 1000 * way + 100));
        AudioController.StopMic();
    }

    /// <summary>Waits for a beep, and makes the microphone hear it after a delay.</summary>
    private void Answer(double delay)
    {
        var beeped = false;
        _latency.Beep += Beeped;
        while (!beeped) Step(.01);
        // Removed again, so that the handlers of earlier answers don't pile up. While the delay
        // passes only the clock runs; the rules aren't stepped.
        _latency.Beep -= Beeped;
        _headless.Run(delay, delay / 2);
        _latency.Hear(_strike);

        void Beeped() => beeped = true;
        void Step(double seconds)
        {
            _headless.Step(seconds);
            _latency.Step(0);
        }
    }
}
