using Quenta.Content;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Highway;

/// <summary>Paints the notes of a piece on staves: all tails first, then all heads.</summary>
internal sealed class StaffNotes : IDisposable
{
    private const int RightHand = 1;

    // Sizes for a distance of 36 between two lines.
    private const float Tail = 16;
    private const float TailGap = 28;
    private const float RingReach = .375f;
    private const float LedgerReach = 27;

    // In design pixels, because numbers don't scale with the staff: the width of a number, the distance at which a line touches it, and
    // the height to clear for that line.
    private const float FingerWidth = 13;
    private const float FingerReach = 7.5f;
    private const float LineRoom = 5;

    /// <summary>The strength of a tail's color, relative to its head.</summary>
    private const float TailTone = .6f;

    /// <summary>The same for black keys, whose tails must be paler to keep the finger number of the next note readable.</summary>
    private const float BlackTailTone = .35f;

    private readonly HighwayState _state;
    private readonly float _space;
    private readonly StaffNoteArt _art;
    private readonly NoteArt _words = new();
    private readonly SKPaint _paint = new() { IsAntialias = true };
    private readonly StaffPlaces _places;

    /// <summary>Paints all heads in advance, so that no frame is delayed.</summary>
    /// <param name="space">Design pixels between two lines.</param>
    /// <param name="scale">Screen pixels per design pixel.</param>
    public StaffNotes(HighwayState state, float space, float scale)
    {
        (_state, _space, _art) = (state, space, new StaffNoteArt(space));
        var notes = state.Notes.All.ToArray();
        _places = new StaffPlaces(notes.Select(note => note.noteObject), World.Unit, _art.Scale);
        foreach (var (isRight, pitch, alter) in notes.Select(note => (IsRight(note), note.noteObject.pitchNumber % 12, AlterOf(note.noteObject))).Distinct())
            foreach (var tone in (SKColor[])[ColorOf(pitch), Look.TimingEarly, Look.TimingGreat, Look.TimingLate, Look.TimingMiss])
                _art.Head(isRight, tone, alter, hasStem: true).Prepare(scale);
    }

    public static bool IsRight(NoteView note) => note.noteObject.handNumber == RightHand;

    public void DrawTail(in WorldPen pen, NoteView view, float y)
    {
        var note = view.noteObject;
        var look = NoteLook.Of(_state, view, ColorOf(note.pitchNumber));
        var size = _art.Scale * pen.Scale;
        var x = pen.X(note.startPosition);
        var length = pen.X(note.endPosition) - x - TailGap * size;
        if (!look.HasTail || look.Alpha <= 0 || length < Tail * size) return;
        var tone = KeyRange.IsBlack(note.pitchNumber) && !look.IsJudged ? BlackTailTone : TailTone;
        _paint.IsStroke = false;
        _paint.Color = Look.Blend(look.Tone, Look.LightCold, tone).WithAlpha((byte)(255 * look.Alpha * (look.IsFaint ? Look.Dimmed : 1)));
        pen.Canvas.DrawRoundRect(x, y - Tail / 2 * size, length, Tail * size, Tail / 2 * size, Tail / 2 * size, _paint);
    }

    /// <param name="middleC">The y position of middle C on the screen.</param>
    public void DrawHead(in WorldPen pen, NoteView view, float y, float middleC)
    {
        var note = view.noteObject;
        var look = NoteLook.Of(_state, view, ColorOf(note.pitchNumber));
        var alpha = look.Alpha * (look.IsFaint ? Look.Dimmed : 1);
        if (alpha <= 0) return;
        var size = _art.Scale * pen.Scale;
        var x = XOf(pen, note);
        DrawLedgers(pen, note, x, middleC, alpha);
        _art.Head(IsRight(view), look.Tone, AlterOf(note), hasStem: _places.HasStem(note)).Draw(pen, x, y + look.Sink * size, alpha, look.Turn);
        if (look.Shines && view.state == NoteView.NoteState.Playing) DrawRings(pen, view, y, (float)(FrameTime.Now - view.ShowsHitAt) / Look.TimeMove);
        if (!look.IsJudged) DrawFinger(pen, note, x, y, size, middleC, alpha);
    }

    /// <summary>Paints two rings that spread from a head.</summary>
    public void DrawRings(in WorldPen pen, NoteView view, float y, float done)
    {
        if (done is < 0 or >= 1) return;
        _paint.IsStroke = true;
        for (var ring = 1; ring <= 2; ring++)
        {
            var grown = 1 + RingReach * ring * Ease.SmoothStep(done);
            var size = _art.Scale * pen.Scale * grown;
            _paint.StrokeWidth = Look.SizeLine / grown;
            _paint.Color = Look.Success.WithAlpha((byte)(255 * (1 - done) * (ring == 1 ? .9f : .45f)));
            pen.Canvas.Save();
            pen.Canvas.Translate(XOf(pen, view.noteObject), y);
            pen.Canvas.Scale(size);
            pen.Canvas.DrawPath(StaffNoteArt.ShapeOf(IsRight(view)), _paint);
            pen.Canvas.Restore();
        }
    }

    public void Dispose()
    {
        _art.Dispose();
        _paint.Dispose();
    }

    private static int AlterOf(NoteObject note) => Spelling.AlterAt((int)note.position.Y, note.pitchNumber);

    private static SKColor ColorOf(int pitch) => VadColorUtility.GetNoteColor(pitch, useBaseColor: false);

    private float XOf(in WorldPen pen, NoteObject note) => pen.X(note.startPosition) + _places.HeadOf(note) * _art.Scale * pen.Scale;

    /// <summary>Draws ledger lines for notes above, below and between the staves.</summary>
    private void DrawLedgers(in WorldPen pen, NoteObject note, float x, float middleC, float alpha)
    {
        var step = (int)note.position.Y;
        if (step is > 0 and < StaffPlan.TopLine + 2 or < 0 and > -StaffPlan.TopLine - 2) return;
        var reach = LedgerReach * _art.Scale * pen.Scale;
        var thickness = Math.Max(1, MathF.Round(3 * pen.Scale));
        _paint.IsStroke = false;
        _paint.Color = Look.SheetLine.WithAlpha((byte)(255 * alpha));
        var way = Math.Sign(step);
        for (var line = step == 0 ? 0 : way * (StaffPlan.TopLine + 2); Math.Abs(line) <= Math.Abs(step); line += way * 2)
        {
            pen.Canvas.DrawRect(x - reach, MathF.Round(middleC - line / 2f * _space * pen.Scale - thickness / 2), reach * 2, thickness, _paint);
            if (way == 0) return;
        }
    }

    /// <summary>Draws the finger number.</summary>
    private void DrawFinger(in WorldPen pen, NoteObject note, float x, float y, float size, float middleC, float alpha)
    {
        if (_state.Setup.HidesFingers || _state.Setup.Instrument.IsOnScreen || note.finger == "" || note.finger.StartsWith('0')) return;
        x += _places.NumberOf(note).X * size;
        y += _places.NumberOf(note).Y * size;
        if (Math.Abs(x - pen.X(_state.Line.VisibleCenter)) > Look.PlayLineWidth / 2 * pen.Scale) ClearLine(pen, note, x, y, middleC, alpha);
        _words.Word(note.finger, Letters.Finger, Look.TextInk).Draw(pen, x, y + 5 * pen.Scale, alpha);
    }

    /// <summary>Interrupts the staff line or ledger line that would cross a finger number.</summary>
    private void ClearLine(in WorldPen pen, NoteObject note, float x, float y, float middleC, float alpha)
    {
        var half = _space / 2 * pen.Scale;
        var line = 2 * (int)MathF.Round((middleC - y) / half / 2);
        var lineY = middleC - line * half;
        if (Math.Abs(line) > Math.Max(StaffPlan.TopLine, Math.Abs(note.position.Y)) || Math.Abs(lineY - y) > FingerReach * pen.Scale) return;
        _paint.IsStroke = false;
        _paint.Color = SheetArt.InDusk(SheetArt.GroundOf(line), x / pen.Size.Width).WithAlpha((byte)(255 * alpha));
        pen.Canvas.DrawRect(x - FingerWidth / 2 * pen.Scale, lineY - LineRoom / 2 * pen.Scale, FingerWidth * pen.Scale, LineRoom * pen.Scale, _paint);
    }
}
