using MeltySynth;
using Quenta.Platform;
using Quenta.Sounds;
using Key = Quenta.Sounds.Key;

namespace Quenta.Listen;

/// <summary>Plays the recorded strings of a sound font into the microphone.</summary>
/// <param name="program">The General MIDI number of the instrument, from 0.</param>
internal sealed class SampledGuitar(SoundFont font, int program)
{
    private const float Noise = 0.0001f;

    /// <summary>The time between two strings of a chord.</summary>
    private const double Strum = 0.012;

    private readonly Player _player = new(font, program);

    /// <param name="strokes">Ordered by time.</param>
    /// <param name="ring">The maximum length of a note in seconds. Strings that are struck again stop earlier.</param>
    /// <param name="cents">How far everything is out of tune.</param>
    /// <param name="volume">The loudness; 1 is that of the font.</param>
    public AudioClip Record(Stroke[] strokes, double ring = 1, double cents = 0, float volume = 1)
    {
        // Sound is detuned by changing its speed, so the times are stretched to compensate.
        var speed = Math.Pow(2, cents / 1200);
        var keys = Keys(strokes, ring).Select(key => key with { At = key.At * speed, Length = key.Length * speed });
        var samples = _player.Play((strokes[^1].At + ring + 0.5) * speed, keys);
        var random = new Random(1);
        for (var i = 0; i < samples.Length; i++) samples[i] = volume * samples[i] + Noise * (2 * random.NextSingle() - 1);
        return new AudioClip(samples, 1, (int)(Player.Rate * speed));
    }

    private static IEnumerable<Key> Keys(Stroke[] strokes, double ring) =>
        from stroke in strokes.Index()
        from note in stroke.Item.Pitches.Index()
        let start = stroke.Item.At + note.Index * Strum
        let again = strokes.Skip(stroke.Index + 1).Where(next => next.Pitches.Contains(note.Item)).Select(next => next.At).FirstOrDefault(double.MaxValue)
        select new Key(start, note.Item, Math.Min(ring, again - 0.005 - start), 90);
}
