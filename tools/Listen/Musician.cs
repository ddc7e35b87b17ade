using MeltySynth;
using Quenta.Highway;
using Quenta.Sounds;
using Key = Quenta.Sounds.Key;

namespace Quenta.Listen;

/// <summary>Plays notes of the highway like a person, on an instrument of a sound font: with uneven timing and loudness, and chords string by string.</summary>
/// <param name="program">The General MIDI number of the instrument, from 0.</param>
/// <param name="isMachine">Plays like the program itself: in time and in tune, with drums and the metronome.</param>
/// <param name="hasPedal">Whether the keys ring until the end of the measure.</param>
/// <param name="louder">How much louder a pianist's left hand plays, in steps of MIDI velocity. If null, it is a little softer each time.</param>
/// <param name="longestRing">Seconds until a string is damped.</param>
internal sealed class Musician(SoundFont font, int program, bool isMachine = false, bool hasPedal = false, int? louder = null, double longestRing = 2.5)
{
    private const double Unsteadiness = .02;
    private const double CentsOff = 6;
    private const double Strum = .012;
    private const float Peak = .3f;
    private const int LeftHand = 2;

    /// <summary>How much softer the left hand plays at most, in steps of MIDI velocity.</summary>
    private const int Softer = 30;
    private const int Loudest = 127;

    /// <summary>The loudness of the metronome relative to the music, as in the program.</summary>
    private const float Click = .1f;

    private readonly Player _player = new(font, program);
    private readonly Player? _drums = isMachine ? new Player(font, 0, isDrumKit: true) : null;
    private readonly bool _hasKeys = program < 8;

    /// <param name="strokes">Groups of notes that start together, in order.</param>
    /// <param name="begin">The position on the highway where the recording starts.</param>
    /// <param name="seconds">The length of the recording.</param>
    /// <param name="random">Makes every performance different.</param>
    public Performance Play(IReadOnlyList<NoteObject[]> strokes, double begin, double seconds, Random random)
    {
        // Sound is detuned by changing its speed, so the times are stretched to compensate.
        var speed = isMachine ? 1 : Math.Pow(2, CentsOff * Normal(random) / 1200);
        var times = new Dictionary<NoteObject, double>();
        var leftHand = louder ?? -random.Next(Softer);
        var keys = new List<Key>();
        // Start with the last one, to know when each string is struck again.
        var stringEnds = new Dictionary<int, double>();
        var (measure, measureEnd) = (0, seconds);
        for (var i = strokes.Count - 1; i >= 0; i--)
        {
            if (i < strokes.Count - 1 && strokes[i][0].noteIndex.measure != measure) measureEnd = times[strokes[i + 1][0]];
            measure = strokes[i][0].noteIndex.measure;
            var at = strokes[i][0].startPosition / Referee.UnitsPerSecond - begin + (isMachine ? 0 : Unsteadiness * Normal(random));
            var strength = random.Next(65, 110);
            foreach (var (place, note) in strokes[i].OrderBy(note => note.pitchNumber).Index())
            {
                var start = Math.Max(0, at + place * Strum * (.5 + random.NextDouble()));
                // A finger holds a key for the written length, but a string rings until it is struck again.
                var line = _hasKeys ? note.pitchNumber : note.stringNumber;
                var ring = _hasKeys ? Math.Max(.1, .95 * note.size.X / Referee.UnitsPerSecond) : longestRing;
                if (_hasKeys && hasPedal) ring = Math.Max(ring, measureEnd - start);
                keys.Add(new Key(start, note.pitchNumber, Math.Min(ring, stringEnds.GetValueOrDefault(line, seconds) - start - .005), Math.Min(Loudest, strength + (note.handNumber == LeftHand ? leftHand : 0))));
                stringEnds[line] = start;
                times[note] = start;
            }
        }
        var samples = _player.Play(seconds * speed, keys.Where(key => key.Length > 0).Select(key => key with { At = key.At * speed, Length = key.Length * speed }));
        if (_drums is not null) samples = Studio.Mix(samples, _drums.Play(seconds, Beat(seconds)));
        var gain = Peak / Math.Max(1e-6f, samples.Max(Math.Abs));
        samples = [.. samples.Select(sample => gain * sample)];
        if (isMachine) AddClicks(samples);
        return new Performance(new(samples, 1, (int)(Player.Rate * speed)), times);
    }

    private static void AddClicks(float[] samples)
    {
        float[][] clicks = [Recorded("metronome-first"), Recorded("metronome")];
        for (var (beat, at) = (0, 0); at < samples.Length; at = ++beat * Player.Rate / 2)
        {
            var click = clicks[beat % 4 == 0 ? 0 : 1];
            for (var i = 0; i < click.Length && at + i < samples.Length; i++) samples[at + i] += Click * click[i];
        }

        static float[] Recorded(string name) => Platform.Sounds.Read($"sounds/{name}.ogg")!.Samples;
    }

    private static IEnumerable<Key> Beat(double seconds) => Enumerable.Range(0, (int)(4 * seconds)).SelectMany(i => new[]
    {
        new Key(i * .25, 42, .2, 80),
        new Key(i * .25, i % 4 == 0 ? 36 : 38, .2, i % 2 == 0 ? 100 : 1),
    });

    private static double Normal(Random random) => Math.Sqrt(-2 * Math.Log(1 - random.NextDouble())) * Math.Cos(2 * Math.PI * random.NextDouble());
}

/// <summary>A recording, and the time in seconds when each note was struck.</summary>
internal sealed record Performance(Platform.AudioClip Recording, Dictionary<NoteObject, double> Times);
