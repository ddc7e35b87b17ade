/*
 * A round button that paints itself and swells at intervals to draw the eye. The constructor sets
 * size, key and label, OnActivate starts the endless Beat, and Draw lays a layer of light over the
 * plate when Light is above zero.
 */
using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Tutorial;

/// <summary>The first Go button, as large as a moon. It pulses until it is pressed.</summary>
public sealed class GoMoon : Button
{
    private const float Diameter = 256;

    private const float TimeToBeat = .3f;
    private const float TimeToRest = 1.2f;

    private static readonly Surface Plate = Surface.Bright(Look.Action, Look.RadiusRound);

    public GoMoon()
    {
        Width = Height = Diameter;
        // Half the width, so that the focus follows the circle.
        FocusRadius = Diameter / 2;
        Shortcut = Key.Enter;
        Rest = 1;
        Add(new Label(Localized.String("ACTION_GO", "Go"), Look.TypeTitle with { Size = 96, LineHeight = 1 })
        {
            // A longer translation stays on one line and shrinks instead, down to .3 of its size.
            Anchor = Anchor.MiddleRow, Margin = new Edges(Look.SpaceGroup, 0), TextAlign = Align.Center, VerticalAlign = Align.Center, MaxLines = 1, SmallestZoom = .3f,
        });
    }

    protected override void OnActivate() => StartTask(Beat());

    protected override void Draw(SKCanvas canvas)
    {
        Plate.Paint(canvas, Size);
        if (Light > 0) new Surface(Look.LightOver) { Radius = Look.RadiusRound }.Paint(canvas, SKRect.Create(Size), Light);
    }

    private IEnumerator Beat()
    {
        // One round takes 1.8 seconds: 1.2 of rest, then .3 to grow and .3 to shrink back. The
        // rest comes first, so the button appears at its normal size.
        while (true)
        {
            yield return Wait.Seconds(TimeToRest);
            yield return Tween.Zoom(this, 1.2f, TimeToBeat);
            yield return Tween.Zoom(this, 1, TimeToBeat);
        }
    }
}
