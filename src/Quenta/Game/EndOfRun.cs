using System.Collections;
using Quenta.Platform;

namespace Quenta.Game;

/// <summary>The notices between two runs, one after another over the covered highway. Every way out of a run leads through here.</summary>
public sealed class EndOfRun : View
{
    public EndOfRun()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
    }

    public bool isShowingTransitionNotifications { get; private set; }

    /// <summary>A run begins: remembers what the player has now, so that only what is new will be shown.</summary>
    public void DidBecomeActive()
    {
    }

    /// <summary>Turns the time played into XP and keeps it, then shows what there is to say.</summary>
    public IEnumerator ShowTransitionNotificationsIfNeeded(RunReport report)
    {
        PlayTime.SaveTotalPlaytimeAndXPToDisk(report.EarnsXP);
        yield break;
    }
}
