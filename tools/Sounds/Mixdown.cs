/*
 * Adds up a piece's recorded notes into one mono buffer at Player.Rate. Play goes through the
 * melody, then the rhythm and the drums if there are any: Start turns a score position into a
 * sample index, Sample supplies the decoded recording, and Add mixes it in. Decoded recordings
 * stay in a concurrent cache, because Program plays several pieces at once on one instance.
 */
using NVorbis;
using Quenta.Compiler;

namespace Quenta.Sounds;

/// <summary>Plays a piece as the program does, with the same recordings and volumes, to listen to it or measure it.</summary>
public sealed class Mixdown(string sounds)
{
    // The volumes of the program's tracks; the player's own part is a little louder.
    private const float FullVelocity = 150, Track = 0.4f, Melody = 1.1f, Own = 1.3f, DrumVolume = 0.09f;
    private const double LongestRing = 3, Fade = 0.2;

    /// <summary>
    /// The index is the MIDI key minus 35, so key 38 gives AcousticSnare. Empty names hold the
    /// places of keys without a recording. The order must match the table in Program, which names
    /// the files.
    /// </summary>
    private static readonly string[] Drums =
    [
        "AcousticBassDrum", "BassDrum", "SideStick", "AcousticSnare", "Clap", "ElectricSnare", "LowFloorTom", "ClosedHiHat", "HighFloorTom", "PedalHiHat", "LowTom", "OpenHiHat",
        "LowMidTom", "HiMidTom", "CrashCymbal1", "HighTom", "RideCymbal1", "ChineseCymbal", "RideBell", "Tambourine", "SplashCymbal", "Cowbell", "CrashCymbal2", "", "RideCymbal2",
        "", "", "", "OpenHiConga", "LowConga",
    ];

    private readonly System.Collections.Concurrent.ConcurrentDictionary<string, float[]> _samples = [];

    public float[] Play(Piece piece)
    {
        var mix = new float[(int)((piece.Melody.Score.Seconds + LongestRing) * Player.Rate)];
        var folder = piece.Instrument == "guitar" ? "guitar-melody" : "piano";
        Notes(piece.Melody.Score, folder, Track * Melody * Own);
        if (piece.Rhythm is { } rhythm) Notes(rhythm.Score, piece.Instrument == "guitar" ? "guitar" : "piano", Track);
        // The ring of 9 seconds outlasts the 2.5 seconds that Program renders, so a stroke ends
        // with its recording.
        foreach (var onset in piece.Drums?.Onsets ?? [])
            foreach (var note in onset.Notes)
                Add(mix, Sample("drums/" + Drums[note.Pitch - 35]), Start(piece.Drums!, onset), 9, DrumVolume * DrumGain(note.Pitch));
        return mix;

        void Notes(Score score, string samples, float volume)
        {
            foreach (var onset in score.Onsets)
                foreach (var note in onset.Notes)
                    Add(mix, Sample($"{samples}/{note.Pitch}"), Start(score, onset), Math.Min(LongestRing, note.Length * 60.0 / Score.Quarter / score.Tempo), volume * note.Velocity / FullVelocity);
        }
    }

    /// <summary>
    /// At tempo 120, an onset two quarters in starts after 1 second, at sample 44100.
    /// </summary>
    private static int Start(Score score, Onset onset) => (int)(onset.At * 60.0 / Score.Quarter / score.Tempo * Player.Rate);

    private static float DrumGain(int key) => key switch { 37 or 39 or 42 or 44 or 46 or 53 or 54 or 56 => 1, 49 or 51 or 52 or 55 or 57 or 59 => 0.5f, _ => 2 };

    private static void Add(float[] mix, float[] sample, int start, double ring, float volume)
    {
        var (held, fade) = ((int)(ring * Player.Rate), (float)(Fade * Player.Rate));
        // Past the held part the volume falls in a straight line over 8820 samples. The sum isn't
        // limited, so loud passages can exceed 1.
        for (var i = 0; i < sample.Length && start + i < mix.Length && i < held + fade; i++)
            mix[start + i] += sample[i] * volume * (i < held ? 1 : 1 - (i - held) / fade);
    }

    private float[] Sample(string name) => _samples.GetOrAdd(name, _ =>
    {
        using var file = new VorbisReader(Path.Combine(sounds, name + ".ogg"));
        var samples = new float[file.TotalSamples];
        file.ReadSamples(samples);
        return samples;
    });
}
