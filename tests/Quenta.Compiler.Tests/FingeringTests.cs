
/*
 * Compares the fingerings computed for guitar and piano with expected ones written as short
 * strings. Each passage is read from ABC by AbcReader, passed to GuitarSolos, Fingerstyle,
 * PianoFingering or LeftHand, and the result is formatted for the comparison. The theories name
 * their passage and print the actual fingering when they fail, so a changed result can be judged
 * from the message.
 */
namespace Quenta.Compiler.Tests;

/// <summary>Passages with generally accepted fingerings.</summary>
public class FingeringTests
{
    /// <summary>
    /// The body holds just notes and voices. The key matters to the fingering, since it decides
    /// which letters are sharp or flat.
    /// </summary>
    private static Tune Read(string key, params string[] body) =>
        AbcReader.Read("test", ["T:Test", "C:Traditional", "M:4/4", "L:1/4", "Q:1/4=100", "K:" + key, .. body]);

    /// <summary>Each note as string/fret.finger, starting with the lowest string.</summary>
    [Theory]
    [InlineData("open C, then G", "C", "[C,E,G,CE]4 | [G,,B,,D,G,B,G]4 |", "5/3.3 4/2.2 3/0 2/1.1 1/0, 6/3.3 5/2.2 4/0 3/0 2/0 1/3.4")]
    [InlineData("F needs the first finger on two strings", "C", "[F,A,CF]4 |", "4/3.3 3/2.2 2/1.1 1/1.1")]
    [InlineData("a bass that sounds on keeps its finger", "C", "C,4 |", "5/3.3 3/0, 2/1.1, 1/0, 2/1.1", "[V:2] G, C E C |")]
    [InlineData("tenths up the neck go round an open string", "E", "E,2 F,2 | G,4 |", "4/2.2 1/4.4, 2/0, 4/4.1 1/5.2, 2/0, 4/6.3 1/7.4, 2/0", "[V:2] G B, A B, | B B,3 |")]
    [InlineData("the hand leaps where it has time", "D", "D5/4 D/4 F/4 A/4 d z |", "5/5.3 4/4.2 2/3.1, 3/7.1, 2/7.1, 2/10.4, 4/0 1/10.4", "[V:2] [D,F,] z D, z |")]
    public void Guitar(string passage, string key, string first, string expected, string second = "")
    {
        // The first voice gets its mark here, while a second one must bring its own. An empty
        // second adds no line at all.
        var score = GuitarSolos.Set(Read(key, ["[V:1] " + first, .. second == "" ? Array.Empty<string>() : [second]]));
        // Commas separate onsets and spaces the notes of one onset. An open string has no finger,
        // so 3/0 is written without a dot. Only newly struck notes are listed: a bass that sounds
        // on appears once, but still occupies its finger.
        var fingers = score.Onsets.Select(onset => string.Join(' ', onset.Notes.Select(note => $"{note.String}/{note.Fret}{(note.Finger > 0 ? $".{note.Finger}" : "")}")));
        Assert.True(expected == string.Join(", ", fingers), $"{passage}: {string.Join(", ", fingers)}");
    }

    /// <summary>
    /// While finger 3 holds the G on string 6, the A must take finger 2. In the second bar, finger
    /// 3 holds the C on string 5 and the D gets finger 4.
    /// </summary>
    [Fact]
    public void A_ringing_bass_keeps_its_finger()
    {
        var tune = Read("C", "\"G\"G, A, B,2 | \"C\"E D C2 |");
        // Reading MusicTests.Content runs all static initializers of that class, so this test also
        // needs every piece and tune there to load.
        var score = new Fingerstyle(new(Path.Combine(MusicTests.Content, "chords.txt")), isVirtual: false).Set(tune, Fingering.Of(tune.Steps, new()));
        Assert.Equal("6/3.3 3/0.0, 3/2.2, 6/3.2 2/0.0, 3/0.0, 5/3.3 1/0.0, 2/3.4, 5/3.3 2/1.1, 3/0.0", string.Join(", ", score.Onsets.Select(onset => string.Join(' ', onset.Notes.Select(note => $"{note.String}/{note.Fret}.{note.Finger}")))));
    }

    /// <summary>
    /// Fingers count from 1 for the thumb to 5, and notes of a chord are joined by + from the
    /// lowest up. The left hand therefore starts a rising scale with 5, the right hand with 1.
    /// </summary>
    [Theory]
    [InlineData("the thumb passes under", "C", "C D E F | G A B c |", "1 2 3 1 2 3 4 5")]
    [InlineData("a leap down is ready for the way up", "G", "d G/A/ B/c/ | d G G2 |", "5 1 2 3 4 5 1 1")]
    [InlineData("the left hand is the right one in a mirror", "C", "C, D, E, F, | G, A, B, C |", "5 4 3 2 1 3 2 1", "L")]
    [InlineData("octaves", "C", "[CEGc]2 [cc']2 | [dd']2 [Aa]2 |", "1+2+3+5 1+5 1+5 1+5")]
    [InlineData("each key has its own finger, black or white", "F", "c B A G | F G A B | A B c2 |", "5 4 3 2 1 2 3 4 3 4 5")]
    [InlineData("the left hand stretches for a broken chord", "Am", "A,,/E,/A,/z/ E,,/E,/^G,/z/ | A,,/E,/A,/z/ z2 |", "5 2 1 5 2 1 5 2 1", "L")]
    [InlineData("the hand jumps between two phrases", "D", "a/g/f/e/ d2 | a/g/f/e/ d2 | F/G/A/G/ F2 |", "5 4 3 2 1 5 4 3 2 1 2 3 4 3 2")]
    [InlineData("the little finger plays a bass below a chord", "D", "G,, [B,DF]3 | D,, [A,CF]3 |", "5 4+2+1 5 5+3+1", "L")]
    [InlineData("a pattern feels the same when it returns", "C", "A/B/G/E/ G/E/A/B/ | G/E/B/d/ A/B/G/E/ | A4 |", "3 4 2 1 2 1 3 4 2 1 3 5 2 4 2 1 3")]
    public void Piano(string passage, string key, string body, string expected, string hand = "R")
    {
        // Steps at the same time form one chord. GroupBy keeps the order in which the times first
        // appear, so the chords stay in playing order.
        var chords = Read(key, $"[V:{hand}] " + body).Steps.GroupBy(step => step.At).Select(chord => chord.ToArray()).ToArray();
        var fingers = string.Join(' ', PianoFingering.Of(chords, hand == "L").Select(chord => string.Join('+', chord)));
        Assert.True(expected == fingers, $"{passage}: {fingers}");
    }

    [Fact]
    public void Chords_of_the_left_hand_are_close_together()
    {
        // Each entry is pitch.finger. The chords are inverted to stay near each other: F is played
        // as C, F, A from 48, and G7 as B, D, G from 47, without its seventh.
        var chords = LeftHand.Play("chords", Read("C", "\"C\"C4 | \"F\"F4 | \"G7\"G4 | \"Am\"A4 |")).GroupBy(sound => sound.At, sound => $"{sound.Note.Pitch}.{sound.Note.Finger}");
        Assert.Equal("48.5+52.3+55.1 48.5+53.2+57.1 47.5+50.3+55.1 48.5+52.3+57.1", string.Join(' ', chords.Select(chord => string.Join('+', chord))));
    }
}
