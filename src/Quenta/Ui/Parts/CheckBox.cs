/*
 * Draws a list's selection box as a button whose face depends on IsChecked; this class never
 * changes that state itself, so the code using it must set it.
 */
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A box to select an item in a list.</summary>
public sealed class CheckBox : Button
{
    private const float Box = 28;

    private static readonly Surface Empty = new(Look.SurfaceWell) { Radius = Look.RadiusMark, Outline = Look.StringStill, OutlineIsInside = true };
    private static readonly Surface Full = Surface.Bright(Look.Action, Look.RadiusMark);

    public CheckBox()
    {
        Width = Height = Box;
        FocusRadius = Look.RadiusMark;
        Rest = 0;
    }

    public bool IsChecked { get; set => SetPainted(ref field, value); }

    protected override void Draw(SKCanvas canvas)
    {
        (IsChecked ? Full : Empty).Paint(canvas, Size);
        // Half of the leftover space on each side centers the check mark in the box.
        if (IsChecked) Icon.Check.Paint(canvas, (Box - Look.SizeIconSmall) / 2, (Box - Look.SizeIconSmall) / 2, Look.SizeIconSmall, Look.TextMain);
        // Painted last, so the light also covers the check mark.
        if (Light > 0) new Surface(Look.LightOver) { Radius = Look.RadiusMark }.Paint(canvas, SKRect.Create(Size), Light);
    }
}
