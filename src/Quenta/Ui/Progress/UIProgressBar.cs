using System.Globalization;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>A progress bar with a number next to it.</summary>
public sealed class UIProgressBar : Row
{
    private readonly Tail _tail = new() { Grow = 1, Tone = Look.Success };
    private readonly Label _text = new("", Look.TypeStrong) { Wrap = false };

    public UIProgressBar()
    {
        Gap = Look.SpaceNear;
        Align = Align.Center;
        Children = [_tail, _text];
    }

    public string Text => _text.Text;

    public float Filled => _tail.Value;

    /// <summary>Shows a value and its goal; the goal disappears when it is reached.</summary>
    public void SetValueProgress(int progress, int max)
    {
        _text.Text = progress < max ? progress + Goal(max) : progress.ToString(CultureInfo.InvariantCulture);
        _tail.Value = Math.Clamp(progress / (float)max, 0, 1);
    }

    private static string Goal(int max) => $"<color=#FFFFFFAA><size=70%> / {max}";
}
