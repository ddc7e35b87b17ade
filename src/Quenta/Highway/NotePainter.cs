/*
 * Draws notes from their current state: a head with its fret and marks, a tail for the length, and
 * around them finger numbers, slurs, stroke arrows and hit rings. DrawTail and DrawHead both ask
 * NoteLook.Of for color, opacity, tilt and sink, so the two parts of a note agree within a frame.
 * Heads, glows, tail ends and words come from NoteArt; the rest is drawn directly with two shared
 * paints, whose color and width are set just before use. Prepare makes the same choices of text
 * and color ahead of the drawing.
 */
using System.Globalization;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Highway;

/// <summary>Paints notes as frets on strings: all tails first, then all heads.</summary>
internal sealed class NotePainter(HighwayState state) : IDisposable
{
    /// <summary>A tail ends this far before the position of the next head.</summary>
    private const float TailGap = Look.NoteWidth / 2 + 6;

    /// <summary>The room for a finger number in the tail.</summary>
    private const float FingerRoom = 14;
    /// <summary>
    /// Measured from the center of the head. Short tails use their middle instead.
    /// </summary>
    private const float FingerPlace = 36;

    // The heights of a finger number in the corner of a head. "PM" needs the whole upper edge.
    private const float CornerAbove = -14;
    private const float CornerBelow = 23;

    // How far the rings spread, in design pixels.
    private const float RingReach = 19;

    private static readonly SKColor DeadStroke = new(0xFF808080);
    /// <summary>
    /// One label for each fret from 0 to 36. Text clamps to this range, so fret 40 would show "36".
    /// </summary>
    private static readonly string[] Numbers = [.. Enumerable.Range(0, 37).Select(fret => fret.ToString(CultureInfo.InvariantCulture))];

    private readonly NoteArt _art = new();
    private readonly SKPaint _fill = new();
    private readonly SKPaint _line = new() { IsAntialias = true, IsStroke = true, StrokeCap = SKStrokeCap.Round };

    /// <summary>Paints all heads that these notes may need, in advance.</summary>
    public void Prepare(IEnumerable<NoteObject> notes, float scale)
    {
        foreach (var (text, color) in notes.Select(note => (Text(note), ColorOf(note))).Distinct())
        {
            // NoteLook makes missed and great notes bright, and a waiting note is bright in its
            // own color.
            foreach (var tone in (SKColor[])[color, Look.TimingGreat, Look.TimingMiss]) _art.Head(text, tone, isFaint: false).Prepare(scale);
            // Early and late notes are faint, and so are waiting notes that have sounded, aren't
            // playable or are passed.
            foreach (var tone in (SKColor[])[color, Look.TimingEarly, Look.TimingLate]) _art.Head(text, tone, isFaint: true).Prepare(scale);
            _art.Glow(color).Prepare(scale);
        }
        // Doesn't depend on the notes, so once is enough.
        _art.Glow(Look.TimingGreat).Prepare(scale);
    }

    public void DrawTail(in WorldPen pen, NoteView view, float y)
    {
        var note = view.noteObject;
        var look = LookOf(view);
        var x = pen.X(note.startPosition);
        var length = pen.X(note.endPosition) - x - TailGap * pen.Scale;
        // The length counts from the center of the head, so a tail of half a head or less would
        // stay hidden behind it. A note thus needs more than NoteWidth + 6 design pixels to show
        // one.
        if (!look.HasTail || look.Alpha <= 0 || length <= Look.NoteWidth / 2 * pen.Scale) return;

        // Opaque, so that the string doesn't cross the finger number.
        var color = TailColor(look);
        var radius = MathF.Round(Look.NoteTail / 2 * pen.Scale);
        // The bar and its round end meet at this whole pixel, which avoids a seam between them.
        var end = MathF.Round(x + length - radius);
        _fill.Color = color.WithAlpha((byte)(255 * look.Alpha));
        pen.Canvas.DrawRect(x, y - radius, end - x, radius * 2, _fill);
        _art.TailEnd(color).Draw(pen, end, y, look.Alpha);

        // DrawHead makes the same room test, so an unjudged note shows its finger in the tail or
        // at the head, never in both.
        if (look.IsJudged || !HasRoomForFinger(pen, note)) return;
        // Halfway between the edge of the head and the tip of the tail, less one design pixel.
        // With 14 visible pixels of tail, the number sits 6 past the head.
        var middle = (Look.NoteWidth / 2 * pen.Scale + length) / 2 - pen.Scale;
        DrawFinger(pen, note, x + Math.Min(FingerPlace * pen.Scale, middle), y + 5 * pen.Scale, Letters.Finger, look);
    }

    public void DrawHead(in WorldPen pen, NoteView view, float y)
    {
        var note = view.noteObject;
        var look = LookOf(view);
        if (look.Alpha <= 0) return;
        var x = pen.X(note.startPosition);
        if (note.slurWidth > 0) DrawSlur(pen, note, x, y, look.Alpha);
        if (note.strokeNotesCount > 0 && note.rightHand != RightHand.None) DrawStroke(pen, note, x, y, look.Alpha);
        // Only now, so that the slur and the arrow stay in place while a missed head sinks.
        y += look.Sink * pen.Scale;
        if (look.Shines) _art.Glow(look.Tone).Draw(pen, x, y, look.Alpha, look.Turn);
        _art.Head(Text(note), look.Tone, look.IsFaint).Draw(pen, x, y, look.Alpha, look.Turn);
        if (!look.IsJudged && !HasRoomForFinger(pen, note)) DrawFinger(pen, note, x + 12 * pen.Scale, y + (note.mute == 1 ? CornerBelow : CornerAbove) * pen.Scale, Letters.Mark, look);
        // The state is Playing as soon as the note is hit, but ShowsHitAt may still be ahead. The
        // progress is then negative, and DrawRings paints nothing.
        if (look.Shines && view.state == NoteView.NoteState.Playing) DrawRings(pen, x, y, look.Tone, (float)(FrameTime.Now - view.ShowsHitAt) / Look.TimeMove);
    }

    /// <summary>Paints the light around a note that the highway waits for.</summary>
    public void DrawGlow(in WorldPen pen, NoteView view, float y) => _art.Glow(ColorOf(view.noteObject)).Draw(pen, pen.X(view.startPosition), y);

    /// <summary>Paints two rings that spread from a head.</summary>
    public void DrawRings(in WorldPen pen, float x, float y, SKColor tone, float done)
    {
        if (done is < 0 or >= 1) return;
        for (var ring = 1; ring <= 2; ring++)
        {
            var away = RingReach * ring * Ease.SmoothStep(done);
            // At full spread the first ring is 19 pixels out with an opacity of .28. The second
            // fades out at about 26 of its 38 pixels; the check below keeps a negative opacity
            // from wrapping in the byte cast.
            var alpha = 1 - away / RingReach * .72f;
            if (alpha <= 0) continue;
            _line.Color = tone.WithAlpha((byte)(255 * alpha));
            _line.StrokeWidth = Look.SizeLine * pen.Scale;
            var size = new SKSize((Look.NoteWidth + 2 * away) * pen.Scale, (Look.NoteHeight + 2 * away) * pen.Scale);
            var radius = (Look.RadiusHead + away) * pen.Scale;
            pen.Canvas.DrawRoundRect(SKRect.Create(x - size.Width / 2, y - size.Height / 2, size.Width, size.Height), radius, radius, _line);
        }
    }

    public void Dispose()
    {
        _fill.Dispose();
        _line.Dispose();
    }

    /// <summary>
    /// Always asks for the color of a playable note; NoteLook.IsFaint dims the others.
    /// </summary>
    public static SKColor Color(NoteObject note, PlayerInstrument instrument) =>
        Math.Abs(note.mute) == 2 ? DeadStroke : VadColorUtility.GetFretColor(note.fretNumber, note.stringNumber, note.pitchNumber, true, isPlayable: true, instrument);

    public SKColor ColorOf(NoteObject note) => Color(note, state.Setup.Instrument);

    private NoteLook LookOf(NoteView view) => NoteLook.Of(state, view, ColorOf(view.noteObject));

    /// <summary>
    /// Dimming changes the blend, not the opacity, so even a faint tail covers the string.
    /// </summary>
    private static SKColor TailColor(in NoteLook look) => Look.Blend(look.Tone, Look.GroundDeep, look.IsFaint ? Look.TailAlpha * Look.Dimmed : Look.TailAlpha);

    /// <summary>
    /// Empty for open strings, dead notes and fingers that start with 0; DrawFinger then paints
    /// nothing.
    /// </summary>
    private string Finger(NoteObject note) =>
        state.Setup.HidesFingers || note.fretNumber == 0 || Math.Abs(note.mute) == 2 || note.finger.StartsWith('0') ? "" : note.finger;

    /// <summary>
    /// A mute of -2 still shows "X", but -1 shows no "PM". Finger i is unmarked on string 2 and
    /// marked on string 3; p is unmarked from string 3 on.
    /// </summary>
    private static HeadText Text(NoteObject note)
    {
        var fret = Math.Abs(note.mute) == 2 ? "X" : Numbers[Math.Clamp(note.fretNumber, 0, Numbers.Length - 1)];
        var above = (note.mute == 1, note.accent == 1) switch
        {
            (true, true) => "PM>",
            (true, false) => "PM",
            (false, true) => ">",
            _ => "",
        };
        // No mark is needed for a finger on its usual string.
        var below = note.rightHand switch
        {
            RightHand.a when note.stringNumber != 0 => "a",
            RightHand.m when note.stringNumber != 1 => "m",
            RightHand.i when note.stringNumber != 2 => "i",
            RightHand.p when note.stringNumber < 3 => "p",
            RightHand.Down => HeadText.DownStroke,
            RightHand.Up => HeadText.UpStroke,
            _ => "",
        };
        return new HeadText(fret, above, below);
    }

    /// <summary>If there is no room in the tail, the finger number goes to the corner of the head.</summary>
    private static bool HasRoomForFinger(in WorldPen pen, NoteObject note) =>
        pen.X(note.endPosition) - pen.X(note.startPosition) > (TailGap + Look.NoteWidth / 2 + FingerRoom) * pen.Scale;

    private void DrawFinger(in WorldPen pen, NoteObject note, float x, float y, TextStyle style, in NoteLook look)
    {
        if (Finger(note) is { Length: > 0 } finger) _art.Word(finger, style, Look.TextMain).Draw(pen, x, y, look.Alpha * (look.IsFaint ? Look.Dimmed : 1));
    }

    private void DrawSlur(in WorldPen pen, NoteObject note, float x, float y, float alpha)
    {
        var from = pen.X(note.startPosition - note.slurWidth);
        var top = y - Look.NoteHeight / 2 * pen.Scale;
        _line.Color = Look.TextSoft.WithAlpha((byte)(255 * alpha));
        _line.StrokeWidth = Look.SizeLine * pen.Scale;
        // Skia counts angles clockwise from the right, so this is the upper part of the oval, from
        // 20 degrees above its left end to 20 above its right.
        pen.Canvas.DrawArc(new SKRect(from, top - 9 * pen.Scale, x, top + 9 * pen.Scale), 200, 140, false, _line);
    }

    /// <summary>Paints an arrow across the strings of a stroke. A downstroke goes toward the thin strings, which are at the top.</summary>
    private void DrawStroke(in WorldPen pen, NoteObject note, float x, float y, float alpha)
    {
        // Holds both direction and scale; -1 points up, since y grows downward.
        var way = (note.rightHand == RightHand.Down ? -1 : 1) * pen.Scale;
        // The arrow starts at this note's head, so the note must be on the first string struck. A
        // count of 3 spans two string distances; a count of 1 just the height of the head.
        var end = y + way * ((note.strokeNotesCount - 1) * GuitarNeck.StringDistance * World.Unit + Look.NoteHeight / 2);
        x -= (Look.NoteWidth / 2 + 14) * pen.Scale;
        _line.Color = Look.TextMain.WithAlpha((byte)(255 * alpha));
        _line.StrokeWidth = Look.SizeString * pen.Scale;
        pen.Canvas.DrawLine(x, y - way * Look.NoteHeight / 2, x, end, _line);
        // The sign in way keeps the barbs behind the tip in both directions.
        pen.Canvas.DrawLine(x, end, x - 7 * pen.Scale, end - 9 * way, _line);
        pen.Canvas.DrawLine(x, end, x + 7 * pen.Scale, end - 9 * way, _line);
    }
}
