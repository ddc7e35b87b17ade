using MeltySynth;
using Quenta.Audio;
using Quenta.Lessons;
using Quenta.Platform;
using Quenta.Sounds;
using Key = Quenta.Sounds.Key;

namespace Quenta.Listen;

/// <summary>Plays shapes on the neck like a beginner: soft or loud, slowly from string to string, and slightly out of tune.</summary>
/// <param name="guitar">Plays keys for a given number of seconds, at <see cref="Player.Rate"/>.</param>
internal sealed class Beginner(Func<double, IEnumerable<Key>, float[]> guitar)
{
    private const double CentsOff = 15;
    private const double SlowestStrum = .045;
    private const double Lift = .02;
    private const float Peak = .3f;

    /// <summary>Seconds until a muted string is silent.</summary>
    private const double Thud = .02;

    /// <param name="program">The General MIDI number of the instrument, from 0.</param>
    public Beginner(SoundFont font, int program) : this(new Player(font, program).Play)
    {
    }

    /// <summary>The notes of a shape. It has a fret for each string, the lowest first. An x isn't struck, and an m is muted.</summary>
    public static InteractiveNote[] NotesOf(string shape) =>
        [.. shape.Index().Where(each => char.IsDigit(each.Item)).Select(each => InteractiveNote.At(NeckPlan.Strings - 1 - each.Index, each.Item - '0'))];

    /// <summary>What the microphone receives when shapes are struck one after the other. A string rings until it is struck again.</summary>
    public float[] Play(double seconds, Random random, params (double At, string Shape)[] strokes)
    {
        var keys = new List<Key>[NeckPlan.Strings];
        for (var line = 0; line < keys.Length; line++) keys[line] = [];
        var dead = new double[NeckPlan.Strings];
        Array.Fill(dead, seconds);
        foreach (var (at, shape) in strokes)
        {
            var strum = .005 + SlowestStrum * random.NextDouble() * random.NextDouble();
            var strength = random.Next(30, 110);
            var isUp = random.Next(4) == 0;
            foreach (var (place, note) in NotesOf(shape.Replace('m', '0')).OrderBy(note => isUp ? note.stringNumber : -note.stringNumber).Index())
            {
                var line = keys[note.stringNumber];
                var start = at + place * strum * (.5 + random.NextDouble());
                if (line.Count > 0) line[^1] = line[^1] with { Length = start - Lift - line[^1].At };
                if (shape[^(note.stringNumber + 1)] == 'm') dead[note.stringNumber] = start;
                line.Add(new Key(start, note.pitchNumber, seconds, Math.Max(20, (int)(strength * (.75 + .4 * random.NextDouble())))));
            }
        }
        var samples = new float[(int)(seconds * AudioController.sampleRate)];
        foreach (var (stringNumber, line) in keys.Index().Where(each => each.Item.Count > 0))
        {
            // Sound is detuned by changing its speed, so the times are stretched to compensate.
            var speed = Math.Pow(2, CentsOff * (2 * random.NextDouble() - 1) / 1200);
            var played = guitar(seconds * speed + Lift, line.Select(key => key with { At = key.At * speed, Length = key.Length * speed }));
            var heard = new AudioClip(played, 1, (int)(Player.Rate * speed)).ToMono(AudioController.sampleRate);
            for (var i = 0; i < Math.Min(samples.Length, heard.Length); i++)
                samples[i] += heard[i] * (float)Math.Exp(Math.Min(0, dead[stringNumber] - (double)i / AudioController.sampleRate) / Thud);
        }
        var gain = Peak / Math.Max(1e-6f, samples.Max(Math.Abs));
        return [.. samples.Select(sample => gain * sample)];
    }
}
