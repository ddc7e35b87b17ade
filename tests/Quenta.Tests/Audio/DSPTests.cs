/*
 * Checks two steps of the spectrum analysis with inputs whose results can be worked out by hand.
 */
using Quenta.Audio;

namespace Quenta.Tests.Audio;

public class DSPTests
{
    private readonly DSP _dsp = new();

    [Theory]
    [InlineData(0, 0.02342)]
    [InlineData(512, 0.21747)]
    [InlineData(1024, 0.97664)]
    public void A_click_has_the_shape_of_the_analysis_window(int at, double weight)
    {
        var samples = new float[2048];
        samples[at] = 1;

        var spectrum = _dsp.CalculateLogMagnitudeSpectrumSpeed(samples);

        // The spectrum of one single sample is flat, so each band is the log of the squared window
        // weight: 0.02342 gives about -3.26.
        Assert.All(spectrum, band => Assert.Equal(2 * Math.Log10(weight), band, 3));
    }

    [Fact]
    public void The_background_is_a_centered_mean_lowered_by_the_loudness()
    {
        var background = _dsp.AvgFilterNew([1, 2, 3, 4, 5, 6], 3);

        // Each value is 0.44417 below a mean: 1.5 for the first two inputs, then 2, 3, 4, 5, and 5
        // again at the end.
        Assert.Equal([1.05583, 1.55583, 2.55583, 3.55583, 4.55583, 4.55583], background.Select(each => Math.Round(each, 5)));
    }
}
