using MeltySynth;
using Quenta.Platform;
using Quenta.Sounds;
using Key = Quenta.Sounds.Key;

namespace Quenta.Listen;

/// <summary>Plays the recorded strings of a sound font into the microphone.</summary>
/// <param name="font">The font.</param>
/// <param name="program">The instrument's number in General MIDI, from 0.</param>
internal sealed class SampledGuitar(SoundFont font, int program)
{
    private const float Noise = 0.0001f;

    /// <summary>From one string of a chord to the next.</summary>
    private const double Strum = 0.012;

    private readonly Player _player = new(font, program);

    /// <param name="strokes">In the order of their times.</param>
    /// <param name="ring">Seconds that each note rings at most; a string that is struck again falls silent first.</param>
    /// <param name="cents">How far everything is out of tune.</param>
    /// <param name="volume">Of the recording, 1 being as the font has it.</param>
    public AudioClip Record(Stroke[] strokes, double ring = 1, double cents = 0, float volume = 1)
    {
        // Out of tune is played faster or slower, so the times are stretched the other way.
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
