/*
 * Renders keys to mono samples. Play turns each key into an on and an off event, sorts them by
 * time, and renders up to each event before sending it, because the synthesizer's time advances
 * only by rendering. Each call has its own synthesizer, so Program can run calls on one Player in
 * parallel.
 */
using MeltySynth;

namespace Quenta.Sounds;

/// <summary>A pressed key: its start, pitch and length; times are in seconds.</summary>
public readonly record struct Key(double At, int Pitch, double Length, int Velocity = 100);

/// <summary>Plays one instrument of a sound font, without effects and in one channel.</summary>
public sealed class Player(SoundFont font, int program, bool isDrumKit = false)
{
    public const int Rate = 44100;

    public float[] Play(double seconds, params IEnumerable<Key> keys)
    {
        var synthesizer = new Synthesizer(font, new SynthesizerSettings(Rate) { EnableReverbAndChorus = false, BlockSize = 32 });
        var channel = isDrumKit ? 9 : 0;
        synthesizer.ProcessMidiMessage(channel, 0xC0, program, 0);

        var left = new float[(int)(seconds * Rate)];
        var right = new float[left.Length];
        // The sort is stable: if a key ends just as a later one in the list starts at the same
        // pitch, the off event still comes first.
        var events = keys.SelectMany(key => new[] { (Time: key.At, key, IsOn: true), (Time: key.At + key.Length, key, IsOn: false) }).OrderBy(e => e.Time);
        var done = 0;
        foreach (var (time, key, isOn) in events)
        {
            Render(Math.Min(left.Length, (int)(time * Rate)));
            if (isOn) synthesizer.NoteOn(channel, key.Pitch, key.Velocity);
            else synthesizer.NoteOff(channel, key.Pitch);
        }
        Render(left.Length);
        return [.. left.Zip(right, (l, r) => (l + r) / 2)];

        void Render(int end)
        {
            synthesizer.Render(left.AsSpan(done, end - done), right.AsSpan(done, end - done));
            done = end;
        }
    }
}
