/*
 * Shows an icon on a colored plate with a name beside it, and marks the picked state with an
 * outline and brighter text. Picking one button doesn't unpick its neighbors; the owner must do
 * that, as FilterPopup.SetStyle does.
 */
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>Drills, Practice or Play. The picked one has a colored outline.</summary>
public sealed class WayButton : LitButton
{
    private readonly Label _name;
    /// <summary>
    /// Kept because the outline is made anew each time the button is picked.
    /// </summary>
    private readonly SKColor _tone;

    public WayButton(string name, Icon icon, SKColor tone)
    {
        _tone = tone;
        Grow = 1;
        Height = Look.SizeControl;
        FocusRadius = Look.RadiusControl;
        // This background and the soft text color below must match the unpicked look in IsPicked,
        // whose setter doesn't run here.
        Background = Surface.PanelControl;
        _name = new Label(name, Look.TypeStrong) { Color = Look.TextSoft, Grow = 1, MaxLines = 1, SmallestZoom = .6f, VerticalAlign = Align.Center };
        Add(new Row
        {
            Anchor = Anchor.Fill, Padding = new Edges(Look.SpaceNear, 0, Look.SpaceHair, 0), Gap = Look.SpaceNear, Align = Align.Center,
            Children =
            [
                new View
                {
                    Width = Look.SizeChip, Height = Look.SizeChip, Background = Surface.Bright(tone, Look.RadiusSmall) with { Edge = default },
                    Children = [new IconView(icon, Look.SizeIconSmall) { Anchor = Anchor.Middle, Tone = Look.On(tone) }],
                },
                _name,
            ],
        });
    }

    public bool IsPicked
    {
        get;
        set
        {
            field = value;
            Background = value ? Surface.PanelControl with { Outline = _tone, OutlineIsInside = true } : Surface.PanelControl;
            _name.Color = value ? Look.TextMain : Look.TextSoft;
        }
    }
}
