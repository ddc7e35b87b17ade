using System.Numerics;

namespace Quenta.Audio;

/// <summary>Finds how much of each of some spectra makes up another one.</summary>
internal sealed class Mixture(int bands)
{
    /// <summary>Nothing is ever gone for good.</summary>
    public const float Least = .001f;

    private readonly float[] _mixed = new float[bands];

    /// <summary>Patches of noise side by side, for all that isn't a note.</summary>
    public static float[][] Noise(int bands, int width) =>
        [.. Enumerable.Range(0, bands / width + 1).Select(patch => Whole([.. Enumerable.Range(0, bands).Select(i => (float)Math.Exp(-2 * Math.Pow((double)i / width - patch, 2)))]))];

    /// <summary>Makes the sum of a part 1.</summary>
    public static float[] Whole(float[] part)
    {
        var sum = 0f;
        foreach (var value in part) sum += value;
        for (var i = 0; i < part.Length; i++) part[i] /= sum;
        return part;
    }

    /// <summary>Each part gets more where the mix lacks something, and less where there is too much.</summary>
    public void Improve(float[] wanted, ReadOnlySpan<float[]> parts, Span<float> amounts)
    {
        Array.Clear(_mixed);
        for (var part = 0; part < parts.Length; part++)
            if (amounts[part] > Least)
                for (var i = 0; i < bands; i += Vector<float>.Count)
                    (new Vector<float>(_mixed, i) + amounts[part] * new Vector<float>(parts[part], i)).CopyTo(_mixed, i);
        for (var i = 0; i < bands; i++) _mixed[i] = wanted[i] / (_mixed[i] + 1e-9f);
        for (var part = 0; part < parts.Length; part++)
        {
            var lack = Vector<float>.Zero;
            for (var i = 0; i < bands; i += Vector<float>.Count) lack += new Vector<float>(_mixed, i) * new Vector<float>(parts[part], i);
            amounts[part] = Math.Max(Least, amounts[part] * Vector.Sum(lack));
        }
    }
}
