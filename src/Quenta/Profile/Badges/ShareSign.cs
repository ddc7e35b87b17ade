/*
 * Draws a share icon on a small plate. It doesn't react to the mouse itself: the button that
 * contains it sets Light from its own state and hides it when there is nothing to share.
 */
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Profile;

/// <summary>Marks a view that can be shared with a click.</summary>
internal sealed class ShareSign : View
{
    private static readonly Surface Plate = Surface.Control with { Radius = Look.RadiusHead };

    public ShareSign()
    {
        Width = Height = 40;
        Add(new IconView(Icon.ShareFat, Look.SizeIconSmall) { Anchor = Anchor.Middle });
    }

    public float Light { get; set => SetPainted(ref field, value); }

    protected override void Draw(SKCanvas canvas)
    {
        Plate.Paint(canvas, Size);
        // The highlight is laid over the plate with Light as its strength, and skipped at 0.
        if (Light > 0) new Surface(Look.LightOverQuiet) { Radius = Look.RadiusHead }.Paint(canvas, SKRect.Create(Size), Light);
    }
}
