/*
 * Draws a score as a grid in which each column is one time step: a row of chord names, then six
 * strings for a guitar or one row of note names otherwise. The width of a column in time comes
 * from Step, and Cell fills each place with text padded to a fixed width, so that the rows line
 * up.
 */
using System.Text;

namespace Quenta.Compiler;

/// <summary>A score as text to read, four bars per line.</summary>
public static class Tablature
{
    private const int BarsInLine = 4;

    public static string Of(Score score)
    {
        var step = Step(score);
        // One note on a string is enough to draw the whole score as guitar tablature.
        var isGuitar = score.Onsets.Any(onset => onset.Notes.Any(note => note.String > 0));
        var text = new StringBuilder();
        for (var line = 0; line < score.Bars; line += BarsInLine)
        {
            var rows = isGuitar ? 7 : 2;
            for (var row = 0; row < rows; row++)
            {
                // The row number is also the string number, so row 1 is the high e; row 0 holds
                // the chords.
                text.Append(row == 0 ? "   " : isGuitar ? $"{" eBGDAE"[row]} |" : "  |");
                for (var bar = line; bar < Math.Min(line + BarsInLine, score.Bars); bar++)
                {
                    for (var at = bar * score.Meter.Bar; at < (bar + 1) * score.Meter.Bar; at += step)
                        text.Append(Cell(score.Onsets.FirstOrDefault(onset => onset.At >= at && onset.At < at + step), row, isGuitar));
                    text.Append(row == 0 ? ' ' : '|');
                }
                text.AppendLine();
            }
        }
        return text.ToString();
    }

    private static string Cell(Onset? onset, int row, bool isGuitar)
    {
        if (row == 0) return (onset?.Chord ?? "").PadRight(isGuitar ? 3 : 6);
        // The octave comes from the pitch: 60 / 12 - 1 gives 4.
        if (!isGuitar) return onset is null ? "      " : string.Join('+', onset.Notes.Select(note => $"{Tone.Name(note.Pitch)}{note.Pitch / 12 - 1}")).PadRight(6);
        var note = onset?.Notes.FirstOrDefault(note => note.String == row);
        return note is null ? "---" : $"{note.Fret}".PadRight(3, '-');
    }

    /// <summary>
    /// Halves the beat until all onsets fall on a step, but stops at a sixteenth. With a beat of 8
    /// and an onset at 12, the remainder of 4 halves the step to 4, where 12 fits. Onsets that
    /// share a step show only the first.
    /// </summary>
    private static int Step(Score score)
    {
        var step = score.Meter.Beat;
        while (step > Score.Quarter / 4 && score.Onsets.Any(onset => onset.At % step != 0)) step /= 2;
        return step;
    }
}
