/*
 * Renders keys as plucked strings by adding decaying sine waves, one for each harmonic. Play mixes
 * the keys into one buffer through Pluck, whose random generator is seeded from the key's time and
 * pitch, so the timbre varies between strokes but a repeated call gives the same samples.
 */
using Quenta.Sounds;
using Key = Quenta.Sounds.Key;

namespace Quenta.Listen;

/// <summary>Synthesized strings. Each stroke uses a different one: plucked elsewhere, stiffer or softer, brighter or duller.</summary>
internal static class ModelGuitar
{
    private const int Harmonics = 30;
    private const double Highest = 9000;
    private const double Attack = .0015;
    private const double Release = .02;

    public static float[] Play(double seconds, IEnumerable<Key> keys)
    {
        var samples = new float[(int)(seconds * Player.Rate)];
        foreach (var key in keys) Pluck(samples, key, new Random(Seed(key)));
        return samples;
    }

    /// <summary>The same stroke always sounds the same.</summary>
    private static int Seed(Key key) => (int)(1e6 * key.At) ^ (key.Pitch << 20);

    private static void Pluck(float[] samples, Key key, Random random)
    {
        var first = (int)(key.At * Player.Rate);
        // Cut at the end of the buffer; a key that starts later gets a negative length and adds
        // nothing.
        var length = Math.Min(samples.Length - first, (int)(key.Length * Player.Rate));
        var strength = key.Velocity / 127.0;
        var place = .08 + .25 * random.NextDouble();
        var stiffness = .00002 + .0004 * Math.Pow(random.NextDouble(), 2);
        var dullness = .9 + 1.2 * random.NextDouble() - .4 * strength;
        var fading = .3 + 1.2 * random.NextDouble();
        // Plucking hard makes the string sharp for a moment.
        var pull = .0025 * strength * strength * random.NextDouble();
        var hertz = 440 * Math.Pow(2, (key.Pitch - 69) / 12.0);
        for (var h = 1; h <= Harmonics && h * hertz < Highest; h++)
        {
            // The sine silences harmonics that have a node where the string is plucked: at place
            // .25, the fourth.
            var volume = Math.Pow(strength, 1.5) * Math.Sin(Math.PI * h * place) * Math.Pow(h, -dullness) * (.6 + .8 * random.NextDouble());
            var decay = fading * (1 + .25 * h + 2 * random.NextDouble());
            // Stiffness stretches the higher harmonics, while the divisor keeps the first one at
            // hertz.
            var turn = 2 * Math.PI * h * hertz * Math.Sqrt((1 + stiffness * h * h) / (1 + stiffness)) / Player.Rate;
            var (beat, beating) = (.3 * random.NextDouble(), 1 + 2 * random.NextDouble());
            var phase = 0.0;
            for (var i = 0; i < length; i++)
            {
                var time = (double)i / Player.Rate;
                phase += turn * (1 + pull * Math.Exp(-8 * time));
                // Fades in over 1.5 ms and out over the last 20 ms, so that the note's edges don't
                // click.
                var ends = Math.Min(1, Math.Min(time / Attack, (double)(length - i) / Player.Rate / Release));
                samples[first + i] += (float)(ends * volume * Math.Exp(-decay * time) * (1 - beat + beat * Math.Cos(beating * time)) * Math.Sin(phase));
            }
        }
    }
}
