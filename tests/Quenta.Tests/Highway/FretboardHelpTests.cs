using Quenta.Highway;

namespace Quenta.Tests.Highway;

public sealed class FretboardHelpTests
{
    /// <summary>Strings are counted from 0. Several places have the same pitch, so the string of the note to play decides.</summary>
    [Theory]
    [InlineData(1, 4, 64, 1, 5)]
    [InlineData(1, 4, 68, 0, 4)]
    [InlineData(4, 7, 57, 3, 7)]
    [InlineData(1, 1, 64, 0, 0)]
    [InlineData(0, 0, 72, -1, 0)]
    [InlineData(5, 0, 38, -1, 0)]
    public void A_wrong_note_appears_where_it_was_probably_played(int line, int fret, int heard, int heardLine, int heardFret) =>
        Assert.Equal((heardLine, heardFret), FretboardHelp.Find(heard, line, fret));
}
