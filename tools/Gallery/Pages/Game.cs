/*
 * Composes game screens in fixed states from a highway, the song overlay and the notices above
 * them. Run joins a highway to a new overlay with default values, which a callback may then
 * change. Playing serves as the backdrop for the pause menu and many notices. Whatever has to act
 * on a running view waits for Popups.Opening to call Opened. The result pages pass their data
 * through the static GameInfo, which is filled before GameOverController is built.
 */
using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Gallery.Pages;

/// <summary>The controls and messages around a song.</summary>
public static class Game
{
    public static View Playing() => Run(Highway.Moment(), row => row.ShowWithTitle("Ode to Joy", tgActive: false));

    public static View Listening() => Run(Highway.Listening(), row => row.ShowWithTitle("Greensleeves", tgActive: true));

    /// <summary>The player plays from memory, out of tune.</summary>
    public static View OutOfTune()
    {
        var page = Run(Highway.Moment(), row => row.ShowWithTitle("Mary Had a Little Lamb", tgActive: false), isByHeart: true);
        // The warning is given in Opened and not in the callback of Run, because that callback
        // runs before the overlay has been added to any view.
        return new Popups.Opening { Anchor = Anchor.Fill, Children = [page], Opened = _ => page.Find<GamePreahearSongOverlay>()!.WarnOfTuning(true) };
    }

    public static View Passed() => Run(Highway.ByHeart(), row =>
    {
        row.ShowWithTitle("Greensleeves", tgActive: false);
        row.SetActionButtonNext();
        row.SetSpeed(100, 5);
    }, isByHeart: true);

    /// <summary>A single run, in which nothing can be changed.</summary>
    public static View Play() => Run(Highway.Moment(), row =>
    {
        // Goes first here, and the two calls that switch off the go button and the speed follow
        // it.
        row.ShowWithTitle("Scarborough Fair", tgActive: false);
        row.SetActiceGoButton(false);
        row.SetSpeedActive(false);
    });

    /// <summary>Practicing a song, with everything around it. This is the picture in the README.</summary>
    public static View Practice()
    {
        // Kept in a variable because the timeline below needs the notes of the same tune that the
        // highway plays.
        var tune = new PlayedTune("song.467.annotation.0", from: 8.75f);
        GameInfo.totalPlayTimeForStats = 72;
        var page = Run(tune, row =>
        {
            row.ShowWithTitle("Be Thou My Vision (fingerstyle)", tgActive: false);
            // Replaces the 8 and 32 that Run has already set, as the next line replaces its speed
            // of 85.
            row.SetTime(11, 28);
            row.SetSpeed(100, 0);
        });
        // Added after Run has returned, so the timeline and the goal line lie over both the
        // highway and the overlay.
        page.Add(new GameTimeline(tune.Notes) { CanMove = true, CanChooseRange = true, To = .8f });
        page.Add(new DayGoalLine { IsGrowing = true });
        return page;
    }

    /// <summary>With advice below a long title.</summary>
    public static View LongTitle()
    {
        var page = Run(Highway.Moment(), row => row.ShowWithTitle("Minuet from the Sonata in G, Hob. XVI:27 (first part)", tgActive: false), isByHeart: true);
        return new Popups.Opening { Anchor = Anchor.Fill, Children = [page], Opened = _ => page.Find<GamePreahearSongOverlay>()!.Advise(Localized.String("CHARGE_ADVICE")) };
    }

    /// <summary>
    /// Unheard is a function that names the instrument nobody hears; here it gives the same answer
    /// whenever it is asked.
    /// </summary>
    public static View Unheard() => new View { Anchor = Anchor.Fill, Children = [Playing(), new MicrophoneWarning { Unheard = () => Instrument.Guitar }] };

    public static View UnheardPiano() => new View { Anchor = Anchor.Fill, Children = [Playing(), new MicrophoneWarning { Unheard = () => Instrument.Piano }] };

    public static View WithoutMicrophone()
    {
        // Must come before the forced start, so that the start meets a device without a
        // microphone. The warning is then created without Unheard, unlike in the two pages above.
        Device.Microphone = new NoMicrophone();
        new AudioController().StartMicrophone(forced: true);
        return new View { Anchor = Anchor.Fill, Children = [Playing(), new MicrophoneWarning()] };
    }

    public static View Paused() => Pause("Greensleeves");

    public static View PausedLongTitle() => Pause(string.Join(' ', Enumerable.Repeat("Variations on a Theme by a Friend", 5)));

    /// <summary>
    /// Builds the pause menu over a playing song. The menu has to be given the overlay of this very
    /// page as its Display, so it is looked up in the page and not created anew.
    /// </summary>
    private static View Pause(string title)
    {
        var page = Playing();
        var menu = new PauseMenu { Setup = () => new RunSetup { Song = new Annotation { DisplyName = title } }, Second = () => 24, Display = page.Find<GamePreahearSongOverlay>()! };
        return new Popups.Opening
        {
            Anchor = Anchor.Fill, Children = [page, menu],
            Opened = _ =>
            {
                // The menu is activated and given its speed before it pauses, so it appears with
                // these values.
                menu.DidBecomeActive();
                menu.SetGameSpeedBarPercentage(65);
                menu.Pause();
            },
        };
    }

    /// <summary>In the game they appear one at a time.</summary>
    public static View Notices()
    {
        // The notices are created up front because they are used twice: placed among the children,
        // and started in Opened.
        DailyGoalCompleteTransition goal = new();
        SongProgressTransition progress = new();
        XPRecordTransition record = new();
        ExperienceGainedTransition gained = new();
        DailyGoalProgressTransitionBar bar = new();
        var info = new SongProgressInfo("", "Greensleeves", PlayMode.Practice, PlayType.Normal, 40, 75, 75, 100, isPercentage: true, SongMode.Melody);
        return new Popups.Opening
        {
            Anchor = Anchor.Fill,
            Opened = view =>
            {
                // Five tasks start together, so the notices run side by side and none waits for
                // another. The sound is turned off for this one.
                view.StartTask(progress.ShowWithProgressInfo(info, new RunSetup { Song = new Annotation { Difficulty = 2 } }, playAudioClip: false));
                view.StartTask(goal.ShowDailyGoal(10));
                view.StartTask(record.Show(253));
                view.StartTask(gained.ShowWithExperience(250));
                view.StartTask(bar.Show(new GoalProgress(10, 30, 300, 9, 50)));
            },
            Children = [Playing(), new View { Anchor = Anchor.Fill, Children = [new OutOfFocus()] }, Place(48, progress), Place(348, goal), Place(648, record), Place(948, gained), bar],
        };
    }

    /// <summary>
    /// Gives a notice a box of its own, so that several fit next to each other. Notices places them
    /// 300 apart, which leaves a gap of 16 between boxes of 284, and the last one ends at 948 + 284
    /// = 1232.
    /// </summary>
    internal static View Place(float x, View notice) => new() { X = x, Y = 116, Width = 284, Height = 360, Children = [notice] };

    /// <summary>Before a challenge that is played by ear.</summary>
    public static View SpecialMode()
    {
        // Needed by name in both Children and Opened, since the transition plays only when its
        // task is started.
        var notice = new SpecialModeTransition();
        return new Popups.Opening { Anchor = Anchor.Fill, Children = [Playing(), notice], Opened = view => view.StartTask(notice.ShowHearingTransition()) };
    }

    /// <summary>An exercise was played to its end, but too slowly.</summary>
    public static View ExerciseEnd()
    {
        var question = new ExerciseEndPopup();
        // The layer that blurs the game lies between the game and the question, so the question
        // itself stays in front of it.
        return new Popups.Opening { Anchor = Anchor.Fill, Children = [Playing(), new View { Anchor = Anchor.Fill, Children = [new OutOfFocus()] }, question], Opened = _ => question.Ask() };
    }

    public static View Failed() => Lost(lacksTiming: false);

    /// <summary>In modes that judge the timing, too.</summary>
    public static View FailedByTiming() => Lost(lacksTiming: true);

    public static View FailedUnheard() => Lost(unheard: Instrument.Guitar);

    public static View FailedUnheardPiano() => Lost(unheard: Instrument.Piano);

    /// <summary>Between two exercises of a trainer.</summary>
    public static View TimeIsUp()
    {
        // Uses the night as background and not a playing song, as no exercise is running at this
        // point.
        var notice = new TimeUpTransition();
        return new Popups.Opening { Anchor = Anchor.Fill, Children = [new Night(), notice], Opened = view => view.StartTask(notice.Show(.81f, Localized.String("TIME_IS_UP_RESULTS"))) };
    }

    public static View ByEar() => Run(Highway.Moment(), row =>
    {
        // Overrides the normal mode that Run has set, and does so before the title is shown.
        row.Mode = GameMode.PlayByEar;
        row.SetCountdown(14);
        row.ShowWithTitle("Melody Riffs By Ear Trainer", tgActive: false);
    });

    public static View Results() => Result(19250);

    public static View ResultsPerfect() => Result(19800);

    public static View ResultsOneStar() => Result(15200);

    public static View ResultsByHeart() => Result(15200, isByHeart: true);

    public static View ResultsWithout()
    {
        // Clears what an earlier result page may have left in GameInfo; without this the page
        // would depend on which one was opened before.
        GameInfo.SetGameOverInfo(null);
        return new GameOverController();
    }

    /// <summary>
    /// Shows the failure notice over a dimmed game. An instrument in unheard both marks the run as
    /// unheard and becomes the player's instrument; null means that the run was heard, and the
    /// guitar is used.
    /// </summary>
    private static View Lost(bool lacksTiming = false, Instrument? unheard = null)
    {
        var report = new RunReport { LacksTiming = lacksTiming, IsUnheard = unheard is not null, Setup = new RunSetup { Instrument = new PlayerInstrument(unheard ?? Instrument.Guitar) } };
        var notice = new PlayFailedTransition();
        return new Popups.Opening { Anchor = Anchor.Fill, Children = [Playing(), new View { Anchor = Anchor.Fill, Children = [new OutOfFocus()] }, notice], Opened = view => view.StartTask(notice.Show(.43f, report)) };
    }

    private static View Result(int score, bool isByHeart = false)
    {
        // The view, the run and its saved score are static state, so they are set before the
        // controller is built.
        NavigationInfo.displayView = NavigationInfo.View.SongsList;
        GameInfo.SetGameOverInfo(new GameOverInfo(new Annotation { Id = "song.86.annotation.0", DisplyName = "Ode to Joy" }, SongType.Melody, score, 108, 4, 6, 2, 0) { Mode = isByHeart ? GameMode.Memory : GameMode.Normal });
        // Saved under the same id and with the same score as the run above, so that the two agree.
        VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = "song.86.annotation.0", play = 100, mst = 100, score = score }, AnnotationScoreType.SongPlay);
        return new GameOverController();
    }

    /// <summary>
    /// Builds the overlay in a fixed order: reset, then mode, time and speed, then the callback.
    /// The callback comes last so that its values win over the defaults; ByEar and Practice depend
    /// on this. The overlay follows the highway among the children and so lies over it.
    /// </summary>
    private static View Run(View highway, Action<GamePreahearSongOverlay> show, bool isByHeart = false)
    {
        var row = new GamePreahearSongOverlay();
        row.resetAllVariablesForReloadScene();
        row.Mode = isByHeart ? GameMode.Memory : GameMode.Normal;
        row.SetTime(8, 32);
        row.SetSpeed(85, 0);
        show(row);
        return new View { Anchor = Anchor.Fill, Children = [highway, row] };
    }
}
