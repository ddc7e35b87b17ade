using System.Numerics;
using SkiaSharp;

namespace Quenta.Platform;

// How a view is painted. Nothing here disturbs the layout, so all of it can be animated.
public partial class View
{
    private static readonly SKPaint LayerPaint = new();

    private CachedPicture? _picture;
    private SKRoundRect? _clip;
    private bool _hasFailed;

    /// <summary>Shifts the view, in pixels, after layout.</summary>
    public Vector2 Offset { get; set => Transform(ref field, value); }

    public Vector2 Scale { get; set => Transform(ref field, value); } = Vector2.One;

    /// <summary>A scale of its own for what gives way while it is pressed, so that it disturbs no animation of <see cref="Scale"/>.</summary>
    private protected float Squeeze { get; set => Transform(ref field, value); } = 1;

    /// <summary>Clockwise, in degrees.</summary>
    public float Rotation { get; set => Transform(ref field, value); }

    /// <summary>The point that scaling and turning leave in place, in shares of the size.</summary>
    public Vector2 Origin { get; set => Transform(ref field, value); } = new(.5f, .5f);

    /// <summary>Opacity of the view as one picture with its children.</summary>
    public float Alpha { get; set => Transform(ref field, value); } = 1;

    /// <summary>Off: not painted and no input, children included, while all else goes on.</summary>
    public bool Visible { get; set => Transform(ref field, value); } = true;

    /// <summary>Painted below everything else of the view, and not clipped by it.</summary>
    public Background? Background
    {
        get;
        set
        {
            if (ReferenceEquals(field, value)) return;
            field = value;
            Repaint();
        }
    }

    /// <summary>Paints nothing outside the view, children included.</summary>
    public bool Clip { get; set; }

    /// <summary>Corner radius of <see cref="Clip"/>.</summary>
    public float ClipRadius { get; set; }

    /// <summary>How far shadows and children reach beyond the bounds. What lies further out is cut off where the view is half clear or cached, or out of sight.</summary>
    public float Overflow { get; set; } = 48;

    /// <summary>
    /// Paints once and keeps the picture, for shadows, blurs and other costly things. Whatever changes in a view or
    /// its children has it painted anew; only what <see cref="Draw"/> reads of its own wants a <see cref="Repaint"/>.
    /// </summary>
    public bool Cached { get; set; }

    /// <summary>Has this view and what keeps a picture of it painted anew.</summary>
    public void Repaint()
    {
        Stage?.Stir();
        for (var view = this; view is not null; view = view.Parent) view._picture?.Drop();
    }

    /// <summary>A font was found that has letters which none had before.</summary>
    internal void RenewTexts()
    {
        RenewText();
        foreach (var child in _children) child.RenewTexts();
    }

    private protected virtual void RenewText()
    {
    }

    /// <summary>Lets go of all pictures that are kept here: they are painted anew when they are next seen.</summary>
    public void ForgetPictures()
    {
        _picture?.Drop();
        foreach (var child in _children) child.ForgetPictures();
    }

    /// <summary>Sets something that <see cref="Draw"/> reads, and has the view painted anew when it differs.</summary>
    protected void SetPainted<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Repaint();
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
        var reach = SKRect.Inflate(SKRect.Create(Size), Overflow, Overflow);
        int saved;
        if (IsStraight)
        {
            // Most views go this way, and those out of sight cost no more than this.
            float x = Bounds.Left + Offset.X, y = Bounds.Top + Offset.Y;
            if (canvas.QuickReject(new SKRect(reach.Left + x, reach.Top + y, reach.Right + x, reach.Bottom + y))) return;
            saved = canvas.Save();
            canvas.Translate(x, y);
        }
        else
        {
            saved = canvas.Save();
            canvas.Concat(LocalMatrix());
        }
        try
        {
            if (Cached) (_picture ??= new CachedPicture(PaintContent)).Paint(canvas, reach, Alpha);
            else
            {
                if (Alpha < 1)
                {
                    LayerPaint.Color = SKColors.Black.WithAlpha((byte)MathF.Round(Alpha * 255));
                    canvas.SaveLayer(reach, LayerPaint);
                }
                PaintContent(canvas);
            }
        }
        catch (Exception error)
        {
            if (!_hasFailed) ErrorLog.Write($"{Name} can't be painted", error);
            _hasFailed = true;
        }
        canvas.RestoreToCount(saved);
    }

    private protected virtual SKRect ClipArea => SKRect.Create(Size);

    private bool IsStraight => Scale == Vector2.One && Squeeze == 1 && Rotation == 0;

    private SKMatrix LocalMatrix()
    {
        var matrix = SKMatrix.CreateTranslation(Bounds.Left + Offset.X, Bounds.Top + Offset.Y);
        if (IsStraight) return matrix;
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
            var area = ClipArea;
            if (ClipRadius > 0)
            {
                _clip ??= new SKRoundRect();
                _clip.SetRect(area, ClipRadius, ClipRadius);
                canvas.ClipRoundRect(_clip, antialias: true);
            }
            else canvas.ClipRect(area);
        }
        Draw(canvas);
        for (var i = 0; i < _children.Count; i++) _children[i].Paint(canvas);
        DrawOver(canvas);
    }

    // The view itself stays as it was painted, but not what keeps a picture with it inside.
    private void Transform<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Parent?.Repaint();
    }
}
