using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Reminds the player to play, on certain days after the last visit.</summary>
public sealed class NotificationsManager : Singleton<NotificationsManager>
{
    private const int TutorialNotificationId = 121212;

    /// <summary>The id of a reminder is this plus the number of days until it appears.</summary>
    private const int IdleNotificationId = 131313;

    private static readonly TimeSpan UsualTime = new(17, 15, 0);
    private static readonly int[] IdleDays = [1, 3, 7, 14, 21, 28, 29];

    public bool hasNotificationsPermission => Device.System.ReminderPermission == PermissionState.Allowed;

    /// <summary>Set it to true to schedule the reminders, starting today; it always reads false.</summary>
    public bool shouldAutoScheduleIdleNotifications
    {
        get => false;
        set
        {
            if (value) ScheduleIdleNotifications();
        }
    }

    public void Initialize() => CancelTodaysReminders();

    /// <summary>
    /// Replaces all reminders. After a day on which the player reached the goal, the next one comes an hour before that time of
    /// day, and mentions the streak.
    /// </summary>
    public void ScheduleIdleNotifications()
    {
        foreach (var reminder in Device.System.Reminders.ToArray()) Device.System.CancelReminder(reminder.Id);

        var now = FrameTime.WallClock;
        var at = now.Date + UsualTime;
        var streak = VadPlayerPrefs.GetCurrentDailyGoalStreak();
        var speaksOfStreak = streak >= 2 && VadPlayerPrefs.LastCompletedDailyGoalDate()?.Date == now.Date;
        if (speaksOfStreak)
        {
            at = VadPlayerPrefs.LastCompletedDailyGoalDate()!.Value;
            if (at.Hour > 0) at = at.AddHours(-1);
        }
        foreach (var days in IdleDays)
        {
            var text = speaksOfStreak && days == 1
                ? Localized.StringForCount("NOTIFICATION_DAILY_GOAL_1", "{0} day streak, keep it up! 🔥", streak)
                : Localized.String("NOTIFICATION_IDLE_TEXT");
            Remind(IdleNotificationId + days, text, at.AddDays(days));
        }
    }

    /// <summary>Schedules one reminder for tomorrow.</summary>
    public void ScheduleTutorialNotification()
    {
        if (VadPlayerPrefs.HasScheduledTutorialNotification()) return;
        Remind(TutorialNotificationId, Localized.String("NOTIFICATION_IDLE_TEXT"), FrameTime.WallClock.Date.AddDays(1) + UsualTime);
        VadFirebase.LogEvent("push_notification_schedule", "type", "tutorial");
        VadPlayerPrefs.SetHasScheduledTutorialNotification(true);
    }

    public void CancelTutorialNotification()
    {
        VadFirebase.LogEvent("push_notification_cancel", "type", "tutorial");
        Device.System.CancelReminder(TutorialNotificationId);
    }

    public void CancelIdleNotification()
    {
        VadFirebase.LogEvent("push_notification_cancel", "type", "idle");
        foreach (var days in IdleDays) Device.System.CancelReminder(IdleNotificationId + days);
    }

    protected override void OnFocus(bool focused)
    {
        if (focused) CancelTodaysReminders();
    }

    // The player is here, so today needs no reminder.
    private static void CancelTodaysReminders()
    {
        foreach (var reminder in Device.System.Reminders.Where(reminder => reminder.At.Date == FrameTime.WallClock.Date).ToArray())
            Device.System.CancelReminder(reminder.Id);
    }

    private static void Remind(int id, string text, DateTime at) => Device.System.Remind(new Reminder(id, "Quenta", text, at));
}
