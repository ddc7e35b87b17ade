/*
 * Checks further DSP functions with short inputs whose results are known: a round trip, pure tones
 * and a small mask. The tones come from DetectionAlgorithmTests and have a rate of 16 kHz.
 */
using System.Numerics;
using Quenta.Audio;

namespace Quenta.Tests.Audio;

public class SpareDSPTests
{
    [Fact]
    public void A_transform_can_be_undone()
    {
        Complex[] values = [1, 2, new(0, 3), -4, .5, 0, new(1, -1), 7];

        Assert.All(DSP.InverseFFT(DSP.FFT(values)).Zip(values), pair => Assert.Equal(0, Complex.Abs(pair.First - pair.Second), 5));
    }

    [Theory]
    [InlineData(200, 0.9)]
    [InlineData(7000, 0.1)]
    public void Only_low_tones_are_left_of_every_fourth_sample(double hertz, double loudest)
    {
        // 0.2 is the amplitude of the tone, so 1 would mean unchanged. A quarter of 16 kHz can
        // hold tones up to 2000 Hz, so 7000 Hz must be nearly gone.
        var kept = DSP.DownSample4(DetectionAlgorithmTests.Tone(hertz, 1)).Skip(50).Max() / 0.2;

        Assert.InRange(kept, loudest - 0.1, loudest + 0.1);
    }

    [Fact]
    public void Each_grid_of_notes_peaks_at_the_note_that_is_played()
    {
        const int steps = 25, a4 = 69 - DetectionOutput.LowestPitch;
        var dsp = new DSP();
        var spectrum = dsp.CalculateLogMagnitudeSpectrumSpeed(DetectionAlgorithmTests.Tone(440, 10));
        var notes = dsp.FilterX(spectrum, dsp.AvgFilterNew(spectrum, steps));

        // Both grids have 25 cells per note, so the integer division turns the cell of the peak
        // into the index of its note.
        foreach (var grid in new[] { DSP.CalculateNoteSpectrum(notes, 16000, steps), DSP.CalculateLogNoteSpectrum(notes, 16000, steps) })
            Assert.Equal(a4, DSP.FindPeak(grid, 0, grid.Length) / steps);
    }

    [Fact]
    public void A_short_gap_does_not_part_a_peak()
    {
        double[] mask = [0, 1, 1, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0];
        double[] values = [9, 1, 2, 0, 0, 3, 0, 0, 0, 0, 0, 0, 4, 0, 0, 0, 0, 0, 0];

        // The gap of two zeros joins indices 1 to 5 into one peak, with its maximum 3 at 5. The
        // six zeros before 12 part the next one. The 9 at the start is outside the mask and
        // ignored.
        Assert.Equal([5, 12], DSP.FindPeaks(values, mask));
    }
}
