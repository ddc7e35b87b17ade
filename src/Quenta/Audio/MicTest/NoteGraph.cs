/*
 * Plots the history of the note selected in the NotesGraph, with one column for each entry.
 */
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Audio;

/// <summary>The strength of one note over the last seconds, its threshold, and its strikes.</summary>
internal sealed class NoteGraph(HeardPast past) : Graph
{
    protected override void Draw(SKCanvas canvas)
    {
        var step = Size.Width / HeardPast.Length;
        // Strikes come first, so that the lines are painted over them.
        for (var i = 0; i < HeardPast.Length; i++)
            if (past[i].Struck[past.Note])
                Box(canvas, i * step, step, 0, 1, Look.Gold);
        // Uses the scale of the NotesGraph, so that heights match: 100 of 200 is half the height.
        Line(canvas, HeardPast.Length, i => past[i].Thresholds[past.Note] / NotesGraph.Highest, Look.Danger);
        Line(canvas, HeardPast.Length, i => past[i].Strengths[past.Note] / NotesGraph.Highest, Look.Success);
        Pen.Write(canvas, $"{past.Note + DetectionOutput.LowestPitch}", Look.SpacePart, Pen.CapHeight + Look.SpaceNear, Look.TextMain);
    }
}
