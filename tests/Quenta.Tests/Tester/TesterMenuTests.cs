using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Tester;

namespace Quenta.Tests.Tester;

public sealed class TesterMenuTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();

    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
    }

    [Fact]
    public void Leaves_one_point_to_the_daily_goal_and_takes_them_away_again()
    {
        _headless.Stage.Scenes.Add(new TesterMenu());
        _headless.Step();
        foreach (var (pressed, close, xp) in new[] { ("Almost finish daily goal", "Noice!", 49), ("Almost finish daily goal", "Got it!", 49), ("Reset Daily Goal", "Noice!", 0) })
        {
            _headless.Click(pressed);
            _headless.Run(1);
            Assert.Equal(xp, VadPlayerPrefs.GetDailyGoalProgress().XP);
            _headless.Click(close);
            _headless.Run(1);
        }
    }

    [Fact]
    public void Takes_one_day_after_the_other()
    {
        var today = FrameTime.WallClock.Date;
        var next = new TesterActions(new View()).All.Single(action => action.Title == "Take the next day");
        next.Do();
        next.Do();
        Assert.Equal(today.AddDays(2), FrameTime.WallClock.Date);
    }
}
