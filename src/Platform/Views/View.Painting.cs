using System.Numerics;
using SkiaSharp;

namespace Quenta.Platform;

// Painting. Nothing here affects the layout, so all of it can be animated.
public partial class View
{
    private static readonly SKPaint LayerPaint = new();

    private CachedPicture? _picture;
    private SKRoundRect? _clip;
    private bool _hasFailed;
    private long _lastPicture;

    /// <summary>Moves the view after layout, in pixels.</summary>
    public Vector2 Offset { get; set => Transform(ref field, value); }

    public Vector2 Scale { get; set => Transform(ref field, value); } = Vector2.One;

    /// <summary>Shrinks the view while it is pressed. This is separate, so that it doesn't disturb an animation of <see cref="Scale"/>.</summary>
    private protected float Squeeze { get; set => Transform(ref field, value); } = 1;

    /// <summary>Clockwise, in degrees.</summary>
    public float Rotation { get; set => Transform(ref field, value); }

    /// <summary>The center of scaling and rotation, in fractions of the size.</summary>
    public Vector2 Origin { get; set => Transform(ref field, value); } = new(.5f, .5f);

    /// <summary>Opacity of the view together with its children.</summary>
    public float Alpha { get; set => Transform(ref field, value); } = 1;

    /// <summary>Off: neither painted nor clickable, children included, but everything else goes on.</summary>
    public bool Visible { get; set => Transform(ref field, value); } = true;

    /// <summary>Painted below everything else in the view, and not clipped.</summary>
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

    /// <summary>Cuts off everything outside the view, children included.</summary>
    public bool Clip { get; set; }

    /// <summary>Corner radius for <see cref="Clip"/>.</summary>
    public float ClipRadius { get; set; }

    /// <summary>
    /// How far shadows and children extend beyond the bounds. Parts further out may be missing when the view is transparent, cached
    /// or at the edge of the screen.
    /// </summary>
    public float Overflow { get; set; } = 48;

    /// <summary>
    /// Paints the view once and keeps the picture, for shadows, blurs and other slow things. Any change to the view or its children
    /// paints it again. Only values that <see cref="Draw"/> reads on its own need a <see cref="Repaint"/>.
    /// </summary>
    public bool Cached { get; set; }

    /// <summary>Paints this view again, including all kept pictures that show it.</summary>
    public void Repaint()
    {
        Stage?.Stir();
        for (var view = this; view is not null; view = view.Parent) view._picture?.Drop();
    }

    /// <summary>A new font was found, with letters that were missing before.</summary>
    internal void RenewTexts()
    {
        RenewText();
        foreach (var child in _children) child.RenewTexts();
    }

    private protected virtual void RenewText()
    {
    }

    /// <summary>Deletes all kept pictures in this view; they are painted again when needed.</summary>
    public void ForgetPictures()
    {
        _picture?.Drop();
        foreach (var child in _children) child.ForgetPictures();
    }

    /// <summary>Sets a value that <see cref="Draw"/> reads, and repaints the view if it has changed.</summary>
    protected void SetPainted<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Repaint();
    }

    /// <summary>Paints the view itself, below its children; 0, 0 is its top left corner.</summary>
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
            // A shortcut for most views: those out of sight cost nothing more.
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
        if (Stage is not null) _lastPicture = Stage.Pictures;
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

    /// <summary>
    /// Return true if the view fills its whole area with solid colors. If it is as large as its parent, nothing below it is painted.
    /// </summary>
    protected virtual bool IsOpaque => false;

    /// <summary>The last picture of the stage shows the view. It isn't invisible, outside the window or covered.</summary>
    internal bool IsInSight => Stage is { } stage && _lastPicture == stage.Pictures;

    private bool CoversParent => _active && Visible && Alpha >= 1 && IsStraight && Offset == default && Bounds == SKRect.Create(Parent!.Size)
        && (IsOpaque || _children.Exists(static child => child.CoversParent));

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
        var covered = _children.FindLastIndex(static child => child.CoversParent);
        for (var i = Math.Max(covered, 0); i < _children.Count; i++) _children[i].Paint(canvas);
        DrawOver(canvas);
    }

    // This view's own picture stays valid, but not those of its parents.
    private void Transform<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Parent?.Repaint();
    }
}
