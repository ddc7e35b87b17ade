using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>A trainer's exercise ran out of time: shows how far the player came, and that the exercise will come back.</summary>
public sealed class TimeUpTransition : PassingNotice
{
    private const float Thickness = 16;

    /// <param name="share">How much of the exercise was reached.</param>
    public IEnumerator Show(float share)
    {
        var ring = new GainRing(Look.SizeNoticePicture, Thickness)
        {
            Tone = Look.String, Value = share, Children = [new Label(VadStringFormatter.Percent(MathF.Round(100 * share)), Look.TypeTitle) { Anchor = Anchor.Middle, Wrap = false }],
        };
        return Show(new Notice(Look.String, ring, Localized.String("TIME_IS_UP", "Time's up"), Localized.String("TIME_IS_UP_HELP", "You'll get this exercise again")));
    }
}
