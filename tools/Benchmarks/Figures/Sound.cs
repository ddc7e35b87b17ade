/*
 * Times how long a voice keeps reporting that it plays a clip of 32 samples, while 64 other voices
 * loop a longer clip of zeros. The measured voice has index 99, so it is never one of the looping
 * ones. Without loudspeakers it prints a line and measures nothing.
 */
using System.Diagnostics;
using Quenta.Platform;

namespace Quenta.Benchmarks.Figures;

public static class Sound
{
    /// <summary>Needs loudspeakers, real ones or those of a sound server.</summary>
    public static void FromPlayToDevice()
    {
        if (Speakers.Open() is not { } speakers)
        {
            Console.WriteLine("  there are no loudspeakers");
            return;
        }
        var clip = new AudioClip(new float[44100]);
        var voices = Enumerable.Range(0, 100).Select(_ => speakers.CreateVoice()).ToArray();
        foreach (var voice in voices) voice.Clip = clip;
        for (var i = 0; i < 64; i++)
        {
            voices[i].Loop = true;
            voices[i].Play(0);
        }
        // This sound ends as soon as the device has taken its few samples.
        var last = voices[99];
        last.Clip = new AudioClip(new float[32]);
        var milliseconds = new double[Measure.Times(50)];
        for (var i = 0; i < milliseconds.Length; i++)
        {
            // The pause varies from 13 to 19 ms, so the starts don't all follow the same interval.
            Thread.Sleep(13 + i % 7);
            var start = Stopwatch.GetTimestamp();
            last.Play(0);
            while (last.IsPlaying) Thread.SpinWait(100);
            milliseconds[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Measure.Tell("from Play until the device has the samples", milliseconds);
        speakers.Dispose();
    }
}
