using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>An exercise of a trainer has taken long enough: how far the player came, and that it isn't lost.</summary>
public sealed class TimeUpTransition : PassingNotice
{
    private const float Thickness = 16;

    /// <param name="share">Of what was to be reached.</param>
    public IEnumerator Show(float share)
    {
        var ring = new GainRing(Look.SizeNoticePicture, Thickness)
        {
            Tone = Look.String, Value = share, Children = [new Label(VadStringFormatter.Percent(MathF.Round(100 * share)), Look.TypeTitle) { Anchor = Anchor.Middle, Wrap = false }],
        };
        return Show(new Notice(Look.String, ring, Localized.String("TIME_IS_UP", "Time's up"), Localized.String("TIME_IS_UP_HELP", "You'll get this exercise again")));
    }
}
