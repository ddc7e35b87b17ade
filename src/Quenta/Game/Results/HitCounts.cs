/*
 * Turns a result into four columns, built by Count, each with a colored number above the name of
 * its timing category.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>The number of notes in each timing category.</summary>
internal sealed class HitCounts : Row
{
    public HitCounts(GameOverInfo? result)
    {
        Gap = Look.SpaceRow;
        Children =
        [
            Count(result?.early, GameScoreType.Early, Localized.String("TIMING_EARLY", "Early")),
            Count(result?.great, GameScoreType.Great, Localized.String("TIMING_GREAT", "Great")),
            Count(result?.late, GameScoreType.Late, Localized.String("TIMING_LATE", "Late")),
            Count(result?.miss, GameScoreType.Miss, Localized.String("TIMING_MISS", "Miss")),
        ];
    }

    /// <summary>
    /// A missing count and a count of 0 both become a dash: null &gt; 0 is false, so Value is read
    /// just when there is a number. 12 gives "12". The text color is derived from the tone.
    /// </summary>
    private static Column Count(int? count, GameScoreType type, string name)
    {
        var tone = VadColorUtility.GetTimingColor(type);
        return new Column
        {
            Gap = Look.SpaceNear, Align = Align.Center,
            Children =
            [
                new Head(count > 0 ? count.Value.ToString() : "-", Look.SizeControl) { Tone = tone, TextColor = Look.On(tone) },
                new Label(name, Look.TypeLabel) { Color = Look.TextSoft, Wrap = false },
            ],
        };
    }
}
