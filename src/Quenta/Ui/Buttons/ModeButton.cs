/*
 * Stacks a plate, holding the icon and an optional level, above a name, with a check mark as a
 * third child. The setters of IsPicked and IsDone go through Change to Paint, which derives the
 * colors and the mark from both flags. Level changes the layout instead and leaves those colors
 * alone.
 */
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A mode: an icon with its name below, and optionally the player's level in it.</summary>
public sealed class ModeButton : LitButton
{
    private readonly IconView _icon;
    private readonly Label _name;
    private readonly Row _plate;
    private readonly Mark _mark = new() { Active = false };
    private readonly Head _level = new("", Look.SizeHeadSmall) { Active = false };

    public ModeButton(string name, Icon icon)
    {
        FocusRadius = Look.RadiusControl;
        Width = Look.SizeMode;
        _icon = new IconView(icon);
        _name = new Label(name, Look.TypeCaption) { Anchor = Anchor.Bottom, Wrap = false, TextAlign = Align.Center };
        _plate = new Row
        {
            Anchor = Anchor.TopEdge, Height = Look.SizeMode, Gap = Look.SpaceNear, Align = Align.Center, Justify = Justify.Center, Children = [_icon, _level],
        };
        // The name does not wrap, so its height is measured with unlimited width; _name must exist
        // by now.
        Height = Look.SizeMode + Look.SpaceTight + _name.Measure(float.PositiveInfinity).Height;
        Children = [_plate, _name, _mark];
        Paint();
    }

    public bool IsPicked { get; set => Change(ref field, value); }

    /// <summary>Shows a check mark.</summary>
    public bool IsDone { get; set => Change(ref field, value); }

    /// <summary>The player's level in this mode; 0 shows none. With a level the button is higher, and its width is free.</summary>
    public int Level
    {
        set
        {
            _level.Active = value > 0;
            _level.Text = value.ToString();
            _level.Tone = Look.Level(value);
            _level.TextColor = Look.On(_level.Tone);
            Width = float.NaN;
            Grow = 1;
            // Adds only the growth of the plate, so it must run before the plate's height is set.
            // A second call adds 0. A level of 0 hides the head but keeps the larger layout.
            Height += Look.SizeModeLevel - _plate.Height;
            _plate.Height = Look.SizeModeLevel;
        }
    }

    /// <summary>
    /// Keeps the light and the focus outline around the plate, without the name.
    /// </summary>
    protected override SKRect LitArea => _plate.Bounds;

    private void Change(ref bool field, bool value)
    {
        field = value;
        Paint();
    }

    private void Paint()
    {
        _plate.Background = IsPicked ? Surface.Bright(Look.Action, Look.RadiusControl) : Surface.PanelControl;
        // Picked wins over done, but the mark still shows on a picked mode that is done.
        _icon.Tone = _name.Color = IsPicked ? Look.TextMain : IsDone ? Look.TextSoft : Look.TextMuted;
        _mark.Active = IsDone;
    }
}
