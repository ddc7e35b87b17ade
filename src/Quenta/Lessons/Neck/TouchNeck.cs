using System.Globalization;
using Quenta.Audio;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>The on-screen guitar, with the notes of a lesson on it.</summary>
internal sealed class TouchNeck : LessonNeck
{
    private const float Top = 98;

    /// <summary>The height of the fret numbers above the strings.</summary>
    private const float NumbersHigh = 40;

    /// <summary>The opacity of marks that aren't to be played now.</summary>
    private const float Faint = .45f;

    private const float Dark = .3f;

    private const int CrestPoints = 161;

    /// <summary>The wave is higher than that above a real neck, because it is seen among strings.</summary>
    private const float Swell = 2;

    private readonly ScreenNeck _neck;
    private readonly SKPaint _paint = new() { IsAntialias = true };
    private readonly SKPoint[] _crest = new SKPoint[CrestPoints];
    private float _charge;

    public TouchNeck(Action<DetectionOutput> heard)
    {
        Margin = new Edges(0, Top, 0, Stage.DesignSize.Height - LearnBottomPanel.Top);
        Children = [_neck = new ScreenNeck { Anchor = Anchor.Fill, IsPlayable = true, Heard = heard, Tint = DrawCharge }];
    }

    public override bool IsBehind { set => _neck.Alpha = value ? Dark : 1; }

    public override void Show(NeckPicture picture, bool isInstant = false)
    {
        _neck.Marks.Clear();
        foreach (var mark in picture.Marks)
            _neck.Marks.Add(new Highway.NeckMark(mark.String, mark.Fret, LabelOf(mark))
            {
                Tone = mark.Look == MarkLook.Heard ? Look.Success : MarkTone,
                Alpha = mark.Look == MarkLook.Part ? Faint : 1,
                Shine = mark.Look == MarkLook.Heard ? 1 : 0,
            });
        var frets = picture.Marks.Where(mark => mark.Fret > 0).Select(mark => mark.Fret).ToList();
        if (frets.Count > 0 && frets.Exists(fret => !_neck.Shows(fret))) _neck.MoveHand(frets.Min() - 1, isInstant);
    }

    public override void SetCharge(float share, bool isInstant = false)
    {
        var from = _charge;
        Tween.Run(isInstant ? 0 : Look.TimeMove, t => _charge = from + (share - from) * t, Ease.SmoothStep, this, nameof(_charge));
    }

    protected override void OnDestroy() => _paint.Dispose();

    /// <summary>Shows note names, but fret numbers in place of finger numbers, which mean nothing to a mouse.</summary>
    private static string LabelOf(NeckMark mark) => int.TryParse(mark.Text, out _) ? mark.Fret.ToString(CultureInfo.InvariantCulture) : mark.Text;

    /// <summary>The charge rises behind the strings, as a wave: with a straight edge, it would seem to mark some of them.</summary>
    private void DrawCharge(in WorldPen pen)
    {
        if (_charge <= 0) return;
        var top = pen.Size.Height - (pen.Size.Height - NumbersHigh * pen.Scale) * Math.Min(1, _charge);
        for (var i = 0; i < _crest.Length; i++)
        {
            var x = pen.Size.Width * i / (_crest.Length - 1);
            _crest[i] = new SKPoint(x, top + Swell * NeckCharge.WaveAt(x / pen.Scale) * pen.Scale);
        }
        using var builder = new SKPathBuilder();
        builder.AddPoly(_crest, close: false);
        using var crest = builder.Detach();
        _paint.IsStroke = true;
        _paint.StrokeWidth = Look.SizeLine * pen.Scale;
        _paint.Color = Tone;
        pen.Canvas.DrawPath(crest, _paint);
        builder.AddPath(crest);
        builder.LineTo(pen.Size.Width, pen.Size.Height);
        builder.LineTo(0, pen.Size.Height);
        using var hill = builder.Detach();
        _paint.IsStroke = false;
        _paint.Color = Tone.WithAlpha(40);
        pen.Canvas.DrawPath(hill, _paint);
    }
}
