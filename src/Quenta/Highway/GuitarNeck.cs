/*
 * Draws the six-string highway and tells its base class where strings and notes lie. Heights are
 * kept in world units measured up from the lower edge of the neck, and the pen turns them into
 * pixels once the bottom is added. Whatever stands still is painted into sprites, which are
 * rebuilt when the window's size or the upper edge changes; beats, notes and effects are drawn
 * anew in each call from the shared highway state. Draw works from back to front, so the order of
 * its calls decides what covers what. While the state has darkness, a last pass dims the picture
 * and paints the awaited notes again on top.
 */
using Quenta.Content;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Highway;

/// <summary>Six strings under a night sky, with fret numbers that move to the play line.</summary>
public sealed class GuitarNeck(HighwayState state) : InstrumentArea(state)
{
    /// <summary>In world units, like all lengths here.</summary>
    public const float NeckHeight = 5;

    /// <summary>
    /// The divisor of 5.5 leaves room beside the five gaps between strings: the distance is about
    /// .91, so the outer strings lie at about 4.76 and .22 within the neck's height of 5.
    /// </summary>
    public const float StringDistance = NeckHeight / 5.5f;

    /// <summary>
    /// The share of the screen below the neck. It is smaller while notes wait outside of lessons, because there is nothing else below it.
    /// </summary>
    public const float Foot = .1405f;
    private const float FootWaiting = .05f;

    /// <summary>The distance from the neck to above the chord names.</summary>
    private const float ChordRoom = 73;

    private static readonly float[] Thickness = [3, 3.4f, 3.8f, 4.6f, 5.3f, 6];
    /// <summary>
    /// Indexed by a beat's shade, so it needs one entry for each value from 0 to 3. Shade 0 isn't a
    /// beat and stays invisible.
    /// </summary>
    private static readonly SKColor[] Shades = [SKColors.Transparent, Look.NeckBeats[1], Look.NeckBeats[2], Look.NeckBeats[0]];

    private readonly NightStage _night = new(Look.Success);
    private readonly NotePainter _notes = new(state);
    private readonly Overlay _overlay = new();
    private readonly SKPaint _paint = new();
    private Sprite[] _strings = [];
    private Sprite? _backdrop;
    private PlayLineArt? _line;
    /// <summary>
    /// The pixel size and upper edge for which the sprites were last painted. The edge is compared
    /// too because the setup can move the neck while the window keeps its size.
    /// </summary>
    private (SKSize Size, float Top) _paintedFor;

    /// <summary>The thickness of a string in design pixels.</summary>
    public static float ThicknessOf(int line) => Thickness[line];

    public override float Top => Bottom + NeckHeight;

    /// <summary>
    /// World heights count from the middle of the screen, so the share of the foot is reduced by
    /// half a screen: .1405 puts the bottom at -.3595 of the sight height, and .05 puts it at -.45.
    /// </summary>
    private float Bottom => SightHeight * ((State.Setup is { IsInstantPause: true, IsLesson: false } ? FootWaiting : Foot) - .5f);

    public override float NoteHeight => StringDistance * .9f;

    /// <summary>The height of a string above the lower edge of the neck.</summary>
    public static float HeightOf(int line) => NeckHeight - (line + .26f) * StringDistance;

    public override float YOfLine(int line) => HeightOf(line);

    public override float YOfNote(Note note) => YOfLine(note.Technical.StringNumber);

    public override void Prepare(IReadOnlyList<NoteObject> notes, IReadOnlyList<NoteObject> piece) => _notes.Prepare(notes, PixelScale);

    protected override void Draw(in WorldPen pen)
    {
        var top = pen.Y(Top);
        var foot = pen.Y(Bottom);
        var look = (pen.Size, top);
        // This has to come before the first use of the backdrop, the strings and the play line,
        // which don't exist until then.
        if (_paintedFor != look) PaintStill(pen, top, foot);
        _paintedFor = look;
        _backdrop!.Draw(pen, 0, 0);
        if (!State.Setup.IsInstantPause) _night.DrawCharge(pen, top, State);
        DrawBeats(pen, top, foot);
        for (var i = 0; i < _strings.Length; i++) _strings[i].Draw(pen, 0, pen.Y(Bottom + YOfLine(i)));
        _overlay.DrawAside(pen, top, foot, State);
        _night.DrawFail(pen, foot, State);
        _line!.Draw(pen, State);
        _overlay.DrawOnsets(pen, top, State);
        foreach (var note in State.Notes.InSight) _notes.DrawTail(pen, note, YOf(pen, note));
        DrawHeads(pen);
        _overlay.DrawWords(pen, top, State);
        // Above the string, the ball doesn't cover the fret.
        _overlay.DrawBall(pen, Bottom + StringDistance / 2, State);
        if (State.Darkness > 0) DrawDueNotes(pen);
    }

    /// <summary>If notes are close together, paints the next one above later and already played ones, so that its fret stays readable.</summary>
    private void DrawHeads(in WorldPen pen)
    {
        // The first loop paints notes that are over, in their order. The second runs backward
        // through the rest, so the nearest comes last. With notes 1 and 2 over and 3 and 4 ahead,
        // the order is 1, 2, 4, 3.
        var notes = State.Notes.InSight;
        foreach (var note in notes)
        {
            if (IsOver(note)) _notes.DrawHead(pen, note, YOf(pen, note));
        }
        for (var i = notes.Length - 1; i >= 0; i--)
        {
            if (!IsOver(notes[i])) _notes.DrawHead(pen, notes[i], YOf(pen, notes[i]));
        }
    }

    /// <summary>
    /// A note that has left the normal state counts as over even before it reaches the line, and
    /// one that has passed the line counts even if its state is still normal.
    /// </summary>
    private bool IsOver(NoteView note) => note.state != NoteView.NoteState.Normal || note.startPosition < State.Line.VisibleCenter;

    private float YOf(in WorldPen pen, NoteView note) => pen.Y(Bottom + note.noteObject.position.Y);

    /// <summary>Paints everything that doesn't move, after a change of the window's size.</summary>
    private void PaintStill(in WorldPen pen, float top, float foot)
    {
        // Frees the sprites of the former size before they are replaced. On the first call the
        // backdrop is still null, hence the nullable array.
        foreach (var sprite in (Sprite?[])[_backdrop, .. _strings]) sprite?.Dispose();
        _line?.Dispose();

        // The pen's pixels are divided by its scale, because the still pictures are laid out in
        // design pixels.
        float width = pen.Size.Width / pen.Scale, height = pen.Size.Height / pen.Scale, neckTop = top / pen.Scale, neckHeight = (foot - top) / pen.Scale;
        _backdrop = new Sprite(new SKRect(0, 0, width, height), canvas => PaintBackdrop(canvas, width, neckTop, neckHeight)) { IsOpaque = true };
        // Each sprite is centered on zero, so that Draw can place it by the height of its string
        // alone.
        _strings = [.. Thickness.Select((thickness, i) => new Sprite(new SKRect(0, -thickness / 2, width, thickness / 2), canvas => PaintString(canvas, i, width)))];
        using var strip = new SKPathBuilder();
        strip.AddRect(SKRect.Create(-Look.PlayLineWidth / 2, neckTop, Look.PlayLineWidth, neckHeight));
        _line = new PlayLineArt(strip.Detach(), Look.Success.WithAlpha(107));
        _line.Prepare(pen.Scale);
    }

    private static void PaintBackdrop(SKCanvas canvas, float width, float top, float height)
    {
        canvas.Clear(Look.GroundDeep);
        NightStage.PaintSky(canvas, width, top);
        using var paint = new SKPaint { Color = Look.GroundDeep };
        canvas.DrawRect(0, top, width, height, paint);
        // The light fades out at 60 percent of the neck's height; below that, clamping continues
        // the transparent end and the ground color remains.
        paint.Shader = SKShader.CreateLinearGradient(new SKPoint(0, top), new SKPoint(0, top + height * .6f),
            [Look.NeckLight, Look.NeckLight.WithAlpha(0)], SKShaderTileMode.Clamp);
        canvas.DrawRect(0, top, width, height, paint);
        paint.Shader.Dispose();
    }

    /// <summary>A string is brightest near the play line.</summary>
    private static void PaintString(SKCanvas canvas, int index, float width)
    {
        var color = index < 3 ? Look.NeckStringThin : Look.NeckStringWound;
        SKColor[] light = [color.WithAlpha(102), color.WithAlpha(204), color.WithAlpha(128), color.WithAlpha(82)];
        using var paint = new SKPaint { IsAntialias = true };
        paint.Shader = SKShader.CreateLinearGradient(default, new SKPoint(width, 0), light, [0, .16f, .5f, 1], SKShaderTileMode.Clamp);
        canvas.DrawRect(0, -Thickness[index] / 2, width, Thickness[index], paint);
        paint.Shader.Dispose();
    }

    private void DrawBeats(in WorldPen pen, float top, float foot)
    {
        // Whole pixels keep the marks equally sharp, and the minimum of one keeps them visible at
        // small scales.
        var mark = MathF.Max(1, MathF.Round(3 * pen.Scale));
        foreach (var beat in State.Beats.InSight)
        {
            var x = pen.X(beat.startPosition);
            _paint.Color = Shades[beat.shade];
            pen.Canvas.DrawRect(x, top, pen.X(beat.endPosition) - x, foot - top, _paint);

            _paint.Color = Look.NeckMark;
            var height = MathF.Round((beat.isFirstBeatInMeasure ? Look.BarMark : Look.BeatMark) * pen.Scale);
            // Only now, after the stripe is drawn, does x move left by half a mark, so that the
            // mark is centered on the beat's start. A mark of 3 pixels moves by 1.
            x -= MathF.Floor(mark / 2);
            pen.Canvas.DrawRect(x, top - height, mark, height, _paint);
            // Mark the start of a pass up to the sky, but leave room for the name of a chord.
            if (beat.isFirstBeat && !State.Setup.IsInstantPause)
            {
                var sky = Look.SizeBar * pen.Scale;
                // The line ends where the ordinary mark begins, or higher up if a chord's name is
                // there.
                pen.Canvas.DrawRect(x, sky, mark, top - (HasChord(beat.startPosition) ? ChordRoom * pen.Scale : height) - sky, _paint);
            }
            if (beat != State.CrossedBeat) continue;
            // Painted over the mark just drawn, with SinceCrossing as the opacity: 1 covers it
            // fully, and .5 gives an alpha of 127.
            _paint.Color = Look.LightCold.WithAlpha((byte)(255 * State.SinceCrossing));
            pen.Canvas.DrawRect(x, top - height, mark, height, _paint);
        }
        _paint.Color = Look.StringStill;
        pen.Canvas.DrawRect(0, top - pen.Scale, pen.Size.Width, 2 * pen.Scale, _paint);
    }

    private bool HasChord(float position)
    {
        // Positions are floats, so a chord counts as being on the beat within .01 world units.
        foreach (var chord in State.Chords.InSight)
            if (Math.Abs(chord.startPosition - position) < .01f)
                return true;
        return false;
    }

    /// <summary>Darkens everything except the notes that the highway waits for.</summary>
    private void DrawDueNotes(in WorldPen pen)
    {
        var height = 0f;
        var count = 0;
        foreach (var note in State.Notes.InSight)
        {
            if (!note.isBroughtToFront) continue;
            height += note.noteObject.position.Y;
            count++;
        }
        // The night gets the average height of the awaited notes: heights of 4 and 2 give 3.
        // Without such notes it gets null, which also avoids a division by zero.
        _overlay.DrawNight(pen, pen.X(State.Line.VisibleCenter), count == 0 ? null : pen.Y(Bottom + height / count), State.Darkness);
        // A second loop is needed, because the night has to lie beneath all of these notes and
        // needs their average first.
        foreach (var note in State.Notes.InSight)
        {
            if (!note.isBroughtToFront) continue;
            var y = YOf(pen, note);
            _notes.DrawTail(pen, note, y);
            _notes.DrawGlow(pen, note, y);
            _notes.DrawHead(pen, note, y);
            // The rings get a phase that grows from 0 toward 1 and starts over. The remainder is
            // taken before the cast, so a large clock value doesn't cost precision.
            _notes.DrawRings(pen, pen.X(note.startPosition), y, _notes.ColorOf(note.noteObject), (float)(FrameTime.Now % 1));
        }
    }

    protected override void OnDestroy()
    {
        _night.Dispose();
        _notes.Dispose();
        _overlay.Dispose();
        _paint.Dispose();
    }
}
