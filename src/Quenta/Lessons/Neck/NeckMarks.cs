using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>The marks on the neck. The mark to play pulses, and fills with green while its note sounds.</summary>
internal sealed class NeckMarks : NeckLayer
{
    private const float Ring = 39;
    private const float Breath = 3;
    private const float Disc = 30;

    /// <summary>Used where fingers are close together.</summary>
    private const float CloseRing = 32;

    private const float PartDisc = 24;
    private const float HeardDisc = 28;
    private const float OpenDisc = 20;

    private static readonly SKMaskFilter Wide = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 12);

    // The accent sign: half its width, its line width, and its distance below a mark.
    private const float AccentWidth = 22;
    private const float AccentLine = 7;
    private const float BelowMark = 64;

    /// <summary>The share of a disc's width that is available for text.</summary>
    private const float TextRoom = .8f;

    private readonly TextPen _open = new(Look.TypeHeading);
    private readonly TextPen[] _pens = [new(Look.TypeFret), new(Look.TypeHeading), new(Look.TypeStrong)];
    private readonly SKPaint _paint = new() { IsAntialias = true, StrokeCap = SKStrokeCap.Round };

    /// <summary>The color of the notes to play; null for the color of the fret.</summary>
    public SKColor? Tone { get; set; }

    /// <summary>How long the note to play has sounded, from 0 to 1.</summary>
    public float Progress { get; set; }

    protected override void OnDestroy() => _paint.Dispose();

    protected override void Paint(SKCanvas canvas)
    {
        foreach (var line in Picture.Mute) DrawMute(canvas, line);
        foreach (var mark in Picture.Marks)
        {
            var at = Plan.PlaceOf(Picture, mark.String, mark.Fret);
            Draw(canvas, mark, at);
            if (Picture.IsAccented) DrawAccent(canvas, at.X, at.Y + BelowMark);
        }
    }

    private void Draw(SKCanvas canvas, NeckMark mark, SKPoint at)
    {
        var tone = Tone ?? NeckTones.OfFret(mark.Fret);
        var disc = 0f;
        switch (mark.Look)
        {
            case MarkLook.Part:
                Circle(disc = PartDisc, Look.DotLater);
                break;
            case MarkLook.Press when mark.Fret == 0:
                Lit(OpenDisc, tone);
                _open.WriteCentered(canvas, mark.Text, at.X, at.Y, Look.TextMain);
                return;
            case MarkLook.Press:
                var size = Picture.Marks.Any(other => other.Fret == mark.Fret && Math.Abs(other.String - mark.String) == 1) ? CloseRing : Ring;
                Circle(size, Look.LightCold);
                Circle(size - 4, Look.GroundDeep);
                Lit(disc = size - (Ring - Disc), tone);
                break;
            case MarkLook.Next:
                _paint.MaskFilter = Wide;
                Circle(Ring + Breath, tone.WithAlpha(230));
                _paint.MaskFilter = null;
                var ring = Ring + Breath * (Progress > 0 ? 1 : .5f - .5f * MathF.Cos((float)(FrameTime.Now % 1) * MathF.Tau));
                Circle(ring, Look.LightCold);
                Circle(ring - 4, Look.GroundDeep);
                Lit(disc = Disc, tone);
                if (Progress > 0) Lit(Disc * Math.Min(1, Progress), Look.Success);
                break;
            case MarkLook.Heard:
                _paint.Style = SKPaintStyle.Stroke;
                _paint.StrokeWidth = Look.SizeLine;
                Circle(HeardDisc + 8, Look.Success.WithAlpha(153));
                _paint.Style = SKPaintStyle.Fill;
                Lit(disc = HeardDisc, Look.Success);
                break;
            case MarkLook.Wrong:
                Lit(PartDisc, Look.TimingMiss);
                Icon.X.Paint(canvas, at.X - Look.SizeIcon / 2, at.Y - Look.SizeIcon / 2, Look.SizeIcon, Look.TextMain);
                return;
        }
        // "G#" needs a smaller font than a finger number.
        var pen = _pens[0];
        for (var i = 1; i < _pens.Length && pen.Width(mark.Text) > 2 * disc * TextRoom; i++) pen = _pens[i];
        pen.WriteCentered(canvas, mark.Text, at.X, at.Y, Look.TextMain);

        void Circle(float radius, SKColor color)
        {
            _paint.Color = color;
            canvas.DrawCircle(at, radius, _paint);
        }

        void Lit(float radius, SKColor color) =>
            Surface.Tail(color).Paint(canvas, new SKRect(at.X - radius, at.Y - radius, at.X + radius, at.Y + radius));
    }

    /// <summary>Draws the accent sign of sheet music.</summary>
    private void DrawAccent(SKCanvas canvas, float x, float y)
    {
        _paint.Color = Look.Gold;
        _paint.Style = SKPaintStyle.Stroke;
        _paint.StrokeWidth = AccentLine;
        canvas.DrawLine(x - AccentWidth, y - AccentWidth / 2, x + AccentWidth, y, _paint);
        canvas.DrawLine(x - AccentWidth, y + AccentWidth / 2, x + AccentWidth, y, _paint);
        _paint.Style = SKPaintStyle.Fill;
    }

    /// <summary>Marks a string that must not be played.</summary>
    private void DrawMute(SKCanvas canvas, int line)
    {
        var at = Plan.PlaceOf(line, 0);
        _paint.Color = Look.GroundDeep;
        canvas.DrawRoundRect(at.X - 16, at.Y - 16, 32, 32, Look.RadiusMark, Look.RadiusMark, _paint);
        Icon.X.Paint(canvas, at.X - Look.SizeIcon / 2, at.Y - Look.SizeIcon / 2, Look.SizeIcon, Look.TextMuted);
    }
}
