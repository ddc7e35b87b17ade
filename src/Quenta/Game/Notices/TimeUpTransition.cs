using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>A trainer's exercise ran out of time: shows how far the player came, and where to try the exercise again.</summary>
public sealed class TimeUpTransition : PassingNotice
{
    private const float Thickness = 16;

    /// <param name="share">How much of the exercise was reached.</param>
    /// <param name="help">Where to try it again; may be empty.</param>
    public IEnumerator Show(float share, string help)
    {
        var ring = new GainRing(Look.SizeNoticePicture, Thickness)
        {
            Tone = Look.String, Value = share, Children = [new Label(VadStringFormatter.Percent(MathF.Round(100 * share)), Look.TypeTitle) { Anchor = Anchor.Middle, Wrap = false }],
        };
        return Show(new Notice(Look.String, ring, Localized.String("TIME_IS_UP", "Time's up"), help));
    }
}
