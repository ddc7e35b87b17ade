/*
 * Draws the layers around and above the notes, placing things in time through pen.X, with
 * state.Line.VisibleCenter as the play line. The methods can be called separately, except that
 * DrawWords calls DrawJudgment first and uses the opacity it returns to fade chord names near the
 * line. Only _spotY carries meaning from one call to the next; the shared _fill gets a new color
 * before each use. The thread, the ball and the spot are sprites, painted around their own origin
 * and then placed with a position and an opacity.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Highway;

/// <summary>Everything above the notes of a neck: words, the ball, the threads of light for hidden notes, and the darkness.</summary>
internal sealed class Overlay : IDisposable
{
    private const float WordsAboveNeck = 41;

    /// <summary>Chord names closer than this to the play line give way to a judgment.</summary>
    private const float WordReach = 60;

    private const float BallRadius = 9;
    private const float BallSwing = 20;
    private const int BallTrail = 30;
    private const float SpotRadius = 170;

    private readonly NoteArt _art = new();
    private readonly SKPaint _fill = new() { IsAntialias = true };
    /// <summary>
    /// The box is 8 units wide because the widest strip in PaintThread is 7, centered on x 0.
    /// </summary>
    private readonly Sprite _thread = new(new SKRect(-4, 0, 4, GuitarNeck.NeckHeight * World.Unit), PaintThread);
    private readonly Sprite _ball = new(SKRect.Inflate(SKRect.Empty, BallRadius * 2.9f, BallRadius * 2.9f), static canvas => Ball.PaintShining(canvas, 0, 0, BallRadius));
    private readonly Sprite _spot = new(SKRect.Inflate(SKRect.Empty, SpotRadius, SpotRadius), PaintSpot);

    /// <summary>
    /// The last height passed to DrawNight as due. It is 0 until there has been one.
    /// </summary>
    private float _spotY;

    /// <summary>Darkens everything outside the practiced range.</summary>
    public void DrawAside(in WorldPen pen, float top, float foot, HighwayState state)
    {
        if (state.Range.isFullRange) return;
        _fill.Color = Look.SurfaceFar;
        // Either end can lie off the screen. A side is painted only if some of it is visible, and
        // Min and Max keep its inner edge within the screen.
        var (from, to) = (pen.X(state.Range.Place.From), pen.X(state.Range.Place.To));
        if (from > 0) pen.Canvas.DrawRect(0, top, Math.Min(from, pen.Size.Width), foot - top, _fill);
        // The fourth argument is a width, not a right edge, so this rectangle runs past the
        // screen. Only its left edge matters.
        if (to < pen.Size.Width) pen.Canvas.DrawRect(Math.Max(0, to), top, pen.Size.Width, foot - top, _fill);
    }

    /// <summary>While notes are hidden, shows a thread of light where each one starts.</summary>
    public void DrawOnsets(in WorldPen pen, float top, HighwayState state)
    {
        // The threads fade in as the notes fade out: with a NoteAlpha of .3 they have .7 of their
        // light.
        var light = state.HidesNotes ? 1 : 1 - state.NoteAlpha;
        if (light <= 0) return;
        foreach (var onset in state.Onsets.InSight)
        {
            // A note that has reached the play line no longer needs a hint.
            if (onset.startPosition <= state.Line.VisibleCenter) continue;
            var x = pen.X(onset.startPosition);
            // Threads are dimmer the further ahead they are: full light at the left edge, .75 in
            // the middle of the screen and .5 at the right edge.
            _thread.Draw(pen, x, top, light * (1 - .5f * Math.Clamp(x / pen.Size.Width, 0, 1)));
        }
    }

    /// <summary>Shows the judgment of the last hit, and returns its opacity.</summary>
    public float DrawJudgment(in WorldPen pen, float x, float y, HighwayState state)
    {
        // Stays 0 if there is nothing to show, which leaves chord names at full opacity in
        // DrawWords.
        var light = 0f;
        if (state.IsListening) _art.Word(Localized.String("LISTEN"), Letters.Word, Look.PlayLineCore).Draw(pen, x, y, light = 1);
        else if (Last(state) is { } hit)
        {
            // Full opacity until TimeQuick before the end of TimeScene, then a linear fade to 0.
            // Last only returns hits younger than TimeScene, so the value stays above 0.
            light = Math.Min(1, (Look.TimeScene - (float)(FrameTime.Now - hit.ShowsHitAt)) / Look.TimeQuick);
            // IsPassed changes only the color. The word still tells the timing.
            _art.Word(WordOf(state.ShownTiming(hit)), Letters.Word, state.IsPassed ? Look.LightCold : ToneOf(state.ShownTiming(hit))).Draw(pen, x, y, light);
        }
        return light;
    }

    /// <summary>Shows the judgment and the chord names.</summary>
    public void DrawWords(in WorldPen pen, float top, HighwayState state)
    {
        var line = pen.X(state.Line.VisibleCenter);
        var y = top - WordsAboveNeck * pen.Scale;
        // This must come before the chord names, which need the opacity of the judgment.
        var light = DrawJudgment(pen, line, y, state);
        var areHidden = HidesChords(state);
        foreach (var chord in state.Chords.InSight)
        {
            var x = pen.X(chord.startPosition);
            // A chord name and the judgment share one height, so they cross-fade: near the line, a
            // judgment at .25 leaves the name at .75.
            var alpha = Math.Abs(x - line) < WordReach * pen.Scale ? 1 - light : 1;
            _art.Word(areHidden ? "-" : chord.text, Letters.Fret, Look.TextMain).Draw(pen, x, y, alpha);
        }
    }

    /// <summary>Shows small chord names on a staff, where they must not cover notes.</summary>
    public void DrawSmallChords(in WorldPen pen, float y, HighwayState state)
    {
        var areHidden = HidesChords(state);
        foreach (var chord in state.Chords.InSight)
            _art.Word(areHidden ? "-" : chord.text, Letters.Finger, Look.SheetLine).Draw(pen, pen.X(chord.startPosition), y);
    }

    /// <summary>Draws the ball, which hops between the heights of two notes. These are in the given unit, measured from the foot.</summary>
    public void DrawBall(in WorldPen pen, float foot, HighwayState state, float unit = 1)
    {
        // TryFind also supplies done, the progress of the hop, which sets both the height and the
        // sideways swing.
        if (state.BallAlpha <= 0 || !state.Ball.TryFind(state.Line.VisibleCenter, out var from, out var to, out var done)) return;
        (from, to) = (from * unit, to * unit);
        var line = pen.X(state.Line.VisibleCenter);
        // The trail repeats the hop from its start to the present place, so it grows longer with
        // done. Dots get bigger and stronger toward the ball: the first has an alpha of 1 and a
        // radius of 1.27, the last an alpha of 30 and a radius of 9.1, just behind the ball, which
        // is drawn over it.
        for (var i = 1; i <= BallTrail; i++)
        {
            var (x, y) = Hop(pen, foot + from, foot + to, done * i / BallTrail);
            _fill.Color = Look.LightCold.WithAlpha((byte)(255 * .004f * i * state.BallAlpha));
            pen.Canvas.DrawCircle(line + x, y, (1 + i * .27f) * pen.Scale, _fill);
        }
        var (ballX, ballY) = Hop(pen, foot + from, foot + to, done);
        _ball.Draw(pen, line + ballX, ballY, state.BallAlpha);
    }

    /// <summary>Darkens the screen except for a spot around the notes to play. After the hit, the spot fades where it was.</summary>
    public void DrawNight(in WorldPen pen, float x, float? due, float alpha)
    {
        // Without a due height, the spot stays at the last one while the caller lowers alpha.
        var y = _spotY = due ?? _spotY;
        // Rounded up to whole pixels; the four rectangles and the spot's square all build on this
        // value.
        var reach = MathF.Ceiling(SpotRadius * pen.Scale);
        _fill.Color = Look.SurfaceScrim.WithAlpha((byte)(Look.SurfaceScrim.Alpha * alpha));
        // The four rectangles frame the square of the spot without covering each other. The scrim
        // is translucent, so an overlap would show as a darker band.
        pen.Canvas.DrawRect(0, 0, pen.Size.Width, y - reach, _fill);
        pen.Canvas.DrawRect(0, y + reach, pen.Size.Width, pen.Size.Height, _fill);
        pen.Canvas.DrawRect(0, y - reach, x - reach, reach * 2, _fill);
        pen.Canvas.DrawRect(x + reach, y - reach, pen.Size.Width, reach * 2, _fill);
        _spot.Draw(pen, x, y, alpha);
    }

    public void Dispose()
    {
        _fill.Dispose();
        _thread.Dispose();
        _ball.Dispose();
        _spot.Dispose();
    }

    /// <summary>
    /// By heart, names are always shown. Otherwise they are hidden when playing by ear, or as soon
    /// as the notes have faded to .9 or less.
    /// </summary>
    private static bool HidesChords(HighwayState state) => !state.Setup.IsByHeart && (state.Setup.IsByEar || state.NoteAlpha <= .9f);

    /// <summary>
    /// Finds the latest hit that is due and younger than TimeScene. Hits that lie in the future
    /// have a negative age and are skipped.
    /// </summary>
    private static NoteView? Last(HighwayState state)
    {
        // While this is null, the comparison with last?.ShowsHitAt is false, and its negation lets
        // the first match through. Of two hits at the same time, the later one in the list wins.
        NoteView? last = null;
        foreach (var note in state.Notes.InSight)
            if (note.state == NoteView.NoteState.Playing && FrameTime.Now - note.ShowsHitAt is >= 0 and < Look.TimeScene && !(note.ShowsHitAt < last?.ShowsHitAt))
                last = note;
        return last;
    }

    private static SKColor ToneOf(NotePlayedTiming timing) => timing switch
    {
        NotePlayedTiming.Early => Look.WordEarly,
        NotePlayedTiming.Late => Look.WordLate,
        _ => Look.TimingGreat,
    };

    private static string WordOf(NotePlayedTiming timing) => timing switch
    {
        NotePlayedTiming.Early => Localized.String("TIMING_EARLY"),
        NotePlayedTiming.Late => Localized.String("TIMING_LATE"),
        _ => Localized.String("TIMING_GREAT"),
    };

    /// <summary>
    /// The swing to the side follows half a sine wave: 0 at both notes, and 20 units to the right
    /// halfway. The height goes from one note to the other with a soft start and end.
    /// </summary>
    private static (float X, float Y) Hop(in WorldPen pen, float from, float to, float done) =>
        (BallSwing * pen.Scale * MathF.Sin(done * MathF.PI), pen.Y(from + (to - from) * Ease.SmoothStep(done)));

    private static void PaintThread(SKCanvas canvas)
    {
        var height = GuitarNeck.NeckHeight * World.Unit;
        using var paint = new SKPaint();
        // Three strips on top of each other, from wide and faint to narrow and bright, look like a
        // glowing line without a blur.
        foreach (var (width, light) in ((float, float)[])[(7, .16f), (4, .2f), (2, .9f)])
        {
            // Each strip fades to a fifth of its light at the bottom, since 51 is a fifth of 255.
            paint.Shader = SKShader.CreateLinearGradient(default, new SKPoint(0, height),
                [Look.LightCold.WithAlpha((byte)(255 * light)), Look.LightCold.WithAlpha((byte)(51 * light))], SKShaderTileMode.Clamp);
            canvas.DrawRect(-width / 2, 0, width, height, paint);
            paint.Shader.Dispose();
        }
    }

    private static void PaintSpot(SKCanvas canvas)
    {
        using var paint = new SKPaint();
        // The scrim has a fifth of its strength in the center and all of it at the rim, so the
        // spot blends into the rectangles that DrawNight puts around it.
        paint.Shader = SKShader.CreateRadialGradient(default, SpotRadius,
            [Share(.2f), Share(.5f), Share(1)], [0, .4f, 1], SKShaderTileMode.Clamp);
        // This fills the corners of the square, too. Beyond the radius, Clamp continues the last
        // color, the full scrim.
        canvas.DrawPaint(paint);
        paint.Shader.Dispose();

        static SKColor Share(float share) => Look.SurfaceScrim.WithAlpha((byte)(Look.SurfaceScrim.Alpha * share));
    }
}
