using MeltySynth;
using Quenta.Compiler;

namespace Quenta.Sounds;

/// <summary>A small band that accompanies the first songs and exercises: drums, bass, guitar and a soft electric piano.</summary>
public sealed class Band(SoundFont font, Grooves grooves)
{
    private const int Drums = 9;

    /// <summary>The band's style: its groove, and the picking pattern of the guitar, in eighths, with strings numbered from the lowest.</summary>
    public sealed record Feel(string Groove, string Picking);

    /// <summary>Plays the chords in a loop, and returns one round whose end leads into its beginning.</summary>
    /// <param name="chords">Two chords per bar.</param>
    public float[][] Loop(Feel feel, IReadOnlyList<Chord> chords, int tempo)
    {
        var length = Samples(chords.Count * 2.0, tempo);
        var twice = Play(feel, [.. chords, .. chords], tempo, length * 2, hasCount: false);
        return [.. twice.Select(channel => channel[length..])];
    }

    /// <summary>Two bars on the first chord; sticks count in during the second one.</summary>
    public float[][] Intro(Feel feel, Chord chord, int tempo) => Play(feel, [chord, chord, chord, chord], tempo, Samples(8, tempo), hasCount: true);

    private static int Samples(double beats, int tempo) => (int)Math.Round(beats * 60 / tempo * Player.Rate);

    private float[][] Play(Feel feel, IReadOnlyList<Chord> chords, int tempo, int length, bool hasCount)
    {
        var synthesizer = new Synthesizer(font, new SynthesizerSettings(Player.Rate) { BlockSize = 32 });
        Instrument(0, 33, volume: 96, pan: 64);
        Instrument(1, 25, volume: 70, pan: 40);
        Instrument(2, 4, volume: 56, pan: 90);
        Instrument(Drums, 0, volume: 84, pan: 64);

        var events = new List<(double Beat, int Channel, int Key, int Velocity)>();
        for (var i = 0; i < chords.Count; i++) Half(events, feel, chords[i], i * 2);
        foreach (var onset in grooves.Play(feel.Groove, Meter.Common, (chords.Count + 1) / 2, tempo).Onsets)
            foreach (var note in onset.Notes.DistinctBy(note => note.Pitch)) Hit(onset.At / (double)Score.Quarter, 0.2, Drums, note.Pitch, note.Velocity + 20);
        if (hasCount)
        {
            events.RemoveAll(e => e.Channel == Drums && e.Beat >= 4);
            for (var beat = 4; beat < 8; beat++) Hit(beat, 0.2, Drums, 37, 110);
        }

        var (left, right) = (new float[length], new float[length]);
        var done = 0;
        foreach (var (beat, channel, key, velocity) in events.OrderBy(e => e.Beat).ThenBy(e => e.Velocity))
        {
            Render(Math.Min(length, Samples(beat, tempo)));
            if (velocity > 0) synthesizer.NoteOn(channel, key, velocity);
            else synthesizer.NoteOff(channel, key);
        }
        Render(length);
        return [left, right];

        void Instrument(int channel, int program, int volume, int pan)
        {
            synthesizer.ProcessMidiMessage(channel, 0xC0, program, 0);
            synthesizer.ProcessMidiMessage(channel, 0xB0, 7, volume);
            synthesizer.ProcessMidiMessage(channel, 0xB0, 10, pan);
        }

        void Hit(double beat, double beats, int channel, int key, int velocity)
        {
            events.Add((beat, channel, key, Math.Clamp(velocity, 1, 127)));
            events.Add((beat + beats, channel, key, 0));
        }

        void Render(int end)
        {
            synthesizer.Render(left.AsSpan(done, end - done), right.AsSpan(done, end - done));
            done = end;
        }
    }

    // The parts of bass, guitar and piano for one chord of half a bar.
    private static void Half(List<(double Beat, int Channel, int Key, int Velocity)> events, Feel feel, Chord chord, double beat)
    {
        var bass = 28 + Tone.Of(chord.Root - 4);
        Ring(0, 1.4, 0, bass, 100);
        Ring(1.5, 0.45, 0, chord.Steps.Contains(7) ? bass + 7 : bass, 80);

        int[] guitar = [.. chord.Steps.Concat([12, 12 + chord.Steps[1]]).Select(step => 45 + Tone.Of(chord.Root - 9) + step).Order()];
        for (var i = 0; i < 4; i++)
            if (feel.Picking[i] != '.') Ring(i * 0.5, 1, 1, guitar[Math.Min(guitar.Length - 1, feel.Picking[i] - '0')], 84 - i % 2 * 12);

        foreach (var step in chord.Steps) Ring(0, 1.9, 2, 55 + Tone.Of(chord.Root + step - 7), 70);

        void Ring(double at, double beats, int channel, int key, int velocity)
        {
            events.Add((beat + at, channel, key, velocity));
            events.Add((beat + at + beats, channel, key, 0));
        }
    }
}
