/*
 * Paints an icon in a single tone, sized by the view's width alone, and paints nothing while the
 * icon is null.
 */
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

public sealed class IconView : View
{
    public IconView(Icon? icon = null, float size = Look.SizeIcon)
    {
        Icon = icon;
        Width = Height = size;
    }

    public Icon? Icon { get; set => SetPainted(ref field, value); }

    public SKColor Tone { get; set => SetPainted(ref field, value); } = Look.TextMain;

    protected override void Draw(SKCanvas canvas) => Icon?.Paint(canvas, 0, 0, Size.Width, Tone);
}
