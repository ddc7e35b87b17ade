/*
 * Draws the empty outline of an icon until LightUp lets a gold copy zoom in over it and a ring
 * spread outward. LightUp just starts two tweens: one writes _ring, the other scales the child
 * icon. Draw derives the picture from these two values.
 */
using System.Numerics;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Game;

/// <summary>A place for an award: an outline that turns gold, with a ring that spreads from it.</summary>
internal sealed class AwardStar : View
{
    private const float Thickness = 3;
    private const float Grown = 1.15f;
    private const float RingReach = 40;

    private readonly Icon _icon;
    private readonly ShiningIcon _shine;
    private float _ring;

    public AwardStar(Icon icon, float size)
    {
        _icon = icon;
        Width = Height = size;
        // Makes room outside the bounds for the ring, which ends 40 beyond the edge.
        Overflow = RingReach + Look.SpaceSection;
        _shine = Add(new ShiningIcon(icon, Look.Gold) { Anchor = Anchor.Fill, Scale = Vector2.Zero });
    }

    public void LightUp()
    {
        Tween.Run(Look.TimeMove, t => _ring = t, Ease.SmoothStep, this);
        Tween.Zoom(_shine, (Grown, Look.TimeMove * .6f), (1, Look.TimeMove * .4f));
    }

    protected override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Look.GroundDeep };
        if (_shine.Scale.X < 1) DrawOutline(canvas, paint);
        // 0 is the state before LightUp and 1 the end of the tween, so neither has a ring. At .5,
        // it is 20 outside the edge with alpha 127.
        if (_ring is 0 or 1) return;
        paint.IsStroke = true;
        paint.StrokeWidth = Look.SizeLine;
        paint.Color = Look.Gold.WithAlpha((byte)(255 * (1 - _ring)));
        canvas.DrawCircle(Size.Width / 2, Size.Height / 2, Size.Width / 2 + _ring * RingReach, paint);
    }

    private void DrawOutline(SKCanvas canvas, SKPaint paint)
    {
        var scale = Size.Width / Icon.Box;
        var saved = canvas.Save();
        canvas.Scale(scale);
        canvas.DrawPath(_icon.Path, paint);
        paint.IsStroke = true;
        // The canvas is scaled, so the width is divided by the same factor: at scale 2, 1.5 is
        // drawn as 3.
        paint.StrokeWidth = Thickness / scale;
        paint.Color = Look.String;
        canvas.DrawPath(_icon.Path, paint);
        canvas.RestoreToCount(saved);
    }
}
