/*
 * Lays out one row from left to right as icon, name, value and end icon, where the name takes up
 * the spare width and so pushes the rest to the right.
 */
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>A setting: its name, its value, and what a click does.</summary>
public sealed class SettingRow : CardButton
{
    private const float RowHeight = 84;

    private readonly Label _value = new("", Look.TypeBody) { Color = Look.TextSoft, MaxLines = 1 };

    /// <summary>
    /// Either icon may be null, in which case its view is inactive.
    /// </summary>
    public SettingRow(Icon? icon, string name, Icon? end = null)
    {
        Height = RowHeight;
        Add(new Row
        {
            Anchor = Anchor.Fill, Padding = new Edges(Look.SpaceGroup, 0), Gap = Look.SpacePart, Align = Align.Center,
            Children =
            [
                new IconView(icon) { Tone = Look.TextSoft, Active = icon is not null },
                new Label(name, Look.TypeStrong) { Grow = 1, MaxLines = 2, SmallestZoom = .7f },
                _value,
                new IconView(end) { Width = Look.SizeIconSmall, Height = Look.SizeIconSmall, Tone = Look.TextMuted, Active = end is not null },
            ],
        });
    }

    /// <summary>
    /// Read as markup, so callers escape what players typed and may add a colour.
    /// </summary>
    public string Value { set => _value.Text = value; }
}
