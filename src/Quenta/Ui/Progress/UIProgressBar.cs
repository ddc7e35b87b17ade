using System.Globalization;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>A tail with a number beside it.</summary>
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

    /// <summary>A value with its goal, which goes when it is reached. The bar fills with it, or as far as it is told.</summary>
    public void SetValueProgress(int progress, int max, float fillAmount = -1)
    {
        _text.Text = progress < max ? progress + Goal(max) : progress.ToString(CultureInfo.InvariantCulture);
        _tail.Value = fillAmount >= 0 ? fillAmount : Share(progress, max);
    }

    private static float Share(int progress, int max) => Math.Clamp(progress / (float)max, 0, 1);

    private static string Goal(int max) => $"<color=#FFFFFFAA><size=70%> / {max}";
}
