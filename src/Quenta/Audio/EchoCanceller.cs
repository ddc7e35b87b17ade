using System.Numerics;
using System.Runtime.InteropServices;

namespace Quenta.Audio;

/// <summary>
/// Finds the program's own sound in the microphone's. A filter learns how the sound travels from the loudspeakers through the room, in
/// blocks and for each band. The less certain it is, the faster it learns (a Kalman filter that treats all bands as independent).
/// </summary>
internal sealed class EchoCanceller
{
    /// <summary>The number of samples to pass in at once.</summary>
    public const int Block = AudioController.StepLength;

    /// <summary>The number of past blocks that the filter covers: 0.64 s, for the delay and the room together.</summary>
    private const int Parts = 20;

    /// <summary>One more than the samples of a block, rounded up to fill whole vectors.</summary>
    private const int Bands = Block + 16;

    /// <summary>The number of parts to clean up per block.</summary>
    private const int TidiedAtOnce = 4;

    /// <summary>How much of its certainty the filter keeps from block to block.</summary>
    private const float Memory = .995f;

    private const float FirstDoubt = 4;

    // Treat the remaining sound as the player's, and as this much louder than it is: players often play the same notes as the program, and
    // these must not be learned as an echo. At first, learning matters more.
    private const float FirstCaution = 2;
    private const float Caution = 16;

    /// <summary>The number of blocks with sound until the filter has learned enough: eight seconds.</summary>
    private const float Apprenticeship = 250;

    /// <summary>Below this power per sample, there is nothing to learn.</summary>
    private const float Silence = 1e-7f;

    private readonly DSP.FFTDataSpeed _fft = new(2 * Block);

    // The last two played blocks, and the spectra of all blocks that the filter covers, with the newest at _newest.
    private readonly float[] _played = new float[2 * Block];
    private readonly Spectrum _sound = new(Parts);
    private readonly float[] _power = new float[Parts * Bands];
    private int _newest;

    // The path through the room, with the latest part first, and its uncertainty.
    private readonly Spectrum _way = new(Parts);
    private readonly float[] _doubt = new float[Parts * Bands];
    private int _tidied;
    private int _learnt;

    private readonly Spectrum _sum = new(1);
    private readonly float[] _unsure = new float[Bands];
    private readonly float[] _strength = new float[Bands];
    private readonly float[] _rest = new float[Bands];
    private readonly EchoLimit _limit = new(Bands);
    private readonly float[] _shares = new float[Bands];
    private readonly float[] _left = new float[Block];

    public EchoCanceller() => Reset();

    /// <summary>Forgets everything, because the path has changed.</summary>
    public void Reset()
    {
        _learnt = 0;
        Array.Clear(_played);
        Array.Clear(_power);
        Array.Clear(_rest);
        _sound.Clear();
        _way.Clear();
        Array.Fill(_doubt, FirstDoubt);
    }

    /// <param name="heard">A block from the microphone.</param>
    /// <param name="played">The sound that was played at the same time, or slightly earlier.</param>
    /// <param name="own">Receives the part of <paramref name="heard"/> that is the program's own sound.</param>
    public void Hear(ReadOnlySpan<float> heard, ReadOnlySpan<float> played, Span<float> own)
    {
        if (OwnSound.Power(played) > Silence * Block) _learnt++;
        _newest = (_newest + Parts - 1) % Parts;
        _played.AsSpan(Block).CopyTo(_played);
        played.CopyTo(_played.AsSpan(Block));
        for (var i = 0; i < 2 * Block; i++) (_fft.data[2 * i], _fft.data[2 * i + 1]) = (_played[i], 0);
        _fft.Transform();
        Take(_sound, _newest);
        Measure(_newest);
        TakeSecondHalf(heard);
        _limit.Hear(_power.AsSpan(_newest * Bands, Bands), _sum.Re, _sum.Im);

        Estimate();
        if (_limit.Exceeds(_sum.Re, _sum.Im, _shares))
        {
            Soften(_sum, 0);
            for (var p = 0; p < Parts; p++) Soften(_way, p);
        }
        ToSamples(_sum, 0);
        for (var i = 0; i < Block; i++) own[i] = _fft.data[2 * (i + Block)] / (2 * Block);

        for (var i = 0; i < Block; i++) _left[i] = heard[i] - own[i];
        TakeSecondHalf(_left);
        Learn();
        for (var i = 0; i < TidiedAtOnce; i++) Tidy(_tidied = (_tidied + 1) % Parts);
    }

    private static Span<Vector<float>> Vectors(float[] values, int part) => MemoryMarshal.Cast<float, Vector<float>>(values.AsSpan(part * Bands, Bands));

    private void Measure(int part)
    {
        Span<Vector<float>> re = Vectors(_sound.Re, part), im = Vectors(_sound.Im, part), power = Vectors(_power, part);
        for (var k = 0; k < power.Length; k++) power[k] = re[k] * re[k] + im[k] * im[k];
    }

    /// <summary>Calculates how all recently played sounds return from the room, and how uncertain that is.</summary>
    private void Estimate()
    {
        _sum.Clear();
        Array.Clear(_unsure);
        Array.Clear(_strength);
        Span<Vector<float>> sumRe = Vectors(_sum.Re, 0), sumIm = Vectors(_sum.Im, 0), unsure = Vectors(_unsure, 0), strength = Vectors(_strength, 0);
        for (var p = 0; p < Parts; p++)
        {
            var at = (_newest + p) % Parts;
            Span<Vector<float>> re = Vectors(_sound.Re, at), im = Vectors(_sound.Im, at), power = Vectors(_power, at);
            Span<Vector<float>> wayRe = Vectors(_way.Re, p), wayIm = Vectors(_way.Im, p), doubt = Vectors(_doubt, p);
            for (var k = 0; k < sumRe.Length; k++)
            {
                sumRe[k] += re[k] * wayRe[k] - im[k] * wayIm[k];
                sumIm[k] += re[k] * wayIm[k] + im[k] * wayRe[k];
                unsure[k] += power[k] * doubt[k];
                strength[k] += wayRe[k] * wayRe[k] + wayIm[k] * wayIm[k];
            }
        }
    }

    private void Soften(Spectrum spectrum, int part)
    {
        Span<Vector<float>> re = Vectors(spectrum.Re, part), im = Vectors(spectrum.Im, part), share = Vectors(_shares, 0);
        for (var k = 0; k < share.Length; k++) (re[k], im[k]) = (share[k] * re[k], share[k] * im[k]);
    }

    /// <summary>Corrects the path by the remaining sound, which is in the sum now.</summary>
    private void Learn()
    {
        Span<Vector<float>> sumRe = Vectors(_sum.Re, 0), sumIm = Vectors(_sum.Im, 0), step = Vectors(_unsure, 0), strength = Vectors(_strength, 0), rest = Vectors(_rest, 0);
        var caution = FirstCaution + (Caution - FirstCaution) * Math.Min(1, _learnt / Apprenticeship);
        for (var k = 0; k < step.Length; k++)
        {
            rest[k] = .8f * rest[k] + .2f * (sumRe[k] * sumRe[k] + sumIm[k] * sumIm[k]);
            step[k] = Vector<float>.One / (step[k] + caution * rest[k] + new Vector<float>(1e-9f));
            strength[k] /= new Vector<float>(Parts);
        }
        for (var p = 0; p < Parts; p++)
        {
            var at = (_newest + p) % Parts;
            Span<Vector<float>> re = Vectors(_sound.Re, at), im = Vectors(_sound.Im, at), power = Vectors(_power, at);
            Span<Vector<float>> wayRe = Vectors(_way.Re, p), wayIm = Vectors(_way.Im, p), doubt = Vectors(_doubt, p);
            for (var k = 0; k < step.Length; k++)
            {
                var gain = doubt[k] * step[k];
                wayRe[k] += gain * (re[k] * sumRe[k] + im[k] * sumIm[k]);
                wayIm[k] += gain * (re[k] * sumIm[k] - im[k] * sumRe[k]);
                var left = Vector.Max(Vector<float>.Zero, Vector<float>.One - .5f * gain * power[k]);
                doubt[k] = Memory * left * doubt[k] + (1 - Memory) * (wayRe[k] * wayRe[k] + wayIm[k] * wayIm[k] + strength[k]);
            }
        }
    }

    /// <summary>Each part may only reach back one block. Removes what learning has added beyond that.</summary>
    private void Tidy(int part)
    {
        ToSamples(_way, part);
        for (var i = 0; i < Block; i++) (_fft.data[2 * i], _fft.data[2 * i + 1]) = (_fft.data[2 * i] / (2 * Block), 0);
        Array.Clear(_fft.data, 2 * Block, 2 * Block);
        _fft.Transform();
        Take(_way, part);
    }

    /// <summary>Stores the spectrum of a block, with silence before it, in the sum.</summary>
    private void TakeSecondHalf(ReadOnlySpan<float> block)
    {
        Array.Clear(_fft.data);
        for (var i = 0; i < Block; i++) _fft.data[2 * (i + Block)] = block[i];
        _fft.Transform();
        Take(_sum, 0);
    }

    private void Take(Spectrum to, int part)
    {
        Span<float> re = to.Re.AsSpan(part * Bands), im = to.Im.AsSpan(part * Bands);
        for (var k = 0; k <= Block; k++) (re[k], im[k]) = (_fft.data[2 * k], _fft.data[2 * k + 1]);
    }

    /// <summary>Leaves the samples in the transform, not yet divided by their number. For a mirrored spectrum, the transform is its own inverse.</summary>
    private void ToSamples(Spectrum from, int part)
    {
        Span<float> re = from.Re.AsSpan(part * Bands), im = from.Im.AsSpan(part * Bands);
        for (var k = 0; k <= Block; k++) (_fft.data[2 * k], _fft.data[2 * k + 1]) = (re[k], -im[k]);
        for (var k = 1; k < Block; k++) (_fft.data[2 * (2 * Block - k)], _fft.data[2 * (2 * Block - k) + 1]) = (re[k], im[k]);
        _fft.Transform();
    }

    /// <summary>Real and imaginary parts of each band.</summary>
    private sealed class Spectrum(int parts)
    {
        public float[] Re { get; } = new float[parts * Bands];

        public float[] Im { get; } = new float[parts * Bands];

        public void Clear()
        {
            Array.Clear(Re);
            Array.Clear(Im);
        }
    }
}
