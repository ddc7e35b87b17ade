using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>The right hand: a pick that keeps crossing the strings, or fingers that wait at their strings.</summary>
internal sealed class NeckStroke : NeckLayer
{
    private const float TimeToWait = 1.2f;
    private const float TimeToRest = 1;
    private const float Swing = 10;
    private const float PickSize = .46f;

    /// <summary>The distance between the waiting pick and the strings.</summary>
    private const float Beside = 40;

    private const float SignSize = 3.4f;
    private const float BesideWords = 62;

    private static readonly SKMaskFilter Glow = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 26);
    private static readonly string[] Letters = ["", "a", "m", "i", "p"];

    /// <summary>Horizontal offsets of the ring, middle and index finger side by side, and of the thumb, which is further away.</summary>
    private static readonly float[] Sides = [0, 74, 0, -74, -190];

    /// <summary>The position of the right hand along the strings.</summary>
    public float PickX { get; set; } = 1010;

    /// <summary>For films: seconds since the strings were struck; negative before that. Null repeats the stroke.</summary>
    public float? Since { get; set; }

    /// <summary>The strings of a film sound together, so its pick is faster.</summary>
    private float TimeToCross => Since is null ? .4f : .2f;

    private readonly TextPen _letter = new(Look.TypeFret);
    private readonly TextPen _words = new(Look.TypeHeading);
    private readonly SKPaint _paint = new() { IsAntialias = true, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };

    protected override void OnDestroy() => _paint.Dispose();

    protected override void Paint(SKCanvas canvas)
    {
        foreach (var (finger, line) in Picture.Plucking) DrawFinger(canvas, (int)finger, line);
        var since = Since ?? (float)(FrameTime.Now % (TimeToCross + TimeToWait)) - TimeToWait / 2;
        if (Picture.Stroke != StrokeDirection.None) DrawPlectrum(canvas, since);
        else if (Since is not null)
            foreach (var mark in Picture.Marks)
                if (mark.Look != MarkLook.Part) DrawSwing(canvas, mark.String, since);
    }

    /// <summary>The fingers come from below the low strings, where the player's arm is.</summary>
    private void DrawFinger(SKCanvas canvas, int finger, int line)
    {
        var tip = new SKPoint(PickX + Sides[finger], Plan.LineOf(line));
        var root = new SKPoint(PickX + Sides[finger] * .8f, Plan.Foot + 60);
        _paint.Color = SKColors.Black;
        using (var limb = Limb.Path(root, 36, tip, 30))
        using (_paint.Shader = Falling(tip.Y, Plan.Foot + 40, Look.LightWarm, Look.Hand, Look.HandDark.WithAlpha(0))) canvas.DrawPath(limb, _paint);
        _paint.Shader = null;
        _paint.Color = Look.GroundDeep;
        canvas.DrawCircle(tip, 22, _paint);
        _letter.WriteCentered(canvas, Letters[finger], tip.X, tip.Y, Look.TextMain);
    }

    private void DrawPlectrum(SKCanvas canvas, float since)
    {
        var isDown = Picture.Stroke == StrokeDirection.Down;
        var struck = Enumerable.Range(0, NeckPlan.Strings).Where(IsStruck).DefaultIfEmpty(0).ToList();
        // Below the neck are the numbers of the frets and the row of pages.
        float low = Math.Min(Plan.LineOf(struck[^1]) + Beside, Plan.Foot + 8), high = Plan.LineOf(struck[0]) - Beside;
        var (from, to) = isDown ? (low, high) : (high, low);
        // In a film, they sound when the pick reaches the first one.
        if (Since is not null) since += TimeToReach(isDown ? struck[^1] : struck[0]);
        var y = from + (to - from) * Ease.SmoothStep(Math.Clamp(since / TimeToCross, 0, 1));
        foreach (var line in struck) DrawSwing(canvas, line, since - TimeToReach(line));

        DrawWay(canvas, from, y, to);
        canvas.Save();
        canvas.Translate(PickX, y);
        canvas.RotateDegrees(isDown ? 180 : 0);
        canvas.Scale(PickSize);
        canvas.Translate(-128, -132);
        _paint.Color = Look.String;
        _paint.MaskFilter = Glow;
        canvas.DrawPath(Icon.Plectrum.Path, _paint);
        _paint.MaskFilter = null;
        _paint.Color = Look.LightCold;
        canvas.DrawPath(Icon.Plectrum.Path, _paint);
        canvas.Restore();
        StrokeSign.Paint(canvas, isDown, PickX, y + (isDown ? SignSize * 4 : SignSize * 3), SignSize, Look.TextInk);
        if (Picture.IsStrokeNamed) DrawWords(canvas, isDown, to);

        float TimeToReach(int line) => TimeToCross * (Plan.LineOf(line) - from) / (to - from);
    }

    /// <summary>Writes the direction beside the end of the stroke, but stays on the neck: the fret numbers are below it.</summary>
    private void DrawWords(SKCanvas canvas, bool isDown, float to)
    {
        var words = isDown ? Localized.String("STROKE_DOWN", "towards the floor") : Localized.String("STROKE_UP", "towards the ceiling");
        _words.Write(canvas, words, PickX - BesideWords, Math.Min(to, Plan.LineOf(NeckPlan.Strings - 1.5f)) + _words.CapHeight / 2, Look.TextMain, Align.End);
    }

    private bool IsStruck(int line) => !Picture.Mute.Contains(line) && (Picture.Lit.Contains(line) || Picture.Marks.Any(mark => mark.String == line));

    /// <summary>Draws a trail behind the pick, and an arrow ahead of it.</summary>
    private void DrawWay(SKCanvas canvas, float from, float y, float to)
    {
        var side = MathF.Sign(to - from);
        using (var trail = new SKPathBuilder())
        {
            trail.AddPoly([new(PickX - 40, y), new(PickX - 14, from), new(PickX + 14, from), new(PickX + 40, y)], close: true);
            using var shape = trail.Detach();
            _paint.Color = SKColors.Black;
            using (_paint.Shader = Falling(y, from, Look.LightCold.WithAlpha(115), Look.LightCold.WithAlpha(0))) canvas.DrawPath(shape, _paint);
            _paint.Shader = null;
        }
        var tail = y + side * 70;
        if ((to - tail) * side < 24) return;
        _paint.IsStroke = true;
        _paint.StrokeWidth = 7;
        _paint.Color = Look.LightCold;
        canvas.DrawLine(PickX, tail, PickX, to, _paint);
        canvas.DrawLine(PickX - 20, to - side * 20, PickX, to, _paint);
        canvas.DrawLine(PickX + 20, to - side * 20, PickX, to, _paint);
        _paint.IsStroke = false;
    }

    /// <summary>A vibrating string, from the finger that presses it to the right.</summary>
    private void DrawSwing(SKCanvas canvas, int line, float since)
    {
        if (since is < 0 or > TimeToRest) return;
        var fret = Picture.Marks.Where(mark => mark.String == line).Select(mark => mark.Fret).DefaultIfEmpty(0).Max();
        float from = fret == 0 ? Plan.WireOf(0) : Plan.PlaceOf(Picture, line, fret).X + 36, y = Plan.LineOf(line);
        var swing = Swing * (Picture.IsAccented ? 2 : 1) * (1 - since / TimeToRest);
        using var wave = new SKPathBuilder();
        wave.MoveTo(from, y);
        // The end of the shape is out of sight.
        var to = Right + 16;
        for (var x = from + 16; x < to; x += 16) wave.LineTo(x, y - Height(x));
        for (var x = to; x > from; x -= 16) wave.LineTo(x, y + Height(x));
        wave.Close();
        using var shape = wave.Detach();
        _paint.Color = NeckTones.OfString(line).WithAlpha(89);
        canvas.DrawPath(shape, _paint);
        _paint.IsStroke = true;
        _paint.StrokeWidth = Look.SizeLine;
        _paint.Color = NeckTones.OfString(line);
        canvas.DrawPath(shape, _paint);
        _paint.IsStroke = false;

        float Height(float x) => swing * MathF.Sin((x - from) / (1900 - from) * MathF.PI);
    }
}
