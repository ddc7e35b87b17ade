/*
 * Checks how a key decides between sharps and flats, for chord symbols and for single notes.
 * Chords are spelled by a Spelling made from a number of fifths, while for notes Spelling.Of works
 * out the spelling from all pitches of a piece. Write then turns staff position and alteration
 * back into a readable name.
 */
using Quenta.Content;

namespace Quenta.Tests.Content;

public class SpellingTests
{
    /// <summary>
    /// Fifths below 0 stand for flats and above 0 for sharps. The kind of chord matters too: with
    /// 0, D# becomes Eb but D#dim stays.
    /// </summary>
    [Theory]
    [InlineData(-1, "A#m7", "Bbm7")]
    [InlineData(-4, "G#", "Ab")]
    [InlineData(2, "F#m", "F#m")]
    [InlineData(-4, "Gm", "Gm")]
    [InlineData(0, "D#", "Eb")]
    [InlineData(0, "D#dim", "D#dim")]
    [InlineData(3, "C#7", "C#7")]
    [InlineData(0, "", "")]
    public void Chords_are_named_like_their_notes(int fifths, string chord, string written) => Assert.Equal(written, new Spelling(fifths).ChordOf(chord));

    /// <summary>A pianist finds a note by its letter, which is its position on the staff.</summary>
    [Theory]
    [InlineData("C major", "60 62 64 65 67 69 71 40", "C4 D4 E4 F4 G4 A4 B4 E2")]
    [InlineData("F major", "65 67 69 70 72 74 76 77", "F4 G4 A4 B♭4 C5 D5 E5 F5")]
    [InlineData("B flat major", "58 60 62 63 65 67 69 70", "B♭3 C4 D4 E♭4 F4 G4 A4 B♭4")]
    [InlineData("G minor", "67 69 70 72 74 75 66 67", "G4 A4 B♭4 C5 D5 E♭5 F♯4 G4")]
    [InlineData("D major", "62 64 66 67 69 71 73 74", "D4 E4 F♯4 G4 A4 B4 C♯5 D5")]
    [InlineData("E minor with its leading note", "64 66 67 69 71 72 74 63 64", "E4 F♯4 G4 A4 B4 C5 D5 D♯4 E4")]
    [InlineData("C minor with an ending in C major", "60 62 63 65 67 68 71 72 62 63 65 67 71 72 62 64 65 67 71 72 62 64 67 67", "C4 D4 E♭4 F4 G4 A♭4 B4 C5 D4 E♭4 F4 G4 B4 C5 D4 E4 F4 G4 B4 C5 D4 E4 G4 G4")]
    [InlineData("A minor with notes from outside", "69 71 72 74 76 75 76 68 69 70", "A4 B4 C5 D5 E5 D♯5 E5 G♯4 A4 B♭4")]
    [InlineData("A major with notes of A minor", "69 71 73 74 76 78 80 81 72 67", "A4 B4 C♯5 D5 E5 F♯5 G♯5 A5 C5 G4")]
    [InlineData("D flat major", "61 63 65 66 68 70 72 73", "D♭4 E♭4 F4 G♭4 A♭4 B♭4 C5 D♭5")]
    public void The_key_of_the_piece_decides_between_sharps_and_flats(string key, string pitches, string written)
    {
        var notes = pitches.Split(' ').Select(int.Parse).ToList();
        var spelling = Spelling.Of(notes);
        // The same pitch may differ between rows: 63 is E♭4 in B flat major and D♯4 in E minor.
        // The key's name serves only as the failure message.
        Assert.True(written == string.Join(' ', notes.Select(Write)), key);

        string Write(int pitch)
        {
            // Position 0 is C4, so adding 28, four octaves of seven letters, makes the remainder
            // the letter and the quotient the octave. E2 lies at -12, which gives 16: letter 2,
            // octave 2.
            var place = new Note { Pitch = new() { PitchNumber = pitch } }.GetClefPosition(spelling) + 28;
            return $"{"CDEFGAB"[place % 7]}{Spelling.AlterAt(place - 28, pitch) switch { 1 => "♯", -1 => "♭", _ => "" }}{place / 7}";
        }
    }
}
