/*
 * Turns text into a 32-bit seed and steps a linear congruential generator from it, so the order of
 * the Next calls decides which number a caller gets.
 */
namespace Quenta.Ui;

/// <summary>Random numbers for a picture; the same text always gives the same numbers.</summary>
public sealed class ArtRandom(uint seed)
{
    private uint _state = seed;

    public ArtRandom(string text) : this(Hash(text))
    {
    }

    public double Next(double from = 0, double to = 1)
    {
        _state = unchecked(_state * 1664525 + 1013904223);
        // The shift leaves the upper 24 bits; divided by 2^24, they give a fraction below 1.
        return from + (to - from) * ((_state >> 8) / 16777216.0);
    }

    public static uint Hash(string text)
    {
        unchecked
        {
            var hash = 2166136261;
            foreach (var letter in text) hash = (hash ^ letter) * 16777619;
            hash = (hash ^ (hash >> 15)) * 2246822507;
            return hash ^ (hash >> 13);
        }
    }
}
