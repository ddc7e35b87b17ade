
/*
 * Checks how AbcReader turns ABC notation into a Tune: times, pitches, repeats, voices, phrases,
 * chords, tempo and error messages. Most tests give only the key and the body to Read, which puts
 * a fixed header before them. Times are in ticks, 480 to a quarter note, and most expectations
 * divide them to count in beats.
 */
namespace Quenta.Compiler.Tests;

public class AbcReaderTests
{
    private static Tune Read(string key, params string[] body) =>
        AbcReader.Read("test", ["T:Test", "C:Traditional", "M:4/4", "L:1/4", "Q:1/4=100", "K:" + key, .. body]);

    [Theory]
    [InlineData("C", "C E, c c'", "0/1/60 1/1/52 2/1/72 3/1/84")]
    [InlineData("G", "F =F F ^G | F4 |", "0/1/66 1/1/65 2/1/65 3/1/68 4/4/66")]
    [InlineData("Am", "A>B c/d/ e |", "0/1.5/69 1.5/0.5/71 2/0.5/72 2.5/0.5/74 3/1/76")]
    [InlineData("C", "C2 (3DEF | z C2- C | C4 |", "0/2/60 2/0.667/62 2.667/0.667/64 3.333/0.667/65 5/3/60 8/4/60")]
    [InlineData("C", "G | C4 | D3 |", "3/1/67 4/4/60 8/3/62")]
    [InlineData("C", "|: C4 |1 D4 :|2 E4 |", "0/4/60 4/4/62 8/4/60 12/4/64")]
    [InlineData("C", "G | C4 | D3 !fine!\nE | F4 | D3 |", "3/1/67 4/4/60 8/3/62 11/1/64 12/4/65 16/3/62 19/1/67 20/4/60 24/3/62")]
    [InlineData("C", "C4 |1 D4 :|2 E3 !fine!\nF | G4 |", "0/4/60 4/4/62 8/4/60 12/3/64 15/1/65 16/4/67 20/4/60 24/3/64")]
    public void Notes_have_the_times_and_pitches_of_the_text(string key, string body, string expected)
    {
        // Writes each note as start/length/pitch in beats. A triplet note has 320 ticks and gives
        // 0.667. A pickup stands at the end of its bar, so the G before the first bar line starts
        // at 3, not 0.
        var steps = Read(key, body.Split('\n')).Steps.Select(step => FormattableString.Invariant($"{step.At / 480.0:0.###}/{step.Length / 480.0:0.###}/{step.Pitch}"));
        Assert.Equal(expected, string.Join(' ', steps));
    }

    /// <summary>
    /// The E4 starts at beat 16 and would last until 20, but the pickup G needs beat 19, so the da
    /// capo starts there.
    /// </summary>
    [Fact]
    public void A_da_capo_begins_with_its_pickup_even_if_that_replaces_the_end_of_a_bar() =>
        Assert.Equal(19 * 480, Read("C", "G | C4 | D3 !fine!", "E | F4 | E4 |").DaCapo);

    [Fact]
    public void A_line_is_a_phrase_even_when_it_ends_within_a_bar()
    {
        // The first line ends after 4 + 3 beats, at 7, and the E that begins the next line
        // completes that bar.
        var tune = Read("C", "\"C\"C C C C | \"G\"D3", "E | \"C\"C4 |");
        Assert.Equal([7 * 480, 12 * 480], tune.PhraseEnds);
        Assert.Equal(["C", "G", "C"], tune.Chords.Select(chord => chord.Chord.Symbol));
    }

    /// <summary>A note shared by two voices is played once, with the longer duration.</summary>
    [Theory]
    [InlineData("0/4/48 0/1/60 1/1/64 2/2/60", "[V:1] C E C2 |", "[V:2] C,4 |")]
    [InlineData("0/4/60 2/2/64", "[V:1] C2 E2 |", "[V:2] C4 |")]
    [InlineData("0/1/61 0/1/64 0/4/72 1/1/61 2/2/62 4/4/60 4/4/61", "[V:R] [^CE] C D2 | [C^C]4 |", "[V:L] c4 | Z |")]
    [InlineData("0/4/60 4/4/62 8/4/64 12/1/65", "[V:1] Z2 | E4 | F |", "[V:2] C4 | D4 | Z | z |")]
    [InlineData("3/1/67 4/4/60 7/1/67 8/4/60", "[V:1] |: G | C4 :|")]
    public void Voices_sound_together(string expected, params string[] voices)
    {
        // Even a single voice makes the tune a solo if it is marked with V. An accidental holds
        // until the bar line in its own voice: after ^C, the plain C is 61, and in the next bar 60
        // again.
        var tune = Read("C", voices);
        Assert.True(tune.IsSolo);
        Assert.Equal(expected, string.Join(' ', tune.Steps.Select(step => FormattableString.Invariant($"{step.At / 480}/{step.Length / 480}/{step.Pitch}"))));
    }

    [Fact]
    public void A_repeated_tune_has_no_gap()
    {
        // The pickup of the second round fills the beat that the D3 leaves free, so it starts at
        // 11 instead of 15.
        var tune = Read("C", "G | \"C\"C4 | \"G\"D3 |").Round(2);
        Assert.Equal([3, 4, 8, 11, 12, 16], tune.Steps.Select(step => step.At / 480));
        Assert.Equal([11 * 480, 20 * 480], tune.PhraseEnds);
    }

    /// <summary>
    /// The written rest keeps its beat in each round: the second one starts at 8 and its C at 9.
    /// </summary>
    [Fact]
    public void A_rest_at_the_beginning_is_not_a_pickup() =>
        Assert.Equal([1, 4, 9, 12], Read("C", "\"C\"z C3 | \"G\"D4 |").Round(2).Steps.Select(step => step.At / 480));

    /// <summary>
    /// A chord symbol holds until the next one, so in the second case the final A still sounds over
    /// E7. The third case fails by its note, the fourth by its chord.
    /// </summary>
    [Theory]
    [InlineData("Am", "\"E7\"B4 | \"Am\"c4 |", true)]
    [InlineData("Am", "\"E7\"B4 | A4 |", false)]
    [InlineData("Am", "\"Am\"c4 | B4 |", false)]
    [InlineData("Am", "\"G\"B4 | \"C\"c4 |", false)]
    public void A_tune_ends_on_the_tonic_chord_with_one_of_its_notes(string key, string body, bool isAtHome) =>
        Assert.Equal(isAtHome, Read(key, body).EndsAtHome);

    /// <summary>
    /// Tempo counts quarter notes: 100 groups of three eighths are 300 eighths, or 150 quarters, a
    /// minute.
    /// </summary>
    [Fact]
    public void A_tempo_can_be_given_in_any_note_value() =>
        Assert.Equal(150, AbcReader.Read("test", ["T:Test", "C:Traditional", "M:6/8", "L:1/8", "Q:3/8=100", "K:C", "C6 |"]).Tempo);

    [Theory]
    [InlineData("C C C | C4 | C4 |", "beats")]
    [InlineData("C4 | C5 |", "beats")]
    [InlineData("C4- | D4 |", "tie")]
    [InlineData("C H4 |", "no note")]
    [InlineData("\"Cx\"C4 |", "test.abc(8): Unknown chord")]
    [InlineData("\"C C4 |", "chord symbol")]
    [InlineData("C4 !fine! | D4 |", "end of a line")]
    public void Unknown_notation_is_rejected(string body, string reason) =>
        Assert.Contains(reason, Assert.Throws<FormatException>(() => Read("C", "C4 |", body)).Message);

    [Theory]
    [InlineData("[V:2] C2 |", "as long as")]
    [InlineData("[V:2] C4 | C4 |", "longer than")]
    [InlineData("[V:2] [CE", "together")]
    public void Voices_must_be_equally_long(string second, string reason) =>
        Assert.Contains(reason, Assert.Throws<FormatException>(() => Read("C", "[V:1] C4 |", second)).Message);
}
