using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>An option to switch on or off, with a short explanation. The whole row is clickable.</summary>
public sealed class OptionRow : Button
{
    private readonly UISwitch _switch = new() { TakesPointer = false, Focusable = false };

    public OptionRow(string name, string help = "")
    {
        Rest = 0;
        Yields = false;
        FocusRadius = Look.RadiusSmall;
        Clicked = () => _switch.IsOn = !_switch.IsOn;
        var line = Look.TypeStrong.Size * Look.TypeStrong.LineHeight;
        Add(new Row
        {
            Anchor = Anchor.TopEdge, Gap = Look.SpaceNear, Align = Align.Center,
            Children =
            [
                new Column
                {
                    Grow = 1, Align = Align.Stretch,
                    Children =
                    [
                        new Label(name, Look.TypeStrong),
                        new Label(help, Look.TypeCaption with { LineHeight = line / Look.TypeCaption.Size })
                        {
                            Color = Look.TextMuted, Active = help.Length > 0,
                            // Aligns the baseline of the small text with that of the large one.
                            Margin = new Edges(0, 2, 0, -2),
                        },
                    ],
                },
                _switch,
            ],
        });
    }

    public bool IsOn { get => _switch.IsOn; set => _switch.SetOn(value); }

    /// <summary>The player has used the switch.</summary>
    public Action<bool>? OnToggled { get => _switch.OnToggled; set => _switch.OnToggled = value; }
}
