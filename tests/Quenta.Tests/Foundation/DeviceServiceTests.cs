/*
 * Checks the reminders to practise and the switch that keeps the screen awake, both through
 * Device.System of a headless platform. Time is under the control of the tests: they set the clock
 * or let the stage run, send focus changes and read the state of the device afterwards.
 */
using System.Globalization;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Tests.Foundation;

public sealed class DeviceServiceTests : IDisposable
{
    private readonly Installation _installation = new("2024-03-07 21:00");
    private readonly Headless _headless = new();

    /// <summary>
    /// Sets the clock of the platform to the same moment that the installation starts with, 21:00
    /// on 7 March.
    /// </summary>
    public DeviceServiceTests() => _headless.Clock.SetNow(new DateTime(2024, 3, 7, 21, 0, 0));

    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
    }

    /// <summary>
    /// A streak that reached its goal today is reminded tomorrow, an hour before the time of that
    /// goal: 20:40 gives 19:40. For 0:30 the hour isn't taken off, as it would lead back into the
    /// day before. A goal last reached yesterday, or a streak of one day, gets the general text at
    /// 17:15.
    /// </summary>
    [Theory]
    [InlineData(5, "2024-03-07 20:40", "3-8 19:40 5 day streak, keep it up! 🔥")]
    [InlineData(3, "2024-03-07 00:30", "3-8 0:30 3 day streak, keep it up! 🔥")]
    [InlineData(4, "2024-03-06 20:40", "3-8 17:15 Time for some music! A few minutes of practice is enough.")]
    [InlineData(1, "2024-03-07 20:40", "3-8 17:15 Time for some music! A few minutes of practice is enough.")]
    public void Reminders_for_the_next_days(int streak, string reached, string first)
    {
        // This reminder two days ahead must be gone later: the expected days 1, 3, 7 and so on
        // have no 2, so planning replaces what was there.
        Device.System.Remind(new Reminder(1, "", "", new DateTime(2024, 3, 9)));
        // The days run from the oldest to today: a streak of 3 gives 2, 1 and 0 days ago.
        VadPlayerPrefs.SetDailyStats([.. Enumerable.Range(0, streak).Select(days => new DailyStats { dt = VadDate.DaysAgo(streak - 1 - days), xp = 60 })], []);
        VadPlayerPrefs.SetLastCompletedDailyGoalDate(DateTime.Parse(reached, CultureInfo.InvariantCulture));
        NotificationsManager.Instance.shouldAutoScheduleIdleNotifications = true;

        var reminders = Device.System.Reminders.OrderBy(reminder => reminder.At).ToArray();
        Assert.Equal(first, FormattableString.Invariant($"{reminders[0].At:M-d H:mm} {reminders[0].Text}"));
        Assert.DoesNotContain(reminders[1..], reminder => reminder.Text.Contains("streak"));
        Assert.Equal([1, 3, 7, 14, 21, 28, 29], reminders.Select(reminder => (reminder.At.Date - new DateTime(2024, 3, 7)).Days));
    }

    [Fact]
    public void A_player_who_returns_gets_no_reminder_on_the_same_day()
    {
        NotificationsManager.Instance.ScheduleIdleNotifications();
        // The clock has to move before the focus returns, because the returning focus is what
        // clears the reminder of the current day.
        _headless.Clock.SetNow(new DateTime(2024, 3, 10, 9, 0, 0));
        _headless.Stage.SendFocus(true);
        Assert.DoesNotContain(Device.System.Reminders, reminder => reminder.At.Date == new DateTime(2024, 3, 10));
        Assert.Equal(6, Device.System.Reminders.Count);
    }

    [Fact]
    public void The_screen_may_sleep_again_after_a_while()
    {
        var sleep = ScreenSleepManager.Instance;
        sleep.SetSleepTimeoutToNever();
        sleep.SetSleepTimeoutToSystem(30);
        _headless.Run(10, 0.1);
        _headless.Stage.SendFocus(false);
        Assert.False(Device.System.KeepAwake);
        _headless.Run(25, 0.1);
        _headless.Stage.SendFocus(true);
        // Focus starts the wait of 30 anew: after 25 the screen is still kept awake, although 10
        // had passed before the focus was lost, and 6 more exceed the limit.
        _headless.Run(25, 0.1);
        Assert.True(Device.System.KeepAwake);
        _headless.Run(6, 0.1);
        Assert.False(Device.System.KeepAwake);

        // The player follows a piece from another window.
        sleep.SetSleepTimeoutToNever();
        // While a piece is playing, the loss of focus doesn't let the screen sleep. Once playing
        // stops, focus decides again.
        sleep.IsPlaying = true;
        _headless.Stage.SendFocus(false);
        Assert.True(Device.System.KeepAwake);
        sleep.IsPlaying = false;
        Assert.False(Device.System.KeepAwake);
        _headless.Stage.SendFocus(true);
        Assert.True(Device.System.KeepAwake);

        GameInfo.instrument = new PlayerInstrument(IsOnScreen: true);
        sleep.SetSleepTimeoutToNever();
        // With the on-screen instrument the screen may sleep at once, without the wait of 30.
        sleep.SetSleepTimeoutToSystem(30);
        Assert.False(Device.System.KeepAwake);
    }
}
