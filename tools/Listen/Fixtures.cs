/*
 * Renders a fixed table of guitar pieces with a sound font and writes each one as an Ogg file,
 * with a text file of the same name beside it. Both come from the same strokes, so the text tells
 * what the sound contains.
 */
using MeltySynth;
using Quenta.Platform;
using Quenta.Sounds;

namespace Quenta.Listen;

/// <summary>Creates short recordings for the tests. A text file next to each one lists its notes.</summary>
internal static class Fixtures
{
    /// <summary>
    /// Cents only detunes the recording. The text file keeps the nominal pitches, so the take at
    /// -30 still lists the plain open strings.
    /// </summary>
    private static readonly (string Name, int Program, Stroke[] Strokes, double Ring, double Cents)[] All =
    [
        ("steel-every-note", 25, Pieces.Melody(Pieces.EveryNote, 2.5), 0.35, 0),
        ("nylon-chords", 24, Pieces.Strum(Pieces.Chords, 1.5), 0.6, 0),
        ("clean-scale", 27, Pieces.Melody(Pieces.Scale, 8), 0.12, 0),
        ("nylon-repeated", 24, Pieces.Melody(new[] { 40, 55, 64, 76 }.Repeat(8), 8), 1, 0),
        ("steel-30-cents-flat", 25, Pieces.Melody(Pieces.OpenStrings, 2), 0.4, -30),
        ("nylon-30-cents-sharp", 24, Pieces.Melody(Pieces.OpenStrings, 2), 0.4, 30),
    ];

    public static void Write(SoundFont soundFont, string folder)
    {
        foreach (var (name, program, strokes, ring, cents) in All)
        {
            var file = Path.Combine(folder, name);
            Ogg.Write(file + ".ogg", new SampledGuitar(soundFont, program).Record(strokes, ring, cents).ToMono(Player.Rate));
            // A chord gives one line for each of its pitches, all with the same time.
            File.WriteAllLines(file + ".txt", from stroke in strokes from pitch in stroke.Pitches select new Strike(stroke.At, pitch).ToString());
        }
    }
}
