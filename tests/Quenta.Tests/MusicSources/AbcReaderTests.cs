/*
 * Checks how AbcReader turns text into a Tune: notes, phrases, chords, tempo, and the messages for
 * what it refuses. Most tests go through Read, which puts the same header before the body, so that
 * only the key and the music vary.
 */
using Quenta.Compiler;

namespace Quenta.Tests.MusicSources;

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
    public void Notes_stand_where_the_text_has_them(string key, string body, string expected)
    {
        // A quarter note has 480 ticks, so the expected text counts in quarters: start, length,
        // pitch. A short first bar ends at beat 4, which puts a single G at 3.
        var steps = Read(key, body).Steps.Select(step => FormattableString.Invariant($"{step.At / 480.0:0.###}/{step.Length / 480.0:0.###}/{step.Pitch}"));
        Assert.Equal(expected, string.Join(' ', steps));
    }

    [Fact]
    public void A_line_is_a_phrase_even_when_it_ends_within_a_bar()
    {
        // The first line has 4 + 3 beats. The E fills the bar up to 8, and C4 ends at 12.
        var tune = Read("C", "\"C\"C C C C | \"G\"D3", "E | \"C\"C4 |");
        Assert.Equal([7 * 480, 12 * 480], tune.PhraseEnds);
        Assert.Equal(["C", "G", "C"], tune.Chords.Select(chord => chord.Chord.Symbol));
    }

    [Fact]
    public void A_tempo_may_count_other_beats_than_quarter_notes() =>
        Assert.Equal(150, AbcReader.Read("test", ["T:Test", "C:Traditional", "M:6/8", "L:1/8", "Q:3/8=100", "K:C", "C6 |"]).Tempo);

    [Theory]
    [InlineData("C C C | C4 | C4 |", "beats")]
    [InlineData("C4 | C5 |", "beats")]
    [InlineData("C4- | D4 |", "tie")]
    [InlineData("C H4 |", "no note")]
    [InlineData("\"Cx\"C4 |", "test.abc(8): Unknown chord")]
    [InlineData("\"C C4 |", "chord symbol")]
    public void What_it_cannot_read_it_refuses(string body, string reason) =>
        Assert.Contains(reason, Assert.Throws<FormatException>(() => Read("C", "C4 |", body)).Message);
}
