/*
 * Shows one statistic as a button that opens its badge. A value of 0 is still displayed, but can't
 * be clicked and has no share sign. Show can be called again to refresh both the value and the
 * action.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Profile;

/// <summary>A clickable number with its name above.</summary>
internal sealed class Fact : Button
{
    private readonly Label _value = new("", Look.TypeHeading);
    private readonly ShareSign _share = new();

    public Fact(string name)
    {
        FocusRadius = Look.RadiusHead;
        Add(new Row
        {
            Gap = Look.SpaceNear, Align = Align.Center,
            Children = [new Column { Children = [new Label(name, Look.TypeLabel) { Color = Look.TextMuted }, _value] }, _share],
        });
    }

    public void Show(int value, Action clicked)
    {
        _value.Text = Localized.Grouped(value);
        Usable = _share.Active = value > 0;
        Clicked = clicked;
    }

    protected override void OnStateChanged()
    {
        // The sign is a separate view, so the button's light has to be passed on for both to
        // brighten together.
        _share.Light = Light;
        base.OnStateChanged();
    }
}
