using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>A slider on a string of the pause menu, with its name and value above and a short help below.</summary>
internal sealed class PauseSetting : View
{
    private readonly Label _text = new("", Look.TypeTitle) { Wrap = false };
    private readonly Func<float, string> _say;
    private readonly StringSlider _slider;

    public PauseSetting(string name, string help, Func<float, string> say, StringSlider slider)
    {
        _say = say;
        _slider = slider;
        _slider.Anchor = Anchor.MiddleRow;
        _slider.Whole = true;
        _slider.Changed = value =>
        {
            Say(value);
            Changed?.Invoke((int)value);
        };
        Width = 512;
        Height = Look.SizeGrip;
        Children =
        [
            new Row
            {
                Anchor = Anchor.MiddleRow, Pivot = new(0, 1), Y = -Look.SpaceRow, Align = Align.End,
                Children = [new Label(name, Look.TypeHeading) { Grow = 1 }, _text],
            },
            _slider,
            new Label(help, Look.TypeLabel) { Anchor = Anchor.MiddleRow, Pivot = new(0, 0), Y = Look.SpaceRow, Color = Look.TextMuted },
        ];
    }

    /// <summary>The player has moved the slider.</summary>
    public Action<int>? Changed { get; set; }

    public int Max { set => _slider.Max = value; }

    public bool IsHeld => _slider.IsPressed;

    /// <summary>Shows a value without reporting it.</summary>
    public void Show(int value)
    {
        _slider.Set(value, tell: false);
        Say(value);
    }

    private void Say(float value) => _text.Text = _say(value);
}
