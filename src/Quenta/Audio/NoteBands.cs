namespace Quenta.Audio;

/// <summary>The bands of the spectrum that belong to some notes, to tell how much of a sound comes from them.</summary>
internal sealed class NoteBands
{
    public const int Count = AudioController.WindowLength / 4;

    private const int First = 8;
    private const double Bandwidth = (double)AudioController.sampleRate / AudioController.WindowLength;
    private const int Overtones = 20;
    private const double Stiffness = .00005;

    // The distance at which an overtone is still detected: in bands, and as a share of its pitch, because guitars may be out of tune.
    private const double Width = 3;
    private const double Mistuning = .01;

    private static readonly bool[][] Known = [.. Enumerable.Range(DetectionOutput.LowestPitch, DetectionOutput.NoteCount).Select(Of)];

    private readonly bool[] _theirs = new bool[Count];

    public void Clear() => Array.Clear(_theirs);

    public void Add(int pitch)
    {
        if (pitch - DetectionOutput.LowestPitch is not (>= 0 and < DetectionOutput.NoteCount and var note)) return;
        for (var i = First; i < Count; i++) _theirs[i] |= Known[note][i];
    }

    /// <summary>The share of a sound that belongs to the notes: 1 for all of it, 0 for no more than in noise. For silence, it is 1.</summary>
    /// <param name="sound">The strength in each band.</param>
    public double ShareOf(ReadOnlySpan<double> sound)
    {
        double theirs = 0, all = 0;
        var bands = 0;
        for (var i = First; i < Math.Min(Count, sound.Length); i++)
        {
            all += sound[i];
            if (!_theirs[i]) continue;
            theirs += sound[i];
            bands++;
        }
        if (all == 0) return 1;
        var chance = (double)bands / (Count - First);
        return (theirs / all - chance) / (1 - chance);
    }

    private static bool[] Of(int pitch)
    {
        var bands = new bool[Count];
        var hertz = 440 * Math.Pow(2, (pitch - 69) / 12.0);
        for (var h = 1; h <= Overtones; h++)
        {
            var center = h * hertz * Math.Sqrt(1 + Stiffness * h * h) / Bandwidth;
            var reach = Width + Mistuning * center;
            for (var i = (int)Math.Ceiling(center - reach); i <= center + reach && i < Count; i++) bands[i] = true;
        }
        return bands;
    }
}
