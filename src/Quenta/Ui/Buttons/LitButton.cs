using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A button made of other views; it lights up a little under the mouse.</summary>
public class LitButton : Button
{
    protected virtual SKRect LitArea => SKRect.Create(Size);

    protected override SKRect FocusArea => SKRect.Inflate(LitArea, 4, 4);

    protected override void DrawOver(SKCanvas canvas)
    {
        if (Light > 0) new Surface(Look.LightOver) { Radius = FocusRadius }.Paint(canvas, LitArea, Light);
        base.DrawOver(canvas);
    }
}
