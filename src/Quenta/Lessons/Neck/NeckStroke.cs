using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>How the right hand plays: the plectrum crosses the strings again and again, or a finger waits at its string.</summary>
internal sealed class NeckStroke : NeckLayer
{
    private const float TimeToCross = .4f;
    private const float TimeToWait = 1.2f;
    private const float TimeToRest = 1;
    private const float Swing = 10;
    private const float PickSize = .46f;

    /// <summary>The plectrum waits so far beside the strings.</summary>
    private const float Beside = 40;

    private const float SignSize = 3.4f;
    private const float BesideWords = 62;

    private static readonly SKMaskFilter Glow = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 26);
    private static readonly string[] Letters = ["", "a", "m", "i", "p"];

    /// <summary>Side by side: ring, middle and index finger, and the thumb apart from them.</summary>
    private static readonly float[] Sides = [0, 74, 0, -74, -190];

    /// <summary>Where on the strings the right hand plays.</summary>
    public float PickX { get; set; } = 1010;

    /// <summary>A film says how long ago the strings were struck, less than 0 before it. Else it happens again and again.</summary>
    public float? Since { get; set; }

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
            foreach (var mark in Picture.Marks) DrawSwing(canvas, mark.String, since);
    }

    /// <summary>From the player's arm, which lies below the low strings.</summary>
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
        _letter.WriteCentred(canvas, Letters[finger], tip.X, tip.Y, Look.TextMain);
    }

    private void DrawPlectrum(SKCanvas canvas, float since)
    {
        var isDown = Picture.Stroke == StrokeDirection.Down;
        var struck = Enumerable.Range(0, NeckPlan.Strings).Where(IsStruck).DefaultIfEmpty(0).ToList();
        float low = Plan.LineOf(struck[^1]) + Beside, high = Plan.LineOf(struck[0]) - Beside;
        var (from, to) = isDown ? (low, high) : (high, low);
        var y = from + (to - from) * Ease.SmoothStep(Math.Clamp(since / TimeToCross, 0, 1));
        foreach (var line in struck) DrawSwing(canvas, line, since - TimeToCross * (Plan.LineOf(line) - from) / (to - from));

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
    }

    /// <summary>Beside the end of its way, and on the neck: below it are the numbers of the frets.</summary>
    private void DrawWords(SKCanvas canvas, bool isDown, float to)
    {
        var words = isDown ? Localized.String("STROKE_DOWN", "towards the floor") : Localized.String("STROKE_UP", "towards the ceiling");
        _words.Write(canvas, words, PickX - BesideWords, Math.Min(to, Plan.LineOf(NeckPlan.Strings - 1.5f)) + _words.CapHeight / 2, Look.TextMain, Align.End);
    }

    private bool IsStruck(int line) => !Picture.Mute.Contains(line) && (Picture.Lit.Contains(line) || Picture.Marks.Any(mark => mark.String == line));

    /// <summary>A trail behind the plectrum, and an arrow ahead of it.</summary>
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

    /// <summary>From the finger on it to the right, dying away.</summary>
    private void DrawSwing(SKCanvas canvas, int line, float since)
    {
        if (since is < 0 or > TimeToRest) return;
        var fret = Picture.Marks.Where(mark => mark.String == line).Select(mark => mark.Fret).DefaultIfEmpty(0).Max();
        float from = fret == 0 ? Plan.WireOf(0) : Plan.PlaceOf(line, fret).X + 36, y = Plan.LineOf(line);
        var swing = Swing * (Picture.IsAccented ? 2 : 1) * (1 - since / TimeToRest);
        using var wave = new SKPathBuilder();
        wave.MoveTo(from, y);
        for (var x = from + 16; x < Right; x += 16) wave.LineTo(x, y - Height(x));
        for (var x = Right; x > from; x -= 16) wave.LineTo(x, y + Height(x));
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
