/*
 * Keeps yes-or-no marks, a text and a counter under fixed setting keys, so that they outlast the
 * running program. Sharing a badge goes through SetHasSharedBadge, which checks the mark of the
 * day before it raises the count. Other parts of the class reset some marks when progress or
 * measurements change.
 */
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Flags for things that were shared, measured or sent.</summary>
public static partial class VadPlayerPrefs
{
    public static bool HasSharedBadgeToday() => Flag(Today("HasSharedBadgeTodayKey-"));
    public static void SetHasSharedBadgeToday(bool value) => SetFlag(Today("HasSharedBadgeTodayKey-"), value);

    public static bool HasNewActivity() => Flag("HasNewAchievement");
    public static void SetHasNewActivity(bool value) => SetFlag("HasNewAchievement", value);

    /// <summary>
    /// GetInputDelay clears this once the fifth delay has been added and the median is logged. Keep
    /// the key's spelling, or stored values are no longer found.
    /// </summary>
    public static bool HasForcedMeasureDetectionDelay() => Flag("HasForeceDetectionMeasurement");
    public static void SetHasForcedMeasureDetectionDelay(bool value) => SetFlag("HasForeceDetectionMeasurement", value);

    public static bool HasSentMicInfoEvent() => Flag("micInfoEvent");
    public static void SetHasSentMicInfoEvent(bool value) => SetFlag("micInfoEvent", value);

    public static string GetUserPrevActivity() => Device.Settings.GetString("UserPrevActivity");
    public static void SetUserPrevActivity(string value) => Device.Settings.SetString("UserPrevActivity", value);

    /// <summary>
    /// False means the level has yet to be sent; a raised assessment level, a level-up and the
    /// migration set it back to false.
    /// </summary>
    public static bool HasFlushedUserLevelToBackend() => Bit("HasFlushedUserLevelToBackend");
    public static void SetHasFlushedUserLevelToBackend(bool value) => SetBit("HasFlushedUserLevelToBackend", value);

    public static bool ShowsDebugConsole() => Bit("ShowDebugConsole");
    public static void SetShowDebugConsole(bool value) => SetBit("ShowDebugConsole", value);

    /// <summary>Counts one shared badge per day.</summary>
    public static void SetHasSharedBadge()
    {
        // Three shares on one day raise the count by 1, because the second and third stop here.
        if (HasSharedBadgeToday()) return;
        SetHasSharedBadgeToday(true);
        AddSharedCount();
    }

    /// <summary>The number of days on which the player shared a badge.</summary>
    public static int GetSharedCount() => Device.Settings.GetInt("SharedCount");
    public static void AddSharedCount() => Device.Settings.SetInt("SharedCount", GetSharedCount() + 1);
}
