using System.Collections;
using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>The player has earned more XP in a day than ever before.</summary>
public sealed class XPRecordTransition : PassingNotice
{
    public IEnumerator Show(int xp)
    {
        var cup = Picture(Icon.Trophy, Look.Gold, Number(xp, down: -20));
        return ShowWon(new Notice(Look.Gold, cup, Localized.String("TRANSITION_RECORD_TITLE", "New record!"), Localized.String("STATS_XP_RECORD_TITLE", "Most XP in one day")), cup);
    }
}
