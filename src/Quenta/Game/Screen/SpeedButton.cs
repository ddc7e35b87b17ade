/*
 * Shows a speed and, when it has gone up, a short-lived label for the gain. Show rewrites the
 * button's text only when the percentage differs from the stored one, which starts at 100 like the
 * text set in the constructor.
 */
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>The speed in percent. When it increases, "+5%" rises into it from below.</summary>
internal sealed class SpeedButton : QuietButton
{
    private const float Rise = 16;
    private const float Seconds = 1.2f;

    private readonly Label _gain = new("", Look.TypeStrong) { Anchor = Anchor.Bottom, Pivot = new(.5f, 0), Y = Rise, Color = Look.Success, Wrap = false, Alpha = 0 };
    private int _percentage = 100;

    public SpeedButton() : base(VadStringFormatter.Percent(100))
    {
        Name = "Speed";
        Width = Look.SizeSpeed;
        SidePadding = 0;
        Add(_gain);
    }

    public void Show(int percentage, int gain)
    {
        if (_percentage != percentage) Text = VadStringFormatter.Percent(_percentage = percentage);
        if (gain <= 0) return;
        _gain.Text = "+" + VadStringFormatter.Percent(gain);
        // The label rests 16 below its place, and the offset cancels that as it fades: halfway, it
        // has risen 8 at half opacity.
        Tween.Run(Seconds, t =>
        {
            _gain.Offset = new(0, -Rise * t);
            _gain.Alpha = 1 - t;
        }, Ease.Linear, _gain, nameof(Show));
    }
}
