/*
 * Builds a row of fixed height from an optional icon and a label, and passes Text through to that
 * label.
 */
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>A short piece of information, optionally with an icon.</summary>
public sealed class Chip : Row
{
    private readonly Label _text;

    public Chip(string text, Icon? icon = null)
    {
        Height = Look.SizeChip;
        Padding = new Edges(Look.SpaceNear, 0);
        Gap = Look.SpaceTight;
        Align = Align.Center;
        Background = Surface.Control with { Radius = Look.RadiusSmall, Edge = default };
        // Added before the label, so that the icon comes first; without an icon, the label is the
        // only child.
        if (icon is not null) Add(new IconView(icon, Look.SizeIconSmall));
        _text = Add(new Label(text, Look.TypeLabel with { Weight = Look.WeightStrong }));
    }

    public string Text { get => _text.Text; set => _text.Text = value; }
}
