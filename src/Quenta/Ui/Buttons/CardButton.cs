using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A clickable card. It lights up under the mouse; when picked, it stays lit and has a colored outline.</summary>
public class CardButton : Button
{
    private Surface _lit = null!;
    private Surface _picked = null!;

    public CardButton()
    {
        FocusRadius = Look.RadiusCard;
        Tone = Look.Action;
    }

    /// <summary>The color of the light and the outline.</summary>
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
            OnStateChanged();
        }
    }

    /// <summary>Darkens the card while another one is picked.</summary>
    public bool IsDimmed { set => Alpha = value ? Look.Dimmed : 1; }

    protected override void Draw(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        Surface.Card.Paint(canvas, area);
        if (IsPicked) _picked.Paint(canvas, area);
        else if (Light > 0) _lit.Paint(canvas, area, Light);
    }
}
