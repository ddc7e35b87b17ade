/*
 * Mixes background sound for a room from a sound font, recordings of voices and calculated noises.
 * Play fills its buffer scene by scene with talk, music or both, while Piano makes one continuous
 * piece. Each ingredient is brought to the same peak by Loud before Add lays it over the rest at
 * its own volume. The caller's Random makes all choices, so the order of the draws decides what a
 * seed sounds like.
 */
using MeltySynth;
using Quenta.Audio;
using Quenta.Platform;
using Quenta.Sounds;
using Key = Quenta.Sounds.Key;

namespace Quenta.Listen;

/// <summary>Sounds in the room while nobody plays: people talking, bands, and noises from films.</summary>
internal static class Television
{
    private const int Rate = AudioController.sampleRate;
    /// <summary>
    /// Seconds until something else is on. Music makes exactly this much, and Add drops what a
    /// shorter last scene can't hold.
    /// </summary>
    private const int Scene = 4;
    private const int Effects = 5;

    /// <summary>Pianos, organs, basses, strings, brass, reeds, flutes and synthesizers.</summary>
    private static readonly int[] Band = [0, 4, 16, 33, 38, 48, 50, 56, 61, 65, 73, 80, 81, 88, 90];

    /// <summary>
    /// Semitones above the root. Piano draws only from the first two.
    /// </summary>
    private static readonly int[][] Chords = [[0, 4, 7], [0, 3, 7], [0, 4, 7, 10], [0, 3, 7, 10], [0, 5, 7]];

    /// <param name="font">Provides the bands.</param>
    /// <param name="voices">Recordings of people talking.</param>
    /// <param name="seconds">The length.</param>
    /// <param name="random">Chooses what is on.</param>
    public static float[] Play(SoundFont font, float[][] voices, int seconds, Random random)
    {
        var samples = new float[seconds * Rate];
        for (var start = 0; start < samples.Length; start += Scene * Rate)
        {
            var scene = samples.AsSpan(start, Math.Min(Scene * Rate, samples.Length - start));
            // 0 is talk with effects, 1 is music alone, and 2 is talk over quiet music. In the
            // last case the peak is at most .3 + .3 * .3 = .39.
            var kind = random.Next(3);
            if (kind != 0) Add(scene, Music(font, random), kind == 1 ? 1 : .3f);
            if (kind != 1) Add(scene, Part(voices[random.Next(voices.Length)], scene.Length, random), 1);
            if (kind == 0) for (var i = 0; i < Effects; i++) Add(scene[random.Next(scene.Length)..], Effect(random), .7f * random.NextSingle());
        }
        return samples;
    }

    /// <summary>Somebody plays the piano next door.</summary>
    public static float[] Piano(SoundFont font, int seconds, Random random)
    {
        var root = random.Next(12);
        int[] scale = [0, 2, 4, 5, 7, 9, 11];
        var pace = .2 + .3 * random.NextDouble();
        var keys = new List<Key>();
        for (double at = 0; at < seconds; at += pace)
        {
            // The melody stays between 60 and 82. A note lasts .8 to 1.8 times the pace, so it may
            // ring into the next one.
            keys.Add(new Key(at, 60 + root + scale[random.Next(7)], pace * (.8 + random.NextDouble()), random.Next(50, 110)));
            if (random.Next(3) == 0)
                foreach (var step in Chords[random.Next(2)]) keys.Add(new Key(at, 48 + root + step + new[] { 0, 5, 7 }[random.Next(3)], 2 * pace, random.Next(40, 90)));
        }
        return Loud(new AudioClip(new Player(font, 0).Play(seconds, keys), 1, Player.Rate).ToMono(Rate));
    }

    private static float[] Music(SoundFont font, Random random)
    {
        var beat = .3 + .3 * random.NextDouble();
        var root = random.Next(36, 48);
        // Two keys per beat: with a beat of .5 s, 16 fill the scene. Key 42 falls between the
        // beats, while 36 and 38 take turns on them.
        var drums = Enumerable.Range(0, (int)(2 * Scene / beat)).Select(i => new Key(i * beat / 2, i % 2 == 1 ? 42 : i % 4 == 0 ? 36 : 38, .2, random.Next(60, 110)));
        var mix = new Player(font, 0, isDrumKit: true).Play(Scene, drums);
        for (var player = 0; player < 4; player++)
        {
            var keys = new List<Key>();
            for (var bar = 0; bar * 4 * beat < Scene; bar++)
            {
                // Nothing is drawn at random here, so all four players agree on the chord of a
                // bar. With root 40, bar 1 takes the second chord and moves it up by 9, which
                // gives 49, 52 and 56.
                var chord = Chords[(bar + root) % Chords.Length].Select(step => root + step + new[] { 0, 5, 7, 9 }[(bar * 3 + root) % 4]).ToArray();
                for (var at = 0; at < 4; at++)
                {
                    // The first player repeats the lowest note on each beat, the second holds the
                    // chord for two beats an octave higher, and the others play single chord notes
                    // two octaves up, leaving out about a third of the beats.
                    if (player == 0) keys.Add(new Key((4 * bar + at) * beat, chord[0], beat * .9, 100));
                    else if (player == 1 && at % 2 == 0) keys.AddRange(chord.Select(pitch => new Key((4 * bar + at) * beat, pitch + 12, 2 * beat, 80)));
                    else if (player > 1 && random.Next(3) > 0) keys.Add(new Key((4 * bar + at) * beat, chord[random.Next(chord.Length)] + 24, beat * random.Next(1, 3), random.Next(70, 110)));
                }
            }
            mix = Studio.Mix(mix, new Player(font, player == 0 ? 33 : Band[random.Next(Band.Length)]).Play(Scene, keys));
        }
        return Loud(new AudioClip(mix, 1, Player.Rate).ToMono(Rate));
    }

    /// <summary>A bang, a siren, or something that falls.</summary>
    private static float[] Effect(Random random)
    {
        var effect = new float[(int)(Rate * (.1 + random.NextDouble()))];
        var (from, to) = (200 + 2000 * random.NextDouble(), 100 + 2000 * random.NextDouble());
        var noise = random.NextSingle();
        float low = 0;
        double phase = 0;
        for (var i = 0; i < effect.Length; i++)
        {
            var part = (double)i / effect.Length;
            // The phase is summed up sample by sample, so the tone glides from one frequency to
            // the other without a jump.
            phase += 2 * Math.PI * (from + (to - from) * part) / Rate;
            low += .3f * (2 * random.NextSingle() - 1 - low);
            // Fades to about 2 % at the end. The random share decides between dull noise and a
            // tone with two overtones.
            effect[i] = (float)Math.Exp(-4 * part) * (noise * low + (1 - noise) * (float)(Math.Sin(phase) + .5 * Math.Sin(2 * phase) + .3 * Math.Sin(3 * phase)));
        }
        return Loud(effect);
    }

    /// <summary>
    /// The voice must be at least as long as the part, and already have the sample rate of the
    /// detector, as it is not converted here.
    /// </summary>
    private static float[] Part(float[] voice, int length, Random random) => Loud([.. voice.AsSpan(random.Next(voice.Length - length), length)]);

    private static float[] Loud(float[] samples)
    {
        // The lower limit keeps silence from being divided by zero.
        var gain = .3f / Math.Max(1e-6f, samples.Max(Math.Abs));
        return [.. samples.Select(sample => gain * sample)];
    }

    /// <summary>
    /// Changes the samples in place and ignores what is longer than they are. Sums are not limited.
    /// </summary>
    public static void Add(Span<float> samples, float[] more, float volume)
    {
        for (var i = 0; i < Math.Min(samples.Length, more.Length); i++) samples[i] += volume * more[i];
    }
}
