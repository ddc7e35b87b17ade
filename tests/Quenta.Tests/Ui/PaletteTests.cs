/*
 * Pins the colors of notes and levels and the text of times to exact values. The three instruments
 * below are the cases that the fret colors distinguish: a real guitar, an on-screen one and a
 * piano.
 */
using Quenta.Foundation;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Tests.Ui;

public sealed class PaletteTests
{
    private static readonly PlayerInstrument Guitar = new(), OnScreen = new(IsOnScreen: true), OnStaves = new(Instrument.Piano);

    [Theory]
    [InlineData(0, "#F26A50")]
    [InlineData(7, "#AFA819")]
    [InlineData(12, "#FC7B09")]
    public void Fret_colors_of_a_real_guitar_repeat_after_six(int fret, string color) =>
        Assert.Equal(SKColor.Parse(color), VadColorUtility.GetFretColor(fret, 1, 40, false, true, Guitar));

    [Fact]
    public void Unplayable_notes_are_dimmed_except_on_the_on_screen_guitar()
    {
        Assert.Equal(new SKColor(0, 96, 60), VadColorUtility.GetFretColor(2, 1, 40, false, isPlayable: false, Guitar));
        // The same color as #AFA819 above: although the note is unplayable, the on-screen guitar
        // keeps it at full strength.
        Assert.Equal(new SKColor(175, 168, 25), VadColorUtility.GetFretColor(6, 1, 40, false, isPlayable: false, OnScreen));
        Assert.Equal(new SKColor(182, 174, 104), VadColorUtility.GetFretColor(0, 4, 40, false, true, OnScreen));
        Assert.Equal(SKColor.Parse("#DE5F4E"), VadColorUtility.GetFretColor(6, 1, 61, useBaseColor: true, true, OnStaves));
        // On staves a note is black unless the base color is asked for, as in the line before.
        Assert.Equal(SKColors.Black, VadColorUtility.GetFretColor(6, 1, 61, useBaseColor: false, true, OnStaves));
    }

    /// <summary>
    /// Levels outside the table, here 13 and -1, get gray instead of an error. The text has no "#".
    /// </summary>
    [Theory]
    [InlineData(12, "AA7F2E")]
    [InlineData(13, "AAAAAA")]
    [InlineData(-1, "AAAAAA")]
    public void Levels_have_colors_for_text_tags(int level, string hex) => Assert.Equal(hex, VadColorUtility.GetLevelColorHex(level));

    /// <summary>
    /// Hours aren't split off: 3725 s are 62 × 60 + 5. Null and an empty color both leave out the
    /// tag, which otherwise encloses the minutes and the colon only.
    /// </summary>
    [Theory]
    [InlineData(5, null, "0:05")]
    [InlineData(3725, "", "62:05")]
    [InlineData(600, "#FFFFFF", "<color=#FFFFFF>10:</color>00")]
    public void Times_have_whole_minutes(int seconds, string? color, string text) =>
        Assert.Equal(text, VadStringFormatter.TimeToMinutesAndSeconds(seconds, color));
}
