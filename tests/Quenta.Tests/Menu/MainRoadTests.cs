/*
 * Plays songs from the menu on one Evening stage, then checks what the saved scores, the
 * experience points and the song's tile show. The constructor loads the menu with the song list in
 * view. A test enters the game with Start and plays on; then it goes back to the list with Return,
 * or calls Crash and KeepInterruptedRun to see what survived. Scenes, preferences and navigation
 * are reached through static members, so the constructor sets them before it loads the menu.
 */
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Tests.Game;
using Quenta.Ui;

namespace Quenta.Tests.Menu;

/// <summary>A player's daily routine: choose a song, hear it, play it, and see the progress in the list.</summary>
public sealed class MainRoadTests : IDisposable
{
    private const string Song = "song.2744.annotation.0";

    private readonly Evening _evening = new();

    public MainRoadTests()
    {
        Scenes.Register(nameof(VadScene.Menu), () => new MenuController());
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        NavigationInfo.displayView = NavigationInfo.View.SongsList;
        // The load is a frame task, so a step of the stage has to follow before the menu can be
        // made active.
        FrameTasks.Start(VadSceneManager.Instance.LoadMenuSceneIfNeeded());
        _evening.Stage.Step();
        VadSceneManager.Instance.SetMenuSceneActive();
        _evening.Stage.Run(1);
    }

    /// <summary>
    /// Looked up anew at each use, so a test reads the tile as it is after the run, not one kept
    /// from before.
    /// </summary>
    private SongView Tile => _evening.Stage.Stage.Find<SongView>()!;

    public void Dispose() => _evening.Dispose();

    [Fact]
    public void Half_of_a_practice_shows_in_the_list()
    {
        Assert.Equal(0, Tile.Find<Tail>()!.Value);
        Start("Practice");
        _evening.Press(Key.Enter);
        // The condition is never true, so playing ends at the limit of 20 with the song
        // unfinished.
        _evening.PlayUntil(() => false, 20);
        _evening.Leave();
        Return();

        var progress = VadPlayerPrefs.GetPracticeScore(Song);
        Assert.InRange(progress, 5, 99);
        // The score is a percentage and the tail a fraction: 40 is shown as .4.
        Assert.Equal(progress / 100f, Tile.Find<Tail>()!.Value);
        Assert.InRange(GameInfo.currentXP, 3, 10);
        Assert.NotNull(_evening.Stage.Stage.FindWords($"{GameInfo.currentXP} XP"));
    }

    [Theory]
    [InlineData("2026-03-02 13:00")]
    [InlineData("2026-03-04 12:00")]
    public void A_crash_loses_no_result(string next)
    {
        Start("Practice");
        _evening.Press(Key.Enter);
        _evening.PlayUntil(() => false, 20);
        // Nothing is credited before the crash, so what the loop finds comes from
        // KeepInterruptedRun.
        Assert.Equal(0, VadPlayerPrefs.GetMergedUserDataSummary().totalGameTime);

        // The second start must find the same ranges: keeping the run once more mustn't change the
        // result.
        for (var starts = 0; starts < 2; starts++)
        {
            _evening.Crash(next);
            VadPlayerPrefs.KeepInterruptedRun();
            Assert.InRange(VadPlayerPrefs.GetPracticeScore(Song), 5, 99);
            Assert.InRange(VadPlayerPrefs.GetTotalExercisePoints(false), 3, 10);
            // Points belong to the day they were played on: an hour-of-day change keeps today's
            // goal above zero, a start two days later finds it empty.
            Assert.Equal(next.StartsWith("2026-03-02", StringComparison.Ordinal), VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0) > 0);
        }

        // Progress on one instrument doesn't count for another one.
        _evening.Crash(next);
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: true);
        VadPlayerPrefs.KeepInterruptedRun();
        Assert.Equal(0, VadPlayerPrefs.GetPracticeScore(Song));
    }

    /// <summary>Even if the clock was set back since: a saved result isn't credited again.</summary>
    [Theory]
    [InlineData(0, "2026-03-02 13:00")]
    [InlineData(2, "2026-03-02 13:00")]
    [InlineData(2, "2026-03-01 12:00")]
    public void A_finished_run_counts_once_whenever_the_program_crashes(double secondsLater, string next)
    {
        Start("Play");
        Assert.True(_evening.PlayUntil(() => !_evening.Notes.HasActiveHits(), 60));
        // With 0 the crash follows the last hit directly; with 2 the program has had time to go
        // on.
        _evening.Stage.Run(secondsLater);
        _evening.Crash(next);
        VadPlayerPrefs.KeepInterruptedRun();
        _evening.Crash("2026-03-03 12:00");
        Assert.True(VadPlayerPrefs.GetAnnotationScoreNew(Song, false) is { play: 100, IsMastered: true });
        // If one credit is at least 4 points, two are at least 8, so the upper bound of 7 reveals
        // a run that was counted twice.
        Assert.InRange(VadPlayerPrefs.GetTotalExercisePoints(false), 4, 7);
    }

    [Fact]
    public void After_the_results_the_song_is_completed()
    {
        Start("Play");
        Assert.True(_evening.PlayUntil(() => Scenes.Find(nameof(VadScene.GameOver)) is not null, 60));
        _evening.Stage.Run(4);
        _evening.Stage.Click("Songs");
        Return();
        Assert.Equal(1, Tile.Find<Tail>()!.Value);
        Assert.Equal(Achievement.Completed, Tile.Find<AchievementRow>()!.Achieved[0]);
        Assert.Null(Scenes.Find(nameof(VadScene.GameOver)));
    }

    /// <summary>
    /// Takes the caption of the button to start with, and returns once the prehearing is ready. The
    /// practice tests press Enter once more before they play.
    /// </summary>
    private void Start(string way)
    {
        _evening.Stage.Click("Rain, Rain, Go Away");
        _evening.Stage.Run(1);
        _evening.Stage.Click(way);
        _evening.Press(Key.Enter);
        _evening.Stage.Run(1);
        Assert.True(_evening.Stage.RunUntil(() => _evening.Notes.Prehear.IsReady));
        _evening.Stage.Run(1);
    }

    /// <summary>
    /// Waits up to 30 for the menu to be enabled again, then lets the list settle before tiles are
    /// read.
    /// </summary>
    private void Return()
    {
        Assert.True(_evening.Stage.RunUntil(() => VadSceneManager.GetScene(VadScene.Menu)!.Enabled, 30));
        _evening.Stage.Run(1);
    }
}
