namespace Quenta.Audio;

/// <summary>
/// Limits the loudness of an echo: it can't be louder than everything that was heard after its sound was played. Otherwise, a player who
/// plays the same notes as the accompaniment would be taken for an echo, even with headphones on.
/// </summary>
internal sealed class EchoLimit
{
    /// <summary>The number of blocks within which an echo returns.</summary>
    private const int Back = 20;

    /// <summary>How fast the limit rises per block, because the player may take off the headphones.</summary>
    private const float Rise = 1.003f;

    /// <summary>Allows for notes that return louder than others.</summary>
    private const float Margin = 1.5f;

    private const float Unlimited = 1e6f;
    private const float Faint = 1e-3f;

    // For each third of an octave: the power played and heard in the last blocks, and the largest share of it that can return.
    private readonly int[] _groups;
    private readonly float[][] _played;
    private readonly float[][] _heard;
    private readonly float[] _limits;
    private readonly float[] _shares;
    private int _block;

    public EchoLimit(int bands)
    {
        _groups = [.. Enumerable.Range(0, bands).Select(i => (int)(3 * Math.Log2(Math.Max(i, 4) / 4.0)))];
        _limits = new float[_groups[^1] + 1];
        _shares = new float[_limits.Length];
        _played = [.. Enumerable.Range(0, Back).Select(_ => new float[_limits.Length])];
        _heard = [.. Enumerable.Range(0, Back).Select(_ => new float[_limits.Length])];
        Array.Fill(_limits, Unlimited);
    }

    /// <summary>Adds a block.</summary>
    /// <param name="played">The power of the played sound in each band.</param>
    /// <param name="re">The real parts of the recorded sound.</param>
    /// <param name="im">The imaginary parts of the recorded sound.</param>
    public void Hear(ReadOnlySpan<float> played, ReadOnlySpan<float> re, ReadOnlySpan<float> im)
    {
        var newest = _block++ % Back;
        Sum(played, _played[newest]);
        Sum(re, im, _heard[newest]);
        var oldest = _played[_block % Back];
        for (var group = 0; group < _limits.Length; group++)
            _limits[group] = Math.Min(Math.Min(Unlimited, Rise * _limits[group]), Margin * (Most(_heard, group) + Faint) / (oldest[group] + Faint / Unlimited));
    }

    /// <summary>Calculates by how much an echo must be reduced in each band. False if it is within the limit.</summary>
    public bool Exceeds(ReadOnlySpan<float> re, ReadOnlySpan<float> im, Span<float> shares)
    {
        Sum(re, im, _shares);
        var exceeds = false;
        for (var group = 0; group < _limits.Length; group++)
        {
            var most = _limits[group] * Most(_played, group);
            exceeds |= _shares[group] > most;
            _shares[group] = _shares[group] > most ? MathF.Sqrt(most / _shares[group]) : 1;
        }
        for (var i = 0; i < _groups.Length; i++) shares[i] = _shares[_groups[i]];
        return exceeds;
    }

    private static float Most(float[][] blocks, int group)
    {
        float most = 0;
        foreach (var block in blocks) most = Math.Max(most, block[group]);
        return most;
    }

    private void Sum(ReadOnlySpan<float> power, float[] sums)
    {
        Array.Clear(sums);
        for (var i = 0; i < _groups.Length; i++) sums[_groups[i]] += power[i];
    }

    private void Sum(ReadOnlySpan<float> re, ReadOnlySpan<float> im, float[] sums)
    {
        Array.Clear(sums);
        for (var i = 0; i < _groups.Length; i++) sums[_groups[i]] += re[i] * re[i] + im[i] * im[i];
    }
}
