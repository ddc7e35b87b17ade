/*
 * Plays pieces in a complete game through Evening and interrupts them by keys, idle time, lost
 * focus, a missing microphone, messages and the tuner. Stage.Run only lets time pass, while
 * PlayUntil also plays the notes until a condition holds or its time is up. Many tests resume and
 * play to the end: zero misses then prove that the interruption cost the player no note.
 * StandsStill is the shared check that a pause really holds the piece.
 */
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tests.Game;

/// <summary>Pauses of the game, and what can be done in them.</summary>
public sealed class PauseTests : IDisposable
{
    private const string Song = "song.2268.annotation.0";

    private readonly Evening _evening = new();

    /// <summary>
    /// Looked up on each use, because every piece chosen may bring a new menu. It needs an open
    /// game.
    /// </summary>
    private PauseMenu Menu => _evening.Stage.Stage.Find<PauseMenu>()!;

    private UITransitionOverlay Veil => _evening.Stage.Stage.Find<GameController>()!.Veil;

    public void Dispose() => _evening.Dispose();

    [Fact]
    public void The_pause_menu_closes_with_the_game_and_is_gone_in_the_next_one()
    {
        _evening.Choose(Song, PlayMode.Practice);
        _evening.Leave();
        // Just after leaving, the menu is still on its way out and its words can be found. The two
        // seconds below let the change of scene finish before the next piece is chosen.
        _evening.Stage.Run(.1);
        Assert.NotNull(_evening.Stage.Stage.FindWords("Paused"));
        _evening.Stage.Run(2);
        _evening.Choose(Song, PlayMode.Practice);
        Assert.Null(_evening.Stage.Stage.FindWords("Paused"));
        Assert.Null(_evening.Stage.Stage.FindWords("Exit"));
    }

    [Fact]
    public void A_song_that_nobody_plays_pauses_after_two_minutes_and_goes_on_properly()
    {
        _evening.Choose(Song, PlayMode.Play);
        // Two idle minutes must not open the menu yet, but it has to come within the minute after
        // them.
        _evening.Stage.Run(120);
        Assert.False(Menu.isShowing);
        Assert.True(_evening.Stage.RunUntil(() => Menu.isShowing, 60));
        StandsStill();
        // A position below zero lies before the start of the piece, so the player resumes with the
        // whole piece ahead.
        Assert.InRange(_evening.Position, -9, 0);

        _evening.Press(Key.Escape);
        Assert.True(_evening.PlayUntil(() => GameInfo.gameOverInfo is not null, 60));
        Assert.Equal(0, GameInfo.gameOverInfo!.miss);
    }

    [Theory]
    [InlineData("a wrong note")]
    [InlineData("the mouse")]
    [InlineData("a key")]
    public void A_player_who_does_anything_at_all_is_not_interrupted(string sign)
    {
        _evening.Choose(Song, PlayMode.Play);
        // 70 rounds of 3 seconds make 210 seconds, longer than the 180 within which an idle song
        // must have paused.
        for (var i = 0; i < 70; i++)
        {
            // A song is lost soon, so few of these notes fall into a run.
            if (sign == "a wrong note") _evening.Guitar.Strike([45], .8);
            else if (sign == "the mouse") _evening.Stage.Stage.Input.Move(new(600 + i, 300));
            else _evening.Press(Key.A);
            _evening.Stage.Run(3);
            Assert.False(Menu.isShowing);
            // Wrong notes are still notes that were heard, so this hint would be false.
            if (sign == "a wrong note") Assert.Null(_evening.Stage.Stage.FindWords("Quenta can't hear any notes."));
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_riff_pauses_after_its_last_pass_unless_the_player_has_at_least_struck_wrong_notes(bool isTrying)
    {
        _evening.Choose(Song, PlayMode.Practice);
        _evening.Press(Key.Enter);
        for (var second = 0; second < 130; second++)
        {
            // A wrong note each second keeps the player trying during the whole wait.
            if (isTrying) _evening.Guitar.Strike([49], .8);
            _evening.Stage.Run(1);
        }
        // Jumps to three seconds before the end, as the riff pauses only after its last pass. The
        // wait above has by then decided whether the player counts as absent.
        _evening.Notes.Prehear.JumpTo(_evening.Notes.totalDurationSeconds - 3, countsAloud: false);
        Assert.Equal(!isTrying, _evening.Stage.RunUntil(() => Menu.isShowing, 10));
        if (!isTrying) _evening.Press(Key.Escape);
        // In both cases the riff must still be playable to a pass, with or without the pause in
        // between.
        Assert.True(_evening.PlayUntil(() => _evening.Notes.State.IsPassed, 60));
    }

    [Fact]
    public void A_part_of_a_riff_that_nobody_plays_pauses_only_once()
    {
        _evening.Choose(Song, PlayMode.Practice);
        // Calls the handler of the timeline directly, as if its start had been dragged, so that
        // only a part of the riff is played.
        _evening.Stage.Stage.Find<GameTimeline>()!.FromMoved!(.5f);
        _evening.Press(Key.Enter);
        // The 1400 seconds are only an upper limit; the wait ends as soon as the menu shows.
        Assert.True(_evening.Stage.RunUntil(() => Menu.isShowing, 1400));
        StandsStill();
        _evening.Press(Key.Escape);
        // After the player has resumed, another idle minute must not open the menu again.
        Assert.False(_evening.Stage.RunUntil(() => Menu.isShowing, 60));
    }

    /// <summary>The program restarts then, and the menu needs no microphone.</summary>
    [Fact]
    public void A_night_away_from_a_song_turns_the_microphone_off()
    {
        // An empty scene takes the place of the startup scene, so the restart can happen without
        // loading the rest of the program.
        Scenes.Register(nameof(VadScene.Startup), () => new Scene());
        _evening.Choose(Song, PlayMode.Play);
        Assert.True(_evening.Guitar.IsRecording);
        _evening.Stage.Stage.SendFocus(false);
        // The clock leaps while the focus is away, so the program notices the night only when the
        // focus returns.
        _evening.Stage.Clock.Advance(8 * 3600);
        _evening.Stage.Stage.SendFocus(true);
        _evening.Stage.Run(.1);
        Assert.False(_evening.Guitar.IsRecording);
    }

    [Theory]
    [InlineData(Key.Escape)]
    [InlineData(Key.Space)]
    public void A_key_ends_the_pause_even_after_a_click_next_to_its_buttons(Key key)
    {
        _evening.Choose(Song, PlayMode.Practice);
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        // Pressing and releasing at one point next to the buttons makes a click that chooses
        // nothing. The key must end the pause all the same.
        _evening.Stage.Stage.Input.Down(new(1200, 100));
        _evening.Stage.Stage.Input.Up(new(1200, 100));
        _evening.Press(key);
        Assert.False(_evening.Stage.Stage.Find<PauseMenu>()!.isShowing);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_pause_stops_the_piece_and_the_time(bool isMinimized)
    {
        _evening.Choose(Song, PlayMode.Play);
        _evening.PlayUntil(() => _evening.Position > 3, 10);
        if (isMinimized) _evening.Stage.Stage.SendPause(true);
        else _evening.Press(Key.Space);
        // The pause gets a moment to take effect before both values are noted. After that they
        // must stay exactly equal for 20 seconds.
        _evening.Stage.Run(.1);
        var (position, seconds) = (_evening.Position, GameInfo.totalPlayTimeForStats);
        _evening.Stage.Run(20);
        Assert.Equal((position, seconds), (_evening.Position, GameInfo.totalPlayTimeForStats));

        // Restoring the window does not resume the piece by itself; Space is needed in both cases.
        if (isMinimized) _evening.Stage.Stage.SendPause(false);
        _evening.Press(Key.Space);
        Assert.True(_evening.PlayUntil(() => GameInfo.gameOverInfo is not null, 30));
        Assert.Equal(0, GameInfo.gameOverInfo!.miss);
    }

    [Fact]
    public void The_intro_of_the_band_continues_after_a_pause()
    {
        _evening.Choose("song.2657.annotation.0", PlayMode.Drill, "song.2657.annotation.0.drill.0", isExercise: true);
        _evening.Stage.Run(1);
        Assert.False(_evening.IsSilent);
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        Assert.True(_evening.IsSilent);

        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        var band = _evening.Notes.Prehear.Band;
        Assert.True(_evening.Notes.GetPrehearSongTime() < 0);
        Assert.False(_evening.IsSilent);
        // During the intro the song time is negative and rises to zero, so the time of the band is
        // the length of the intro plus that value. With an intro of 8 seconds and a song time of
        // -5, the band must be at 3.
        Assert.Equal(band.IntroLength + _evening.Notes.GetPrehearSongTime(), band.GetTime(), .05);
    }

    /// <summary>The program restarts after seven hours, but the pause menu may also stay open until the morning.</summary>
    [Theory]
    [InlineData(8, "")]
    [InlineData(6, "Exit")]
    [InlineData(6, "Resume")]
    public void What_was_played_before_a_night_away_counts_for_the_evening(int hours, string then)
    {
        Scenes.Register(nameof(VadScene.Startup), () => new Scene());
        // Starting at 23:30 puts both returns on the next date, at 5:30 after six hours and at
        // 7:30 after eight.
        _evening.Stage.Clock.SetNow(new DateTime(2024, 3, 7, 23, 30, 0));
        _evening.Choose(Song, PlayMode.Drill, Song + ".drill.0");
        _evening.Press(Key.Enter);
        _evening.PlayUntil(() => GameInfo.totalPlayTimeForStats > 14, 60);
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Stage.Stage.SendFocus(false);
        _evening.Stage.Clock.SetNow(FrameTime.WallClock.AddHours(hours));
        _evening.Stage.Stage.SendFocus(true);
        if (then != "") _evening.Stage.Click(then);
        _evening.Stage.Run(1);
        // The condition never holds, so this plays for the full ten seconds.
        if (then != "") _evening.PlayUntil(() => false, 10);
        // The evening's progress belongs to yesterday, and today is still at 0 even after Resume.
        // Only the play time checked below tells whether playing went on.
        Assert.Equal(3, VadPlayerPrefs.GetDailyGoalProgressDaysAgo(1));
        Assert.Equal(0, VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0));
        Assert.Equal(then == "Resume", GameInfo.totalPlayTimeForStats > 4.5);
    }

    /// <summary>The drill starts at half its tempo.</summary>
    [Fact]
    public void The_line_is_always_at_the_note_that_sounds()
    {
        _evening.Choose(Song, PlayMode.Drill, Song + ".drill.0");
        var line = new List<(double Time, double Position)>();
        // Notes the time and position of each frame up to the pause; the second call goes on with
        // the same list after it.
        Listen(() => _evening.Position > 2.5);
        _evening.Press(Key.Space);
        _evening.Stage.Run(.5);
        Assert.True(_evening.IsSilent);
        // No sound may be added during the five seconds of the pause.
        var heard = _evening.Sounds.Count;
        _evening.Stage.Run(5);
        Assert.Equal(heard, _evening.Sounds.Count);
        _evening.Press(Key.Space);
        Listen(() => _evening.Position > 5);

        Assert.NotNull(_evening.Stage.Stage.FindWords("50%"));
        // Scales the notes to the tempo of the drill so that they compare with Position. At a
        // gameSpeed of .5, a note at 2 is due at 4.
        var notes = _evening.Notes.noteObjects.Select(note => note.startPosition / _evening.Notes.gameSpeed).ToArray();
        // Each melody sound takes the position of the frame nearest to it in time, which is where
        // the line stood when it sounded.
        var sounds = _evening.Sounds.Where(sound => sound.Clip.Name.Contains("guitar-melody")).Select(sound => line.MinBy(frame => Math.Abs(frame.Time - sound.Time)).Position).ToArray();
        // Zip stops at the shorter list, so without this check a silent drill would pass.
        Assert.True(sounds.Length > 5);
        Assert.All(sounds.Zip(notes), pair => Assert.Equal(pair.Second, pair.First, .02));

        void Listen(Func<bool> condition) => Assert.True(_evening.Stage.RunUntil(() =>
        {
            line.Add((FrameTime.Now, _evening.Position));
            return condition();
        }, 20));
    }

    [Fact]
    public void The_screen_stays_on_while_a_piece_plays_behind_another_window()
    {
        _evening.Choose(Song, PlayMode.Play);
        _evening.PlayUntil(() => _evening.Position > 3, 10);
        _evening.Stage.Stage.SendFocus(false);
        // KeepAwake is read after one more frame, so that the game can react to the change. Losing
        // the focus must leave it on, and the pause must turn it off.
        _evening.Stage.Step();
        Assert.True(Device.System.KeepAwake);
        _evening.Press(Key.Space);
        _evening.Stage.Step();
        Assert.False(Device.System.KeepAwake);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_visit_to_the_tuner_returns_to_the_song_even_if_the_tuner_fails(bool works)
    {
        // The factory throws in the failing case, so the tuner breaks before it ever becomes a
        // scene.
        Scenes.Register(nameof(VadScene.Tuner), () => works ? new TunerController() : throw new InvalidOperationException("broken"));
        _evening.Choose(Song, PlayMode.Play);
        _evening.PlayUntil(() => _evening.Position > 3, 10);
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Stage.Click("Tuner");
        _evening.Stage.Run(1);
        Assert.Equal(works, VadSceneManager.GetScene(VadScene.Tuner) is not null);
        // Escape closes a working tuner. It is left out after a failure, since there is nothing to
        // close and the same key would end the pause.
        if (works) _evening.Press(Key.Escape);
        _evening.Stage.Run(2);
        // The cover of the game must be gone as well, or the menu would be hidden behind it.
        Assert.True(Menu.IsShown && !_evening.Stage.Stage.Find<GameController>()!.Cover.IsShowing());
        _evening.Press(Key.Space);
        Assert.True(_evening.PlayUntil(() => GameInfo.gameOverInfo is not null, 30));
        Assert.Equal(0, GameInfo.gameOverInfo!.miss);
    }

    [Fact]
    public void The_tuner_leads_back_to_the_song_and_not_to_the_course()
    {
        Scenes.Register(nameof(VadScene.Tuner), () => new TunerController());
        // A view other than the course is set first, so the last check can tell that Go left it
        // alone.
        NavigationInfo.displayView = NavigationInfo.View.SongsList;
        _evening.Choose(Song, PlayMode.Play);
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Stage.Click("Tuner");
        _evening.Stage.Run(1);
        // The tuner needs to hear every string before Go is clicked.
        _evening.Guitar.PlayOpenStrings(_evening.Stage);
        _evening.Stage.Click("Go");
        _evening.Stage.Run(2);
        Assert.True(Menu.IsShown);
        Assert.Equal((false, NavigationInfo.View.SongsList, true), (NavigationInfo.LetsGo, NavigationInfo.displayView, VadPlayerPrefs.HasSeenTunerToday()));
    }

    [Fact]
    public void An_option_switched_off_stays_off_in_the_next_piece()
    {
        _evening.Choose(Song, PlayMode.Play);
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Stage.Click("Options");
        _evening.Stage.Run(1);
        foreach (var option in new[] { "Timing line", "Ball", "Mute music" }) _evening.Stage.Click(option);
        Assert.True(_evening.Notes.Setup is { HasTimingLine: false, HasBall: false, IsMusicMuted: true, HasMetronome: true, HidesFingers: false });
        // The first game has to be closed before another piece is chosen.
        VadSceneManager.Instance.SetGameSceneInactive();
        // One of the first songs, and with drums.
        _evening.Choose("song.2746.annotation.0", PlayMode.Practice);
        // The three options that were clicked keep their values. The metronome and the fingers,
        // which nobody touched, differ from the first piece.
        Assert.True(_evening.Notes.Setup is { HasTimingLine: false, HasBall: false, IsMusicMuted: true, HasMetronome: false, HidesFingers: true });
    }

    [Fact]
    public void A_run_waits_for_an_unplugged_microphone()
    {
        const string Advice = "No microphone. Plug one in, or allow access in your system settings.";
        _evening.Choose(Song, PlayMode.Play);
        _evening.PlayUntil(() => _evening.Position > 3, 10);
        _evening.Guitar.IsPluggedIn = false;
        _evening.Stage.Run(10);
        // The run must stop within a tenth of a second and then hold its place for the rest of the
        // ten seconds.
        Assert.InRange(_evening.Position, 3, 3.1);
        Assert.NotNull(_evening.Stage.Stage.FindWords(Advice));

        _evening.Guitar.IsPluggedIn = true;
        _evening.Stage.Run(1);
        Assert.Null(_evening.Stage.Stage.FindWords(Advice));
        _evening.Press(Key.Space);
        Assert.True(_evening.PlayUntil(() => GameInfo.gameOverInfo is not null, 30));
        Assert.Equal(0, GameInfo.gameOverInfo!.miss);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_pause_requested_between_two_runs_comes_with_the_next_one(bool isCovered)
    {
        _evening.Choose(Song, PlayMode.Play);
        // The player now hits nothing, so the run is lost and a gap before the next one follows.
        _evening.Plays = _ => false;
        // Waits for one of two moments in that gap: the veil is showing, or no notes are active
        // any more.
        Assert.True(_evening.PlayUntil(() => isCovered ? Veil.IsShowing() : !_evening.Notes.HasActiveHits(), 30));
        _evening.Press(Key.Escape);
        // The request is not answered at once but must be kept until the next run, where the menu
        // opens and the piece stands still.
        Assert.False(Menu.isShowing);
        Assert.True(_evening.Stage.RunUntil(() => Menu.isShowing, 20));
        StandsStill();
    }

    [Fact]
    public void A_message_over_the_notes_pauses_the_run()
    {
        _evening.Choose(Song, PlayMode.Play);
        _evening.PlayUntil(() => _evening.Position > 3, 10);
        var trouble = _evening.Stage.Stage.Lasting.Add(new MessagePopup());
        trouble.StartTask(trouble.ShowMessage("Trouble", ""));
        _evening.Stage.Step();
        StandsStill();
        // The message alone holds the piece. The menu follows only after OK, so the player decides
        // when to go on.
        Assert.False(Menu.isShowing);

        _evening.Stage.Click("OK");
        _evening.Stage.Run(1);
        Assert.True(Menu.isShowing);
        _evening.Press(Key.Escape);
        Assert.True(_evening.PlayUntil(() => GameInfo.gameOverInfo is not null, 30));
        Assert.Equal(0, GameInfo.gameOverInfo!.miss);
    }

    private void StandsStill()
    {
        // The first .2 seconds let a pause take hold; the position must then be exactly the same
        // three seconds later.
        _evening.Stage.Run(.2);
        var position = _evening.Position;
        _evening.Stage.Run(3);
        Assert.Equal(position, _evening.Position);
    }
}
