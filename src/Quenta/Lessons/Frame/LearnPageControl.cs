/*
 * Draws a row of dots from two values: _zoom, which SetPages fits to the available width, and
 * _place, which MoveTo animates. A place is an index that may lie between two dots, and XOf turns
 * it into pixels. SetPages must come before MoveTo, because the place is used to look up an icon.
 */
using Quenta.Content;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>The pages of a lesson as dots on a string. Icons show what each page is, and the white dot is the current one.</summary>
public sealed class LearnPageControl : View
{
    private const float Dot = 46;
    private const float Gap = 31;

    private readonly Surface _here = new(Look.LightCold) { Radius = Look.RadiusRound, Glow = Look.GlowNear(Look.LightCold) };
    private Icon[] _icons = [];
    private float _place;
    private float _zoom;
    private Tween? _move;

    public LearnPageControl()
    {
        Height = Dot;
        Overflow = Look.SizeIcon;
    }

    /// <summary>The available width. If there are too many dots, all of them shrink.</summary>
    public float Room { get; init; }

    public void SetPages(IEnumerable<LearnSlide> slides)
    {
        _icons = [.. slides.Select(LearnPages.SignOf)];
        // There is one gap fewer than dots: 3 pages take 3 * 77 - 31 = 200 pixels. Without pages
        // this is -31, hence the lower limits below.
        var width = _icons.Length * (Dot + Gap) - Gap;
        _zoom = Math.Min(1, Room / Math.Max(1, width));
        Width = Math.Max(0, width) * _zoom;
        // A tween still running would overwrite the place that is reset here.
        _move?.Stop();
        _place = 0;
        Repaint();
    }

    /// <summary>Slides the white dot along the string.</summary>
    public void MoveTo(int index)
    {
        _move?.Stop();
        // Starting from the current place, even between two dots, avoids a jump when a move is
        // interrupted.
        var from = _place;
        _move = Tween.Run(Look.TimeMove, t =>
        {
            _place = from + (index - from) * t;
            Repaint();
        }, view: this);
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (_icons.Length == 0) return;
        using var paint = new SKPaint { IsAntialias = true, Color = Look.StringStill };
        canvas.DrawRect(SKRect.Create(0, Dot / 2 - Look.SizeLine / 2, Size.Width, Look.SizeLine), paint);
        for (var i = 0; i < _icons.Length; i++)
        {
            // A dot counts as done as soon as the white one starts to leave it to the right.
            var color = i < _place ? Look.DotDone : Look.DotLater;
            paint.Style = SKPaintStyle.Fill;
            paint.Color = Look.GroundDeep;
            canvas.DrawCircle(XOf(i), Dot / 2, Dot / 2 * _zoom, paint);
            paint.Style = SKPaintStyle.Stroke;
            paint.StrokeWidth = Look.SizeString;
            paint.Color = color;
            canvas.DrawCircle(XOf(i), Dot / 2, Dot / 2 * _zoom - Look.SizeString / 2, paint);
            DrawIcon(canvas, i, color);
        }
        var radius = Dot / 2 * _zoom;
        _here.Paint(canvas, SKRect.Create(XOf(_place) - radius, Dot / 2 - radius, 2 * radius, 2 * radius));
        // The icon is left out midway between dots: at 1.2 it is that of page 1, at 1.5 none, at
        // 1.8 that of page 2.
        if (Math.Abs(_place - MathF.Round(_place)) < .3f) DrawIcon(canvas, (int)MathF.Round(_place), Look.GroundDeep);
    }

    private float XOf(float place) => (Dot / 2 + place * (Dot + Gap)) * _zoom;

    private void DrawIcon(SKCanvas canvas, int index, SKColor color)
    {
        var size = Look.SizeMark * _zoom;
        _icons[index].Paint(canvas, XOf(index) - size / 2, (Dot - size) / 2, size, color);
    }
}
