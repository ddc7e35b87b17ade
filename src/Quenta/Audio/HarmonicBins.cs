namespace Quenta.Audio;

/// <summary>Maps each harmonic of each pitch to its band of the spectrum.</summary>
internal sealed class HarmonicBins
{
    private readonly int[] _bins;
    private readonly (int, int, int) _madeFor;

    public HarmonicBins(int spectrumLength, int sampleRate, int numSteps, bool tuner)
    {
        _madeFor = (spectrumLength, sampleRate, numSteps);
        _bins = new int[DSP.numNotes * numSteps * DSP.numHops];
        var bandwidth = sampleRate * 0.5 / spectrumLength;
        for (var j = 0; j < DSP.numNotes * numSteps; j++)
        {
            var (note, step) = Math.DivRem(j, numSteps);
            // Piano keys an octave above the pitch, so that half of the frequency is its first harmonic.
            var key = tuner ? 17.5 + note + (double)step / numSteps : 17.75 + note + 0.5 * step / numSteps;
            var first = 0.5 * DSP.CalculateNoteFrequency(key) / bandwidth;
            for (var h = 0; h < DSP.numHops; h++) _bins[j * DSP.numHops + h] = (int)((h + 1) * first + 0.5);
        }
    }

    public bool Fits(int spectrumLength, int sampleRate, int numSteps) => _madeFor == (spectrumLength, sampleRate, numSteps);

    public ReadOnlySpan<int> Of(int gridIndex) => _bins.AsSpan(gridIndex * DSP.numHops, DSP.numHops);
}
