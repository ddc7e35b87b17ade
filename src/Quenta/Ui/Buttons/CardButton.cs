using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A card that can be pressed. It lights up under the mouse; picked, it stays lit and has an outline in its colour.</summary>
public class CardButton : Button
{
    public CardButton() => FocusRadius = Look.RadiusCard;

    /// <summary>Colour of its light and its outline.</summary>
    public SKColor Tone { get; set; } = Look.Action;

    public bool IsPicked
    {
        get;
        set
        {
            field = value;
            Repaint();
        }
    }

    /// <summary>Lies in the dark while another card is picked.</summary>
    public bool IsDimmed { set => Alpha = value ? Look.Dimmed : 1; }

    protected override void Draw(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        Surface.Card.Paint(canvas, area);
        if (IsPicked) (Surface.CardLit with { Outline = Tone }).Paint(canvas, area);
        else if (Light > 0) (Surface.CardLit with { Shadow = default, Glow = Look.GlowWide(Tone) }).Paint(canvas, area, Light);
    }
}
