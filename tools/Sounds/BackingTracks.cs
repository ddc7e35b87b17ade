/*
 * Writes a loop and an intro as Ogg files for each row of a table. A row names a piece in the
 * workshop, and the whole melody or one drill of it sets the number of bars and the tempo. The
 * chords come from the row or, if it has none, from the rhythm part of the piece; Band plays them,
 * and Studio levels the result before it is written.
 */
using Quenta.Compiler;

namespace Quenta.Sounds;

/// <summary>The backing tracks of the first songs and exercises: an intro, and a loop as long as the music.</summary>
public sealed class BackingTracks(Band band, Workshop workshop)
{
    private const float Loudness = 0.25f;

    /// <summary>
    /// Each digit picks a chord tone for one eighth of a half bar, with 0 as the lowest; Band plays
    /// its highest tone for digits beyond the last.
    /// </summary>
    private static readonly Band.Feel Calm = new("ballad 1", "0213"), Gentle = new("ballad 2", "0231"), Steady = new("plain", "0321"), Lively = new("tambourine", "0323");

    // Two chords per bar. A drill number selects that drill, and -1 the whole piece.
    private static readonly (string Name, string Intro, int Piece, int Drill, Band.Feel Feel, string Chords)[] Tracks =
    [
        ("open_e2_drills_bgm", "open_e2_drills_intro", 2657, 0, Calm, "Am Am Fmaj7 Fmaj7 C C Em Em"),
        ("fret_1_drills_bgm", "fret_1_drills_intro", 2818, 0, Calm, "F F Dm Dm A# A# F F"),
        ("canon_in_d_lvl_1_drills_bgm", "canon_in_d_lvl_1_drills_intro", 534, 0, Gentle, "D A Bm F#m G D G A D A Bm F#m G D G A"),
        ("string_1_frets_exercise_drills4_bgm", "string_1_frets_exercise_drills4_intro", 2720, 0, Steady, "C C Am Am C C Am Am C F C F G7 G7 C C"),
        ("string_1_frets_exercise_extr_drills_bgm", "string_1_frets_exercise_extr_drills_intro", 2726, 0, Lively, "C C F C C C F C Em Em C G Em D Em Em"),
        ("string_2_frets_exercise_drills_bgm", "string_2_frets_exercise_drills_intro", 2721, 0, Steady, "G G G G C C C C G C G C G G C C"),
        ("string_2_frets_exercise_extr_drills_bgm", "string_2_frets_exercise_extr_drills_intro", 2727, 0, Lively, "C C C C Dm7 Dm7 G C G G G C C G C C"),
        ("air_bubbles2_bgm", "air_bubbles2_intro", 2744, -1, Gentle, ""),
        ("air_bubbles2_drill_0_bgm", "air_bubbles2_intro", 2744, 0, Gentle, ""),
        ("on_this_day_bgm", "on_this_day_intro", 2746, -1, Calm, ""),
        ("on_this_day_drill_0_bgm", "on_this_day_intro", 2746, 0, Calm, ""),
        ("easy_song_bgm", "easy_song_intro", 2640, -1, Lively, ""),
        ("easy_song_drill_0_bgm", "easy_song_intro", 2640, 0, Lively, ""),
    ];

    public void Write(string folder)
    {
        foreach (var (name, intro, number, drill, feel, written) in Tracks)
        {
            var piece = workshop.Piece(number);
            var score = drill < 0 ? piece.Melody.Score : piece.Melody.Drills[drill];
            // A row without chords needs a piece with a rhythm part.
            var chords = written != "" ? [.. written.Split(' ').Select(Chord.Parse)] : Chords(piece.Rhythm!.Score, score.Bars);
            // A loop of another length would drift away from the music, so 4 bars need exactly 8
            // chords.
            if (chords.Length != score.Bars * 2) throw new FormatException($"{name} has {chords.Length / 2} bars of chords for {score.Bars} bars of music.");
            Ogg.Write(Path.Combine(folder, name + ".ogg"), Studio.Level(band.Loop(feel, chords, score.Tempo), Loudness));
            // A piece and its drill share an intro name, so the drill, which comes later in the
            // table, writes it last.
            Ogg.Write(Path.Combine(folder, intro + ".ogg"), Studio.Level(band.Intro(feel, chords[0], score.Tempo), Loudness));
        }
    }

    /// <summary>
    /// Each half bar takes the latest named chord at or before its start: if a bar lasts 96 units,
    /// half 3 looks back from 3 * 96 / 2 = 144. The onsets must be in order of time, and a chord
    /// must be named at the very start, or Last throws.
    /// </summary>
    private static Chord[] Chords(Score rhythm, int bars) =>
        [.. Enumerable.Range(0, bars * 2).Select(half => Chord.Parse(rhythm.Onsets.Last(onset => onset.Chord != "" && onset.At <= half * rhythm.Meter.Bar / 2).Chord))];
}
