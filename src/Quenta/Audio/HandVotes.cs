namespace Quenta.Audio;

/// <summary>
/// Tells whether a pianist's hand struck its notes when both hands have notes to play. Each harmonic of these notes votes. What counts for
/// or against them was learned from many performances: see <c>tools/Listen --learn</c>.
/// </summary>
public sealed partial class HandVotes
{
    /// <summary>The number of facts about each harmonic.</summary>
    public const int Facts = 7;

    private const int Harmonics = 8;
    private const int Bands = NoteBands.Count;
    private const double Bandwidth = (double)AudioController.sampleRate / AudioController.WindowLength;

    /// <summary>Below this band, there is mostly noise.</summary>
    private const int Lowest = 8;

    /// <summary>The distance in bands at which two harmonics still disturb each other.</summary>
    private const float Near = 2;

    /// <summary>The level of silence.</summary>
    private const float Silence = -9;

    private const float LeastOverlap = .1f;

    /// <summary>The range of all facts, in powers of ten.</summary>
    private const float Most = 4;

    // The windows after a stroke in which notes can count. Earlier ones hold too little of the new sound, and in later ones it fades.
    private const int First = 2;
    private const int Last = 5;

    // The decimal logarithm of the amplitude around each band, in the last two windows and before the stroke.
    private float[] _now = new float[Bands];
    private float[] _last = new float[Bands];
    private readonly float[] _before = new float[Bands];
    private readonly float[] _facts = new float[Facts];
    private float _loudest;
    private int _sinceStroke;

    /// <summary>Whether the last stroke is so recent that its notes can be told.</summary>
    public bool CanTell => _sinceStroke is >= First and <= Last;

    /// <summary>Whether this is the last window in which the notes of a stroke can be told, and the surest.</summary>
    public bool IsSure => _sinceStroke == Last;

    /// <param name="spectrum">The detector's spectrum of each window, in order.</param>
    /// <param name="isStroke">Whether a stroke begins in this window. Everything before it is old sound.</param>
    public void Hear(ReadOnlySpan<double> spectrum, bool isStroke)
    {
        _sinceStroke = isStroke ? 0 : _sinceStroke + 1;
        (_now, _last) = (_last, _now);
        if (isStroke) _last.CopyTo(_before, 0);
        _loudest = float.NegativeInfinity;
        for (var i = 1; i < Math.Min(Bands, spectrum.Length - 1); i++)
        {
            // Strings are a little out of tune, so the neighboring bands count, too.
            _now[i] = Math.Max(Silence, (float)Math.Max(spectrum[i], Math.Max(spectrum[i - 1], spectrum[i + 1])) / 2);
            if (i >= Lowest) _loudest = Math.Max(_loudest, _now[i]);
        }
    }

    /// <summary>Whether a hand took part in the last stroke.</summary>
    /// <param name="hand">The pitches that the hand has to play.</param>
    /// <param name="other">The pitches that the other hand has to play at the same time.</param>
    public bool IsStruck(List<int> hand, List<int> other) => CanTell && CountFor(hand, other) > 0;

    /// <summary>How clearly the votes are for a hand; negative if they are against it. To compare what it may have struck.</summary>
    public float CountFor(List<int> hand, List<int> other)
    {
        float votes = 0;
        foreach (var pitch in hand)
            for (var harmonic = 1; harmonic <= Harmonics && Describe(pitch, harmonic, other); harmonic++)
                foreach (var voter in Voters)
                {
                    var sum = voter[1];
                    for (var i = 0; i < Facts; i++) sum += voter[i + 2] * _facts[i];
                    votes += voter[0] * MathF.Tanh(sum);
                }
        return votes / hand.Count + Bias;
    }

    /// <summary>Returns the facts about all harmonics of a hand's notes, one after the other, to learn from them.</summary>
    public float[] FactsAbout(List<int> hand, List<int> other)
    {
        var facts = new List<float>();
        foreach (var pitch in hand)
            for (var harmonic = 1; harmonic <= Harmonics && Describe(pitch, harmonic, other); harmonic++)
                facts.AddRange(_facts);
        return [.. facts];
    }

    /// <summary>Finds the facts about a harmonic. Returns false if it is too high to be heard.</summary>
    private bool Describe(int pitch, int harmonic, List<int> other)
    {
        var first = Hertz(pitch);
        var hertz = harmonic * first;
        if (!IsAudible(hertz)) return false;
        var level = Level(_now, hertz);

        // If another note has a harmonic here, this one must rise above that note's neighboring harmonics.
        float overlap = 0, excess = 0;
        foreach (var each in other)
        {
            var step = Hertz(each);
            var nearest = Math.Max(1, MathF.Round(hertz / step)) * step;
            var distance = (hertz - nearest) / (float)Bandwidth / Near;
            var near = MathF.Exp(-distance * distance);
            if (near > LeastOverlap)
            {
                var above = level - Around(nearest, step, level);
                excess = overlap > LeastOverlap ? Math.Min(excess, above) : above;
            }
            overlap = Math.Max(overlap, near);
        }

        _facts[0] = level - _loudest;
        _facts[1] = level - Level(_before, hertz);
        _facts[2] = excess;
        _facts[3] = overlap;
        _facts[4] = level - Math.Min(Level(_now, hertz - first / 2), IsAudible(hertz + first / 2) ? Level(_now, hertz + first / 2) : float.PositiveInfinity);
        _facts[5] = harmonic / 4f - 1;
        _facts[6] = (pitch - 60) / 12f;
        for (var i = 0; i < Facts; i++) _facts[i] = Math.Clamp(_facts[i], -Most, Most);
        return true;
    }

    /// <summary>The mean level of the harmonics below and above one.</summary>
    private float Around(float hertz, float step, float otherwise)
    {
        var below = hertz > 1.5f * step ? Level(_now, hertz - step) : float.NaN;
        var above = IsAudible(hertz + step) ? Level(_now, hertz + step) : float.NaN;
        return (below, above) switch
        {
            (float.NaN, float.NaN) => otherwise,
            (float.NaN, _) => above,
            (_, float.NaN) => below,
            _ => (below + above) / 2,
        };
    }

    private static bool IsAudible(float hertz) => hertz < (Bands - 2) * Bandwidth;

    private static float Level(float[] levels, float hertz) => levels[Math.Max(1, (int)(hertz / Bandwidth + .5))];

    private static float Hertz(int pitch) => 440 * MathF.Pow(2, (pitch - 69) / 12f);
}
