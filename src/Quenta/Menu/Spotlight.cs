using System.Numerics;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Menu;

/// <summary>Darkens the menu while a card is selected, except for the card itself. Everything stays usable.</summary>
public sealed class Spotlight : View
{
    private readonly SKRoundRect _all = new();
    private readonly SKRoundRect _hole = new();
    private readonly SKPaint _paint = new() { IsAntialias = true };
    private View? _card;
    private float _night;

    public Spotlight()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
    }

    /// <summary>The card is in the right half, so its popup goes to the left.</summary>
    public bool IsOnRight => _card is not null && _card.ToStage(new Vector2(_card.Size.Width / 2, 0)).X > Size.Width / 2;

    /// <summary>The width beside the card.</summary>
    public float Room => _card is null ? Size.Width : IsOnRight ? _card.ToStage(Vector2.Zero).X : Size.Width - _card.ToStage(new Vector2(_card.Size.Width, 0)).X;

    /// <summary>The vertical center of the card.</summary>
    public float MiddleOfCard => _card is null ? Size.Height : FromStage(_card.ToStage(new Vector2(0, _card.Size.Height / 2))).Y;

    /// <summary>Lights a card and darkens the rest. Null ends that.</summary>
    public void PointAt(View? card)
    {
        _card = card ?? _card;
        var (from, to) = (_night, card is null ? 0 : 1);
        Tween.Run(Look.TimeMove, t => _night = from + (to - from) * t, Ease.SmoothStep, this, nameof(_night));
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (_night <= 0) return;
        _paint.Color = Look.SurfaceScrim.WithAlpha((byte)(Look.SurfaceScrim.Alpha * _night));
        _hole.SetEmpty();
        if (_card is { IsActive: true } card)
        {
            var corner = FromStage(card.ToStage(Vector2.Zero));
            var place = SKRect.Inflate(SKRect.Create(corner.X, corner.Y, card.Size.Width, card.Size.Height), Look.SizeLine, Look.SizeLine);
            _hole.SetRect(place, Look.RadiusCard, Look.RadiusCard);
        }
        _all.SetRect(SKRect.Create(Size));
        canvas.DrawRoundRectDifference(_all, _hole, _paint);
    }
}
