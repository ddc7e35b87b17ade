namespace Quenta.Audio;

/// <summary>Synthesizes plucked strings. To the detector, they sound like a guitar.</summary>
public static class GuitarSound
{
    private const int Harmonics = 12;
    private const double Stiffness = 0.00005;
    private const double PluckedAt = 0.17;
    private const double Attack = 0.002;
    private const double Release = 0.03;

    /// <summary>The strings stop this long before a stroke. Otherwise, notes that were harmonics of the last stroke would sometimes be missed.</summary>
    private const double Lift = 0.05;

    private const float Noise = 0.0001f;

    /// <summary>
    /// Records strokes, each with its time in seconds and the MIDI numbers of its notes. They ring until shortly before the next stroke, or
    /// for <paramref name="ring"/> seconds. There is faint noise, as in any room.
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
    /// <param name="pitch">The MIDI number, with a fraction if the string is out of tune.</param>
    /// <param name="volume">The loudness at the start, from 0 to 1.</param>
    /// <param name="rate">Samples per second.</param>
    public static void Pluck(Span<float> samples, double pitch, float volume, int rate)
    {
        var hertz = 440 * Math.Pow(2, (pitch - 69) / 12);
        for (var h = 1; h <= Harmonics; h++)
        {
            // The harmonics of a stiff string are slightly too high, and the higher ones fade first.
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
