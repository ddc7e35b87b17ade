/*
 * Feeds windows of 2048 samples at 16 kHz, all of them synthetic, to a detector and checks what it
 * reports. The test class is itself the handler: HandleData calls Handle, which keeps the output
 * in _heard for the assertions that follow. The detector remembers which notes ring from one
 * window to the next, so the order of the windows is part of each test.
 */
using Quenta.Audio;

namespace Quenta.Tests.Audio;

[Collection(nameof(DetectionAlgorithmTests))]
public class DetectionAlgorithmTests : IHandler
{
    /// <summary>
    /// The arrays in the output start at LowestPitch, so a MIDI pitch becomes an index by
    /// subtracting it.
    /// </summary>
    private const int A4 = 69 - DetectionOutput.LowestPitch;

    private readonly DetectionAlgorithm _detector = new(16000);
    private DetectionOutput _heard;

    public DetectionAlgorithmTests() => _detector.RegisterHandler(this);

    void IHandler.Handle(DetectionOutput detectionOutput) => _heard = detectionOutput;

    [Fact]
    public void A_tone_is_struck_once_and_then_rings()
    {
        var tone = Tone(440, 5);

        _detector.HandleData(tone);

        Assert.InRange(_heard.noteMaxes[A4], 101.8, 102.8);
        Assert.Equal(20, _heard.threshold);
        Assert.Equal(30.7, _heard.thresholds[A4], 1);
        Assert.True(_heard.noteStrikes[A4]);
        // The fundamental is a fractional index into the same arrays: 42.99 rounds to note 43.
        Assert.Equal(42.99, _heard.fundamentalNote, 2);

        // The same window again is no new stroke, because the note hasn't faded in between; only
        // its count of ringing windows grows to 2.
        _detector.HandleData(tone);

        Assert.False(_heard.noteStrikes[A4]);
        Assert.True(_heard.noteRingings[A4]);
        Assert.Equal(2, _heard.noteRingingsCount[A4]);
    }

    [Theory]
    [InlineData(false, 20)]
    [InlineData(true, 30)]
    public void Silence_has_no_strokes(bool tuner, double threshold)
    {
        // In silence each note falls back to the lowest threshold, which is 30 instead of 20 when
        // the tuner listens.
        _detector.HandleData(new float[2048], tuner);

        Assert.Equal(threshold, _heard.threshold);
        Assert.All(_heard.thresholds, each => Assert.Equal(threshold, each));
        Assert.DoesNotContain(true, _heard.noteStrikes);
        Assert.DoesNotContain(true, _heard.noteRingings);
        Assert.Equal(0, _heard.maxFrequencies[0]);
        Assert.Equal(-1, _heard.fundamentalNote);
        Assert.Equal(0, _heard.volume);
    }

    [Fact]
    public void Lessons_on_single_notes_hear_only_the_strongest_one()
    {
        // 330 Hz lies five semitones below A4. At half the strength it is still struck in a chord,
        // but loses when single notes are wanted.
        var chord = Tone(440, 5).Zip(Tone(330, 5), (a, e) => a + e / 2).ToArray();
        _detector.HandleData(chord);
        Assert.True(_heard.noteStrikes[A4] && _heard.noteStrikes[A4 - 5]);

        _detector.HearsSingleNotes = true;
        // Without the reset the chord would still count as ringing, and hearing it again would
        // strike nothing.
        _detector.Reset();
        _detector.HandleData(chord);

        Assert.Single(_heard.noteStrikes, true);
        Assert.True(_heard.noteStrikes[(int)Math.Round(_heard.fundamentalNote)]);
        Assert.Single(_heard.noteRingings, true);
    }

    [Fact]
    public void The_onset_of_a_sound_is_marked()
    {
        var quiet = GuitarSound.Record([], ring: 1);
        var click = quiet.ToArray();
        click[1000] = 0.5f;

        var marks = new[] { quiet, quiet, click, click, quiet, click }.Select(samples =>
        {
            _detector.HandleData(samples.AsSpan(0, 2048));
            return _heard.strikeEventIndex;
        });

        // A click sets the mark to 4, and each further window lowers it by one, even if the same
        // click is still in it. Without any click it goes on counting below zero.
        Assert.Equal([-1, -2, 4, 3, 2, 4], marks);
    }

    /// <summary>Each string keeps ringing during the next strokes, as on a guitar that isn't damped.</summary>
    [Theory]
    [InlineData(.2f, 60)]
    [InlineData(.2f, 40, 47, 52, 56, 59, 64)]
    [InlineData(.01f, 40, 47, 52, 56, 59, 64)]
    public void Every_stroke_is_detected_once_while_the_last_one_rings(float volume, params int[] pitches)
    {
        double[] strokes = [.5, .8, 1.1, 1.7];
        var samples = GuitarSound.Record([], ring: 2.5);
        foreach (var at in strokes)
            foreach (var pitch in pitches) GuitarSound.Pluck(samples.AsSpan((int)(16000 * at)), pitch, volume, 16000);

        var noticed = new List<double>();
        // Windows of 2048 samples advance by 512, or 32 ms, so each stroke is seen by several of
        // them. The end of a window is the time at which it could be known live.
        for (var end = 2048; end <= samples.Length; end += 512)
        {
            _detector.HandleData(samples.AsSpan(end - 2048, 2048));
            if (_heard.isStroke) noticed.Add(end / 16000.0);
            // No note is much stronger than the strongest struck one, not even when all are fading.
            Assert.InRange(_heard.noteAttacks.Max(), 0, 100);
        }

        Assert.Equal(strokes.Length, noticed.Count);
        // Zip pairs strokes and detections by order and drops a surplus, so the counts have to be
        // compared first. A delay of 0.07 s is about two steps.
        Assert.All(strokes.Zip(noticed), each => Assert.InRange(each.Second - each.First, 0, .07));
    }

    /// <summary>
    /// Harmonic h has the amplitude 0.2 / h, so the fundamental is the strongest. The rate is fixed
    /// at 16 kHz, and a detector has to be set to the same.
    /// </summary>
    internal static float[] Tone(double hertz, int harmonics, int length = 2048)
    {
        var samples = new float[length];
        for (var n = 0; n < length; n++)
            for (var h = 1; h <= harmonics; h++)
                samples[n] += (float)(0.2 / h * Math.Sin(2 * Math.PI * hertz * h * n / 16000));
        return samples;
    }
}
