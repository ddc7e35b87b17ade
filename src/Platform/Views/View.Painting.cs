using System.Numerics;
using SkiaSharp;

namespace Quenta.Platform;

// How a view is painted. Nothing here disturbs the layout, so all of it can be animated.
public partial class View
{
    private SKImage? _cache;
    private float _cacheScale;

    /// <summary>Shifts the view, in pixels, after layout.</summary>
    public Vector2 Offset { get; set; }

    public Vector2 Scale { get; set; } = Vector2.One;

    /// <summary>A scale of its own for what gives way while it is pressed, so that it disturbs no animation of <see cref="Scale"/>.</summary>
    private protected float Squeeze { get; set; } = 1;

    /// <summary>Clockwise, in degrees.</summary>
    public float Rotation { get; set; }

    /// <summary>The point that scaling and turning leave in place, in shares of the size.</summary>
    public Vector2 Origin { get; set; } = new(.5f, .5f);

    /// <summary>Opacity of the view as one picture with its children.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Painted below everything else of the view, and not clipped by it.</summary>
    public Background? Background { get; set; }

    /// <summary>Paints nothing outside the view, children included.</summary>
    public bool Clip { get; set; }

    /// <summary>Corner radius of <see cref="Clip"/>.</summary>
    public float ClipRadius { get; set; }

    /// <summary>How far shadows and children reach beyond the bounds; matters to half-clear and cached views.</summary>
    public float Overflow { get; set; } = 48;

    /// <summary>
    /// Paints once and keeps the picture, for shadows, blurs and other costly things. A change of layout paints
    /// anew; any other change wants <see cref="Repaint"/>.
    /// </summary>
    public bool Cached { get; set; }

    /// <summary>Has this view and what keeps a picture of it painted anew.</summary>
    public void Repaint()
    {
        for (var view = this; view is not null; view = view.Parent)
        {
            view._cache?.Dispose();
            view._cache = null;
        }
    }

    /// <summary>Paints the view itself, below its children; 0, 0 is its upper left corner.</summary>
    protected virtual void Draw(SKCanvas canvas)
    {
    }

    /// <summary>Paints above the children.</summary>
    protected virtual void DrawOver(SKCanvas canvas)
    {
    }

    internal void Paint(SKCanvas canvas)
    {
        if (!_active || !Visible || Alpha <= 0) return;
        var saved = canvas.Save();
        canvas.Concat(LocalMatrix());
        // What can't be seen isn't painted; the margin leaves room for shadows.
        var reach = SKRect.Inflate(SKRect.Create(Size), Overflow, Overflow);
        if (!canvas.QuickReject(reach))
        {
            if (Alpha < 1)
            {
                using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)Math.Round(Alpha * 255)) };
                canvas.SaveLayer(reach, paint);
            }
            try
            {
                if (Cached) PaintCached(canvas, reach);
                else PaintContent(canvas);
            }
            catch (Exception error)
            {
                ErrorLog.Write($"{Name} can't be painted", error);
            }
        }
        canvas.RestoreToCount(saved);
    }

    internal SKMatrix LocalMatrix()
    {
        var matrix = SKMatrix.CreateTranslation(Bounds.Left + Offset.X, Bounds.Top + Offset.Y);
        if (Scale == Vector2.One && Squeeze == 1 && Rotation == 0) return matrix;
        var x = Origin.X * Bounds.Width;
        var y = Origin.Y * Bounds.Height;
        return matrix
            .PreConcat(SKMatrix.CreateTranslation(x, y))
            .PreConcat(SKMatrix.CreateRotationDegrees(Rotation))
            .PreConcat(SKMatrix.CreateScale(Scale.X * Squeeze, Scale.Y * Squeeze))
            .PreConcat(SKMatrix.CreateTranslation(-x, -y));
    }

    private void PaintContent(SKCanvas canvas)
    {
        Background?.Paint(canvas, Size);
        if (Clip)
        {
            var area = SKRect.Create(Size);
            if (ClipRadius > 0) canvas.ClipRoundRect(new SKRoundRect(area, ClipRadius), antialias: true);
            else canvas.ClipRect(area);
        }
        Draw(canvas);
        for (var i = 0; i < _children.Count; i++) _children[i].Paint(canvas);
        DrawOver(canvas);
    }

    private void PaintCached(SKCanvas canvas, SKRect reach)
    {
        var total = canvas.TotalMatrix;
        var scale = MathF.Sqrt(total.ScaleX * total.ScaleX + total.SkewY * total.SkewY);
        if (_cache is null || Math.Abs(scale - _cacheScale) > .01f * scale)
        {
            _cache?.Dispose();
            var info = new SKImageInfo(
                Math.Max(1, (int)MathF.Ceiling(reach.Width * scale)), Math.Max(1, (int)MathF.Ceiling(reach.Height * scale)));
            using var surface = SKSurface.Create(info);
            surface.Canvas.Scale(scale);
            surface.Canvas.Translate(-reach.Left, -reach.Top);
            PaintContent(surface.Canvas);
            _cache = surface.Snapshot();
            _cacheScale = scale;
        }
        if (total.SkewX == 0 && total.SkewY == 0 && _cacheScale == scale)
        {
            // Whole screen pixels keep the picture as sharp as it was painted.
            canvas.SetMatrix(SKMatrix.CreateTranslation(MathF.Round(total.TransX + reach.Left * scale), MathF.Round(total.TransY + reach.Top * scale)));
            canvas.DrawImage(_cache, 0, 0, SKSamplingOptions.Default);
            canvas.SetMatrix(total);
            return;
        }
        canvas.DrawImage(_cache, SKRect.Create(reach.Left, reach.Top, _cache.Width / scale, _cache.Height / scale),
            new SKSamplingOptions(SKFilterMode.Linear));
    }
}
