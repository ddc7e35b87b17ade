using Quenta.Sounds;
using Key = Quenta.Sounds.Key;

namespace Quenta.Listen;

/// <summary>
/// Strings calculated as noise that runs around a loop and grows duller each time. They ring long and bright, so a missing note hides
/// among the overtones of the others more often than on any recorded guitar.
/// </summary>
internal static class PluckedGuitar
{
    private const double Release = .02;

    public static float[] Play(double seconds, IEnumerable<Key> keys)
    {
        var samples = new float[(int)(seconds * Player.Rate)];
        foreach (var key in keys) Pluck(samples, key, new Random((int)(1e6 * key.At) ^ (key.Pitch << 20)));
        return samples;
    }

    private static void Pluck(float[] samples, Key key, Random random)
    {
        var hertz = 440 * Math.Pow(2, (key.Pitch - 69) / 12.0);
        var dullness = .35 + .15 * random.NextDouble();
        var ring = 2 + 4 * random.NextDouble();
        var place = .1 + .2 * random.NextDouble();
        var strength = key.Velocity / 127.0;

        // The loop has a whole number of samples; a filter delays by the rest.
        var period = Player.Rate / hertz - dullness;
        var loop = new double[(int)(period - .1)];
        var rest = period - loop.Length;
        var allPass = (1 - rest) / (1 + rest);
        var gain = Math.Pow(.001, 1 / (hertz * ring));

        var noise = new double[loop.Length];
        double low = 0;
        for (var i = 0; i < noise.Length; i++) noise[i] = low += (.3 + .5 * strength) * (2 * random.NextDouble() - 1 - low);
        var plucked = (int)(place * loop.Length);
        for (var i = 0; i < loop.Length; i++) loop[i] = noise[i] - noise[(i + loop.Length - plucked) % loop.Length];

        var first = (int)(key.At * Player.Rate);
        var length = Math.Min(samples.Length - first, (int)(key.Length * Player.Rate));
        double last = 0, into = 0, outOf = 0;
        for (var i = 0; i < length; i++)
        {
            var now = loop[i % loop.Length];
            samples[first + i] += (float)(Math.Min(1, (double)(length - i) / Player.Rate / Release) * strength * now);
            var dulled = gain * ((1 - dullness) * now + dullness * last);
            outOf = allPass * (dulled - outOf) + into;
            (last, into) = (now, dulled);
            loop[i % loop.Length] = outOf;
        }
    }
}
