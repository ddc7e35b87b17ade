/*
 * Tests the tools for testers: the menu with its views and actions, the list of lessons that no
 * course contains, and the mixing of modes. The menu is driven by clicks and keys on a headless
 * stage, where each input is followed by some stage time for popups to open or close. The other
 * tests call the classes directly and compare their results with the shipped content, the
 * program's clock or a seeded sequence.
 */
using System.Text.Json;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Tester;
using Quenta.Tests.Content;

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
    public void Leaves_one_point_to_the_daily_goal_and_removes_the_points_again()
    {
        _headless.Stage.Scenes.Add(new TesterMenu());
        _headless.Run(.5);
        // The order counts. The first press brings 49 points, one short of 50; the second finds
        // them there, answers with another popup and must not add more; the third takes them back
        // to 0.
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
    public void Every_view_opens_above_the_menu_and_closes_with_Escape()
    {
        APIClientSingleton.Instance.SetData(Items.Shipped);
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        var menu = _headless.Stage.Scenes.Add(new MenuController());
        var tester = menu.canvas.Add(new TesterMenu());
        menu.SwitchOn();
        menu.DidBecomeActive();
        _headless.Run(1);
        // A copy, because Children changes while views open and close.
        var atRest = tester.Children.ToArray();
        foreach (var view in new TesterViews(tester).All)
        {
            view.Do();
            _headless.Run(1);
            // The title is the message of the assertion, so a failure names the view.
            Assert.True(tester.Children.Count > atRest.Length, view.Title);
            _headless.Press(Key.Escape);
            _headless.Run(1);
            // Compares the children themselves, not just their number: a view that stays while
            // another one vanishes would be noticed.
            Assert.True(tester.Children.SequenceEqual(atRest), view.Title);
        }
    }

    [Fact]
    public void Each_lesson_on_no_course_is_a_row_with_its_own_id()
    {
        APIClientSingleton.Instance.SetData(Items.Shipped);
        var rows = CourseGaps.Lessons().ToArray();
        Assert.DoesNotContain(rows, row => row.Contains('\n'));
        var ids = rows.Select(row => JsonDocument.Parse(row).RootElement.GetProperty("id").GetString()!);
        // Courses may share a row, so their ids are made distinct first. What is left to fail is
        // an id that two lessons share or that a course already has.
        Assert.Distinct(CourseData.RowsOfAllCourses.Select(row => row.Id).Distinct().Concat(ids));
    }

    [Fact]
    public void Moves_forward_one_day_at_a_time()
    {
        var today = FrameTime.WallClock.Date;
        // The same action is used twice, so the second step has to count from the day already
        // moved to, not from the real one.
        var next = new TesterActions(new View()).All.Single(action => action.Title == "Take the next day");
        next.Do();
        next.Do();
        Assert.Equal(today.AddDays(2), FrameTime.WallClock.Date);
    }

    [Fact]
    public void Mixes_a_lesson_into_every_few_modes_of_lets_go_and_starts_again()
    {
        var modes = new LetsGoModes(new Random(1));
        // These are ten rounds of 49 and one more. Lessons stand at 3, 9 and so on up to 45, six
        // apart. The tenth round starts at 9 × 49 = 441 and must equal the first, and the extra
        // draw leaves the index at 0.
        LetsGoMode[] all = [.. Enumerable.Range(0, 491).Select(_ => modes.Next())];
        Assert.Equal([3, 9, 15, 21, 27, 33, 39, 45], all[..49].Index().Where(mode => mode.Item == LetsGoMode.Lessons).Select(mode => mode.Index));
        Assert.Equal(all[..49], all[441..490]);
        Assert.Equal(0, modes.Index);
    }
}
