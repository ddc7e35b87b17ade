using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A card that can be pressed. It lights up under the mouse; picked, it stays lit and has an outline in its color.</summary>
public class CardButton : Button
{
    private Surface _lit = null!;
    private Surface _picked = null!;

    public CardButton()
    {
        FocusRadius = Look.RadiusCard;
        Tone = Look.Action;
    }

    /// <summary>Color of its light and its outline.</summary>
    public SKColor Tone
    {
        get;
        set
        {
            field = value;
            _lit = Surface.CardLit with { Shadow = default, Glow = Look.GlowWide(value) };
            _picked = Surface.CardLit with { Outline = value };
        }
    }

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
        if (IsPicked) _picked.Paint(canvas, area);
        else if (Light > 0) _lit.Paint(canvas, area, Light);
    }
}
