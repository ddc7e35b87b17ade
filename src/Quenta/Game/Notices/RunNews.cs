/*
 * Turns the outcome of a run into statistics events and into marks that the player's preferences
 * keep. Tell takes the finished plan and the user's level before and after the run, and reports a
 * level only where the two differ. TellOfChallenge is independent of it and logs one event under
 * the name that the caller chooses.
 */
using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>Reports the changes of a run to the menu, as marks, and to the statistics, as events.</summary>
internal static class RunNews
{
    public static void Tell(NoticePlan plan, RunSetup setup, UserLevel before, UserLevel now, bool hasNewBadge)
    {
        if (plan.ShowsWeekGoal) VadFirebase.LogEvent("weekly_goal");
        if (plan.Milestone is not null)
        {
            // A run that reaches only the lowest milestone still logs the event, but with -1,
            // since that one gets no notice.
            VadFirebase.LogEvent("game_complete_star",
                new VadParameter("annotation_id", setup.Piece.Id),
                new VadParameter("play_mode", setup.Mode.ToString()),
                new VadParameter("is_hero_mode", (GameInfo.playType == PlayType.HerosJourney).ToString()),
                new VadParameter("star_count", (plan.ShowsMilestone ? plan.Milestone.Value : -1).ToString()));
        }
        if (hasNewBadge || plan.ShowsWeekGoal || plan.HasReachedDayGoal || plan.ShowsMilestone) VadPlayerPrefs.SetHasNewActivity(true);
        if (now.tutorialCompleted && !before.tutorialCompleted)
        {
            VadFirebase.LogEvent("completed_tutorial");
            VadFirebase.LogEvent("completed_level_1_melody");
            if (!setup.Instrument.IsOnScreen) VadFirebase.LogEvent("completed_level_1_melody_real");
        }
        // Everything below is for a risen total only; steps for every run belong above.
        if (now.total <= before.total) return;
        VadFirebase.LogEvent("completed_level_up", "total", now.total);
        VadPlayerPrefs.SetLevelUpProgress(AnnotationScoreDetailedType.LevelUp_Total, before.total, now.total, before.total, now.total);
    }

    /// <summary>
    /// Adding .5 before Floor rounds halves up: 12.5 seconds become 13, where Math.Round would give
    /// 12.
    /// </summary>
    public static void TellOfChallenge(string name, SongProgressInfo info, RunReport report) => VadFirebase.LogEvent(name,
        new VadParameter("a_id", $"{info.annotationId}_{info.playMode}"),
        new VadParameter("challenge_id", $"{report.Setup.Piece.Id}_{info.playMode}"),
        new VadParameter("annotation_id", report.Setup.Piece.Id),
        new VadParameter("song_annotation_id", report.Setup.Song.Id),
        new VadParameter("play_mode", report.Setup.Mode.ToString()),
        new VadParameter("duration", (int)Math.Floor(report.Duration + .5)));
}
