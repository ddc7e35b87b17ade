/*
 * Measures how fast the activity and profile pages open and scroll for a player with two years of
 * data. OpenMenu fills that progress before it builds the menu, which the pages are then reached
 * from by clicks. Open repeats its round three times, since the first visit costs more than later
 * ones; Scroll leaves the measuring to Menu.
 */
using System.Diagnostics;
using Quenta.Foundation;
using Quenta.Friends;
using Quenta.Platform;
using Quenta.Profile;

namespace Quenta.Benchmarks.Figures;

/// <summary>The activity and the profile of a player after two years.</summary>
public static class Profile
{
    public static void Open()
    {
        using var headless = OpenMenu();
        using var painter = new Painter(headless);
        for (var i = 0; i < 60; i++) painter.Paint();
        // The first time also creates each page, and compiles its code.
        foreach (var times in new[] { "first", "second", "third" })
        {
            Press("Activity", $"the activity, until it is painted, the {times} time");
            Press("Profile", $"its profile, the {times} time");
            // Goes back to the activity and leaves it, so that the next round starts where this
            // one did.
            headless.Click("Activity");
            headless.Run(1);
            headless.Press(Key.Escape);
            headless.Run(1);
        }

        void Press(string button, string what)
        {
            // The time covers the click and the first frame painted with it. The 60 frames that
            // follow only count towards the dropped ones.
            var start = Stopwatch.GetTimestamp();
            painter.Paint(() => headless.Click(button));
            var opened = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            double[] frames = [.. Enumerable.Range(0, 60).Select(_ => painter.Paint())];
            Measure.Tell(what, [opened], $"and then {Painter.Dropped(frames)}");
        }
    }

    public static void Scroll()
    {
        using var headless = OpenMenu();
        headless.Click("Activity");
        headless.Run(1);
        Menu.ScrollThrough(headless, headless.Stage.Find<ActivityDays>()!.Find<VirtualList>()!, "two years of days", 25, 100);
        headless.Click("Profile");
        headless.Run(2);
        Menu.ScrollThrough(headless, headless.Stage.Find<UserController>()!.Find<ScrollView>()!, "the profile", 5, 25);
    }

    private static Headless OpenMenu()
    {
        Progress.Fill(new Random(1));
        // Each day gets an entry for its experience in front of the songs that Fill created.
        foreach (var day in VadPlayerPrefs.GetDailyProgressList())
            day.values.Insert(0, new AnnotationScoreProgress { type = AnnotationScoreDetailedType.XP_XP, toScore = 200, toSeries = 3, toPercentage = 100 });
        return Menu.Open();
    }
}
