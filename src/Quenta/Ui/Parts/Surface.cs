/*
 * Paints a rounded background in layers, from back to front: shadow and glows, fill, highlight,
 * top edge, outline. Draw fades each layer by the given alpha and takes its shaders and blurs from
 * caches that all surfaces share. Its local functions work on one paint per thread, so each step
 * must put back the shader, mask filter or style that it sets, or the next layer and the next
 * surface would inherit it. The ready-made surfaces are immutable records that serve as bases for
 * variants.
 */
using System.Collections.Concurrent;
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>
/// The look of a view's background: a gradient from top to foot, a highlight, an edge, an outline, shadow and glow. Use <c>with</c>
/// for variants.
/// </summary>
public sealed record Surface(SKColor Top, SKColor Foot) : Background
{
    // Shared: there are only a few different shaders and blurs, because all colors come from <see cref="Look"/>.
    private static readonly ConcurrentDictionary<(SKColor, SKColor, float), SKShader> Falls = new();
    /// <summary>
    /// Keyed by sigma. The cached filters stay in use by later draws, so a caller must not dispose
    /// them; the same holds for the gradients.
    /// </summary>
    private static readonly ConcurrentDictionary<float, SKMaskFilter> Blurs = new();

    /// <summary>
    /// An SKPaint changes while drawing, so threads can't share one. Draw creates it on first use,
    /// because an initializer on a thread-static field would run for one thread only.
    /// </summary>
    [ThreadStatic]
    private static SKPaint? _paint;

    public static readonly Surface Card = new(Look.SurfaceCard, Look.SurfaceCardFoot) { Edge = Look.EdgeQuiet, Shadow = Look.Shadow, Radius = Look.RadiusCard };
    /// <summary>
    /// Static fields are set in the order of the text, so Card must stand above this line, as
    /// Control must above PanelControl.
    /// </summary>
    public static readonly Surface CardLit = Card with { Top = Look.SurfaceLit, Foot = Look.SurfaceLitFoot, Edge = Look.Edge };
    public static readonly Surface Panel = new(Look.SurfacePanel, Look.SurfacePanelFoot) { Shadow = Look.Shadow, Radius = Look.RadiusPopup };
    public static readonly Surface Control = new(Look.SurfaceControl) { Edge = Look.EdgeQuiet, Radius = Look.RadiusControl };
    public static readonly Surface PanelControl = Control with { Top = Look.SurfacePanelControl, Foot = Look.SurfacePanelControl };
    public static readonly Surface Well = new(Look.SurfaceWell) { Radius = Look.RadiusRound };
    public static readonly Surface Scrim = new(Look.SurfaceScrim);

    public Surface(SKColor color) : this(color, color)
    {
    }

    /// <summary>A bright fill with a highlight.</summary>
    public static Surface Bright(SKColor tone, float radius) => new(tone) { IsBright = true, Edge = Look.Edge, Radius = radius };

    /// <summary>The filled part of a progress bar.</summary>
    public static Surface Tail(SKColor tone) => new(tone) { IsBright = true, Radius = Look.RadiusRound };

    public float Radius { get; init; }

    public bool IsBright { get; init; }

    /// <summary>The color of a bright line along the top edge.</summary>
    public SKColor Edge { get; init; }

    public Shadow Shadow { get; init; }

    public Shadow Glow { get; init; }

    public Shadow SecondGlow { get; init; }

    /// <summary>The color of a line around the outside, or just inside the edge.</summary>
    public SKColor Outline { get; init; }

    public bool OutlineIsInside { get; init; }

    /// <summary>
    /// The shadows overlap, so the farthest one counts and not their sum; the outline's width is
    /// added to that.
    /// </summary>
    public override float Reach => Math.Max(Shadow.Reach, Math.Max(Glow.Reach, SecondGlow.Reach)) + (Outline.Alpha > 0 ? Look.SizeLine : 0);

    public override float Ends => Radius >= Look.RadiusRound ? float.PositiveInfinity : Radius;

    /// <summary>
    /// False only for a single flat color without highlight, edge or anything that reaches outside,
    /// which Draw paints with one plain shape.
    /// </summary>
    public override bool IsCostly => Top != Foot || IsBright || Edge.Alpha > 0 || Reach > 0;

    protected override void Draw(SKCanvas canvas, SKRect area, float alpha)
    {
        var paint = _paint ??= new SKPaint { IsAntialias = true, IsDither = true };
        // Limits the radius to half the shorter side, so a large value gives round ends: an area
        // of 200 by 10 with radius 50 gets 5.
        var radius = Math.Min(Radius, Math.Min(area.Width, area.Height) / 2);
        PaintShadow(Shadow);
        PaintShadow(Glow);
        PaintShadow(SecondGlow);
        Fill(Top, Foot, 1);
        // The highlight reaches full transparency at LightReach, as a fraction of the height;
        // clamping keeps the rest below it clear.
        if (IsBright) Fill(Look.Light, Look.Light.WithAlpha(0), Look.LightReach);
        if (Edge.Alpha > 0)
        {
            paint.Color = Faded(Edge);
            using var outer = new SKRoundRect(area, radius);
            // Both shapes share their sides and bottom, but this one starts 1 lower, so the
            // difference is a thin line that follows the top corners.
            using var inner = new SKRoundRect(new SKRect(area.Left, area.Top + 1, area.Right, area.Bottom), radius);
            canvas.DrawRoundRectDifference(outer, inner, paint);
        }
        if (Outline.Alpha > 0)
        {
            paint.Color = Faded(Outline);
            paint.Style = SKPaintStyle.Stroke;
            paint.StrokeWidth = Look.SizeLine;
            // A stroke is centered on its path. Moving the path by half the line's width puts the
            // whole line inside or outside the area, and the radius changes with it to keep the
            // corners parallel.
            var reach = OutlineIsInside ? -Look.SizeLine / 2 : Look.SizeLine / 2;
            canvas.DrawRoundRect(SKRect.Inflate(area, reach, reach), radius + reach, radius + reach, paint);
            paint.Style = SKPaintStyle.Fill;
        }

        // Multiplies the color's own alpha: 200 at an alpha of .5 becomes 100.
        SKColor Faded(SKColor color) => alpha >= 1 ? color : color.WithAlpha((byte)(color.Alpha * alpha));

        void PaintShadow(Shadow shadow)
        {
            if (shadow.Color.Alpha == 0) return;
            paint.Color = Faded(shadow.Color);
            paint.MaskFilter = Blurs.GetOrAdd(shadow.Blur / 2, static sigma => SKMaskFilter.CreateBlur(SKBlurStyle.Normal, sigma));
            var moved = area;
            moved.Offset(0, shadow.Down);
            canvas.DrawRoundRect(moved, radius, radius, paint);
            paint.MaskFilter = null;
        }

        void Fill(SKColor top, SKColor foot, float reach)
        {
            if (top == foot)
            {
                paint.Color = Faded(top);
                canvas.DrawRoundRect(area, radius, radius, paint);
                return;
            }
            // The gradient runs from 0 to 1, and the canvas is scaled, so that one gradient serves all sizes.
            paint.Color = SKColors.Black.WithAlpha((byte)MathF.Round(255 * alpha));
            // The paint's color doesn't show under a shader, but its alpha still fades the result.
            // The key needs no size, because the gradient is one unit high.
            paint.Shader = Falls.GetOrAdd((top, foot, reach), static key =>
                SKShader.CreateLinearGradient(default, new SKPoint(0, key.Item3), [key.Item1, key.Item2], SKShaderTileMode.Clamp));
            var saved = canvas.Save();
            canvas.Translate(area.Left, area.Top);
            canvas.Scale(1, area.Height);
            // The vertical radius is divided by the height because the scale multiplies it again:
            // with height 40 and radius 10, .25 becomes 10.
            canvas.DrawRoundRect(0, 0, area.Width, 1, radius, radius / area.Height, paint);
            canvas.RestoreToCount(saved);
            paint.Shader = null;
        }
    }
}
