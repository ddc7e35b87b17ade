/*
 * Derives the marked frets and the pointer's place from the time given to Show. The notes of a
 * stroke go to the neck when its time comes, and _shown remembers that stroke between calls, so
 * that it isn't passed on again at every step.
 */
using System.Numerics;
using Quenta.Highway;
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>The on-screen guitar, and the mouse that plays it.</summary>
internal sealed class ScreenNeckFilm(FilmScore score, AudioClip sound) : DrawnFilm(sound)
{
    /// <summary>The pointer arrives this many seconds before the note, and starts moving as many seconds earlier.</summary>
    private const double Lead = .3;

    /// <summary>Keeps the pointer beside the fret number, so that it can be read.</summary>
    private static readonly Vector2 BesideNumber = new(7, 7);

    private ScreenNeck _neck = null!;
    private View _pointer = null!;
    private int _shown = -1;

    public override void Show(double second)
    {
        _ = Picture;
        var strokes = score.Strokes;
        // A stroke stays the target until Lead seconds after its time, and the last one stays it
        // to the end. The score needs at least one stroke.
        var next = Math.Min(strokes.Count - 1, strokes.Count(stroke => stroke.At + Lead <= second));
        _neck.Marks.Clear();
        foreach (var note in strokes[next].Notes) _neck.Marks.Add(new Highway.NeckMark(note.Note.stringNumber, note.Note.fret, $"{note.Note.fret}"));

        // For a stroke at 2 s, this is 0 until 1.4 s and 1 from 1.7 s on, so the pointer rests
        // before the note.
        var way = Ease.SmoothStep((float)Math.Clamp((second - strokes[next].At + 2 * Lead) / Lead, 0, 1));
        _pointer.Offset = Vector2.Lerp(PlaceOf(strokes[Math.Max(0, next - 1)]), PlaceOf(strokes[next]), way) + BesideNumber;

        // This is -1 before the first stroke, when there is nothing to play.
        var struck = strokes.Count(stroke => stroke.At <= second) - 1;
        if (struck != _shown && struck >= 0)
            foreach (var note in strokes[struck].Notes) _neck.Show(note.Note.stringNumber, note.Note.fret, strokes[struck].Length);
        _shown = struck;
    }

    protected override View MakeScene() => new()
    {
        Anchor = Anchor.Fill, Overflow = 0, Children = [_neck = new ScreenNeck { Anchor = Anchor.Fill }, _pointer = new Pointer()],
    };

    private Vector2 PlaceOf(FilmStroke stroke) => _neck.MiddleOf(stroke.Notes[0].Note.stringNumber, stroke.Notes[0].Note.fret);

    private sealed class Pointer : View
    {
        public Pointer() => Overflow = MousePointer.Height * 2;

        protected override void Draw(SKCanvas canvas) => MousePointer.Paint(canvas, 1.6f);
    }
}
