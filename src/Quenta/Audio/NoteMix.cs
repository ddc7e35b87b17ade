namespace Quenta.Audio;

/// <summary>
/// Finds the mix of notes that best explains a new sound. Notes share overtones, so that a single note looks like several. The mix
/// divides each overtone among the notes that may have caused it.
/// </summary>
public sealed class NoteMix
{
    public const int LowestPitch = 36;
    public const int HighestPitch = 90;

    private const int Notes = HighestPitch - LowestPitch + 1;
    private const int Bands = AudioController.WindowLength / 4;

    /// <summary>The distance between two patches of noise, in bands.</summary>
    private const int NoiseWidth = 24;

    /// <summary>A ringing sound grows by at most this factor per window. Everything above is new.</summary>
    private const float Growth = 1.05f;

    /// <summary>How much of the last window's new sound still counts in this one.</summary>
    private const float Kept = .7f;

    /// <summary>In noise, even the strongest note has no more than this share of the total.</summary>
    private const float LeastOfAll = .05f;

    private const int Rounds = 8;

    private static readonly float[][] Parts = [.. Enumerable.Range(LowestPitch, Notes).Select(pitch => Mixture.Tones(pitch, Bands)), .. Mixture.Noise(Bands, NoiseWidth)];

    private readonly float[] _amounts = new float[Parts.Length];
    private readonly float[] _old = new float[Bands];
    private readonly float[] _new = new float[Bands];
    private readonly float[] _all = new float[Bands];
    private readonly float[] _wanted = new float[Bands];
    private readonly Mixture _mixture = new(Bands);
    private bool _hasBegun;

    /// <summary>Forgets everything, so that what sounds now isn't new.</summary>
    public void Reset() => _hasBegun = false;

    /// <param name="spectrum">The detector's spectrum. Pass it in for each window.</param>
    public void Hear(double[] spectrum)
    {
        for (var i = 0; i < Bands; i++)
        {
            var now = _all[i] = (float)Math.Pow(10, spectrum[i] / 2);
            _old[i] = _hasBegun ? Math.Min(now, Growth * _old[i] + 1e-6f) : now;
            _new[i] = (_hasBegun ? Kept * _new[i] : 0) + (1 - Kept) * (now - _old[i]);
        }
        Mixture.Flatten(_new, _all, _wanted);
        if (!_hasBegun) Array.Fill(_amounts, _wanted.Sum() / Parts.Length);
        _hasBegun = true;
        for (var round = 0; round < Rounds; round++) _mixture.Improve(_wanted, Parts, _amounts);
    }

    /// <summary>The amount of a note, relative to the strongest one.</summary>
    public double Share(int pitch) => _amounts[pitch - LowestPitch] / Strongest;

    /// <summary>The amount of a note, relative to its neighbors a half step away.</summary>
    public double Lead(int pitch)
    {
        var note = pitch - LowestPitch;
        var faint = .01f * Strongest;
        return (_amounts[note] + faint) / (Math.Max(_amounts[note - 1], _amounts[note + 1]) + faint);
    }

    private float Strongest
    {
        get
        {
            float strongest = 0, all = 0;
            foreach (var amount in _amounts) all += amount;
            foreach (var amount in _amounts.AsSpan(0, Notes)) strongest = Math.Max(strongest, amount);
            return Math.Max(strongest, LeastOfAll * all);
        }
    }
}
