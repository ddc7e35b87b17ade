/*
 * Measures the menu through the clicks and scrolling of a player: the list of songs, its filter,
 * the course map, and the opening of a song. Open builds a menu with a doubled catalogue, and each
 * benchmark disposes of the one it got. Press times the frames after a single action,
 * ScrollThrough those of a moving list. SongOpening keeps its own loop, because it has to run in
 * real time until a sound is played.
 */
using System.Diagnostics;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;

namespace Quenta.Benchmarks.Figures;

public static class Menu
{
    /// <summary>Scrolls through all songs and back, at the speed of a wheel and much faster.</summary>
    public static void SongsScrolling()
    {
        using var headless = Open();
        var songs = SongRows.Of(SongsListInfo.songs).Sum(row => row.songInfos.Length);
        // A speed that is given twice is measured twice, so that the first pass over the tiles can
        // be compared with a later one.
        ScrollThrough(headless, headless.Stage.Find<SongsController>()!.Find<VirtualList>()!, $"{songs} tiles", 25, 25, 100);
    }

    /// <summary>Chooses some levels, and lists their songs.</summary>
    public static void SongsFiltering()
    {
        using var headless = Open();
        Press(headless, "the levels open", () => headless.Click("Levels 1 to 12"));
        Press(headless, "a range is chosen", () => headless.Click("7"));
        Press(headless, "its songs appear", () => headless.Press(Key.Enter));
    }

    /// <summary>Scrolls through the twelve levels of the longest course and back, and then through its longest stop.</summary>
    public static void CourseScrolling()
    {
        using var headless = Open();
        Press(headless, "the tab opens", () => headless.Click("Level Up"));
        var course = headless.Stage.Find<HerosJourneyController>()!;
        ScrollThrough(headless, course.Find<ScrollView>()!, "12 levels", 5, 25, 25);
        headless.Click("To level 7");
        headless.Run(1);
        Press(headless, "a stop opens", () => headless.Click("7 Melody"));
        // The opened stop is closed again before the list of its challenges is scrolled.
        headless.Stage.Find<SelectedContentViewPopup>()!.CloseButtonPressed();
        headless.Run(1);
        ScrollThrough(headless, headless.Stage.Find<HerosJourneyChallengesView>()!.Find<VirtualList>()!, "the challenges of a stop", 25, 25);
    }

    /// <summary>The delay when the menu opens after a result.</summary>
    public static void CourseArriving()
    {
        using var headless = Open();
        var course = headless.Stage.Find<HerosJourneyController>()!;
        // Building the map and showing it are timed separately, as both add to the delay.
        Measure.Run("the map is built anew", () => APIClientSingleton.Instance.HJListRG(forceRefresh: true), times: 50);
        Measure.Run("its tab shows it", course.Show, times: 50);
    }

    /// <summary>
    /// Sixty frames are painted first, so that the action meets a settled menu. The measured frames
    /// are the one with the action and the 59 after it, about a second.
    /// </summary>
    private static void Press(Headless headless, string what, Action press)
    {
        using var painter = new Painter(headless);
        for (var i = 0; i < 60; i++) painter.Paint();
        double[] frames = [painter.Paint(press), .. Enumerable.Range(0, 59).Select(_ => painter.Paint())];
        Measure.Tell($"a frame while {what}", frames, Painter.Dropped(frames));
    }

    internal static void ScrollThrough(Headless headless, Scroller list, string what, params int[] speeds)
    {
        using var painter = new Painter(headless);
        // A brief run replaces all speeds with a single one of a tenth of the range, at least 1,
        // so that the loop always moves on.
        foreach (var speed in Measure.IsBrief ? [Math.Max(1, (int)list.Range / 10)] : speeds)
        {
            var milliseconds = new List<double>();
            // Goes to the end and then back from where it stopped. With a range of 110 and a speed
            // of 25 it paints 0, 25, 50, 75, 100, and then 100 down to 0.
            foreach (var way in new[] { speed, -speed })
                for (var position = list.Position; position >= 0 && position <= list.Range; position += way)
                {
                    list.Position = position;
                    milliseconds.Add(painter.Paint());
                }
            // A speed is in pixels per frame; at 60 frames a second, 25 becomes 1,500.
            Measure.Tell($"a frame at {60 * speed:N0} pixels a second", [.. milliseconds], $"{Painter.Dropped(milliseconds)}, {what}");
        }
    }

    /// <summary>From the click on a song until its first note is sent to the loudspeaker, with the longest frame in between.</summary>
    public static void SongOpening()
    {
        // Set before the menu opens. The list Played shows when a sound has reached the output.
        var output = new SilentAudioOutput { Played = [] };
        Device.Audio = output;
        using var headless = Open();
        using var painter = new Painter(headless);
        for (var i = 0; i < 60; i++) painter.Paint();
        foreach (var (what, song) in new[] { ("the first song", "Twinkle, Twinkle, Little Star"), ("the next one", "When the Saints Go Marching In") })
        {
            // Sounds from before the click would end the loop below at once.
            output.Played.Clear();
            var longest = 0.0;
            var start = Stopwatch.GetTimestamp();
            headless.Click(song);
            while (output.Played.Count == 0)
            {
                var frame = painter.Paint();
                longest = Math.Max(longest, frame);
                // Waits for the rest of the frame, so that the loop keeps the pace of a screen
                // while the clock runs. A frame that took too long is followed by no wait.
                Thread.Sleep((int)Math.Max(0, Painter.Frame - frame));
            }
            Measure.Tell($"{what} is heard after", [Stopwatch.GetElapsedTime(start).TotalMilliseconds], $"longest frame {longest:0} ms");
        }
    }

    /// <summary>
    /// The caller owns the result and has to dispose of it. The catalogue and the view are set
    /// before the menu is added, and two seconds pass so that measurements don't include its
    /// opening.
    /// </summary>
    internal static Headless Open()
    {
        var headless = new Headless();
        var catalogue = Catalogue.Read();
        // Twice as many songs as the program ships with.
        catalogue.Songs.Songs.AddRange(catalogue.Songs.Songs.ToArray());
        APIClientSingleton.Instance.SetData(catalogue);
        // Otherwise the menu asks a player with results for the instrument.
        TutorialInfo.FinishedShowingTutorial();
        NavigationInfo.displayView = NavigationInfo.View.SongsList;
        var menu = headless.Stage.Scenes.Add(new MenuController());
        menu.SwitchOn();
        menu.DidBecomeActive();
        headless.Run(2);
        return headless;
    }
}
