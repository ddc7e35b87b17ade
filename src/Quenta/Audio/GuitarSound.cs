namespace Quenta.Audio;

/// <summary>Plucked strings made by calculation. The detector hears them as it hears a guitar.</summary>
public static class GuitarSound
{
    private const int Harmonics = 12;
    private const double Stiffness = 0.00005;
    private const double PluckedAt = 0.17;
    private const double Attack = 0.002;
    private const double Release = 0.03;

    /// <summary>How long before a stroke the strings fall silent. Without it, a note is missed now and then that sounded already as a harmonic of the last.</summary>
    private const double Lift = 0.05;

    private const float Noise = 0.0001f;

    /// <summary>
    /// A recording of strokes, each at its time in seconds with the MIDI numbers of its notes. They ring until shortly before
    /// the next stroke, or for <paramref name="ring"/> seconds. Faint noise lies under them, as in any room.
    /// </summary>
    public static float[] Record(IEnumerable<(double At, int[] Pitches)> strokes, double ring = 1, float volume = 0.2f, int rate = AudioController.sampleRate)
    {
        var inOrder = strokes.OrderBy(stroke => stroke.At).ToArray();
        var samples = new float[(int)((inOrder.LastOrDefault().At + ring + 0.5) * rate)];
        var random = new Random(1);
        for (var i = 0; i < samples.Length; i++) samples[i] = Noise * (2 * random.NextSingle() - 1);

        for (var i = 0; i < inOrder.Length; i++)
        {
            var (at, pitches) = inOrder[i];
            var end = inOrder.Skip(i + 1).Select(next => next.At - Lift).FirstOrDefault(time => time > at + Lift, at + ring);
            var seconds = Math.Min(ring, end - at);
            foreach (var pitch in pitches) Pluck(samples.AsSpan((int)(at * rate), (int)(seconds * rate)), pitch, volume, rate);
        }
        return samples;
    }

    /// <summary>Adds one note that fills the span and fades at its end.</summary>
    /// <param name="samples">Where it is added.</param>
    /// <param name="pitch">MIDI number, with a fraction when the string is out of tune.</param>
    /// <param name="volume">Loudness at the start, 0 to 1.</param>
    /// <param name="rate">Samples a second.</param>
    public static void Pluck(Span<float> samples, double pitch, float volume, int rate)
    {
        var hertz = 440 * Math.Pow(2, (pitch - 69) / 12);
        for (var h = 1; h <= Harmonics; h++)
        {
            // A stiff string's harmonics lie a little too high, and the higher ones die away first.
            var frequency = h * hertz * Math.Sqrt(1 + Stiffness * h * h);
            if (frequency > 0.45 * rate) break;
            var strength = volume * Math.Sin(Math.PI * h * PluckedAt) / h;
            var decay = Math.Exp(-(0.6 + 0.25 * h) / rate);
            var (sin, cos) = Math.SinCos(2 * Math.PI * frequency / rate);
            double re = 0, im = strength;
            for (var i = 0; i < samples.Length; i++)
            {
                var fade = Math.Min(1, Math.Min(i / (Attack * rate), (samples.Length - i) / (Release * rate)));
                samples[i] += (float)(fade * re);
                (re, im) = (decay * (re * cos + im * sin), decay * (im * cos - re * sin));
            }
        }
    }
}
