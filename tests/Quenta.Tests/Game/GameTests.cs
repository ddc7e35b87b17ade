using Quenta.Audio;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Lessons;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tests.Game;

/// <summary>Everything around a run: pauses, selections, and every way to leave it.</summary>
public sealed class GameTests : IDisposable
{
    private const string Song = "song.2268.annotation.0";

    private readonly Evening _evening = new();

    private PauseMenu Menu => _evening.Stage.Stage.Find<PauseMenu>()!;

    private UITransitionOverlay Veil => _evening.Stage.Stage.Find<GameController>()!.Veil;

    public void Dispose() => _evening.Dispose();

    [Theory]
    [InlineData(PlayMode.Practice, false)]
    [InlineData(PlayMode.Practice, true)]
    [InlineData(PlayMode.Play, false)]
    [InlineData(PlayMode.Play, true)]
    public void Leaving_a_song_keeps_what_was_reached_and_earned(PlayMode mode, bool closesWindow)
    {
        _evening.Choose(Song, mode);
        _evening.Press(Key.Enter);
        Assert.True(_evening.PlayUntil(() => _evening.Position > 10, 30));
        if (closesWindow) _evening.Stage.Stage.Destroy();
        else
        {
            _evening.Press(Key.Escape);
            _evening.Stage.Run(1);
            _evening.Stage.Click("Exit");
            Assert.True(_evening.Stage.RunUntil(() => GameInfo.isLoadingMenuScene));
        }
        if (mode == PlayMode.Practice) Assert.InRange(VadPlayerPrefs.GetPracticeScore(Song), 35, 65);
        Assert.InRange(VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0), 2, 6);
    }

    [Fact]
    public void Notes_that_are_hidden_after_a_piece_was_passed_were_not_played_from_memory()
    {
        _evening.Choose(Song, PlayMode.Practice);
        _evening.Press(Key.Enter);
        Assert.True(_evening.PlayUntil(() => _evening.Stage.Stage.FindWords("Next") is not null, 100));
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Stage.Click("Options");
        _evening.Stage.Run(1);
        _evening.Stage.Click("Hide notes");
        Assert.True(_evening.Notes.Setup.IsByHeart);
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Press(Key.Enter);
        Assert.True(_evening.Stage.RunUntil(() => GameInfo.gameOverInfo is not null));
        Assert.Equal(GameMode.Normal, GameInfo.gameOverInfo!.Mode);
        Assert.Equal((100, 0), (VadPlayerPrefs.GetAnnotationScoreNew(Song, false).practice, VadPlayerPrefs.GetAnnotationScoreNew(Song, false).memp));
    }

    [Fact]
    public void The_pause_menu_closes_with_the_game_and_is_gone_in_the_next_one()
    {
        _evening.Choose(Song, PlayMode.Practice);
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Stage.Click("Exit");
        _evening.Stage.Run(.1);
        Assert.NotNull(_evening.Stage.Stage.FindWords("Paused"));
        _evening.Stage.Run(2);
        _evening.Choose(Song, PlayMode.Practice);
        Assert.Null(_evening.Stage.Stage.FindWords("Paused"));
        Assert.Null(_evening.Stage.Stage.FindWords("Exit"));
    }

    [Fact]
    public void Leaving_a_lesson_at_a_tuner_page_keeps_note_detection_working()
    {
        var lesson = APIClientSingleton.Instance.HJList().Challenges.First(static challenge => challenge.learn is { slides: [LearnSlideTuner, ..] }).learn;
        GameInfo.Choose(new Choice { LetsGo = true });
        _evening.Choose(Song, PlayMode.Drill, learn: lesson);
        Assert.True(_evening.Stage.RunUntil(() => _evening.Stage.Stage.Find<LearnController>() is { IsAtRest: true }));
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Stage.Click("Exit");
        _evening.Stage.Run(2);
        Assert.False(NavigationInfo.LetsGo);
        _evening.Choose(Song, PlayMode.Play);
        Assert.True(_evening.PlayUntil(() => _evening.Notes.State.Notes.InSight.ToArray().Any(static note => note.timing != NotePlayedTiming.None), 15));
    }

    [Fact]
    public void Results_before_a_restart_count_even_if_nothing_follows()
    {
        _evening.Choose(Song, PlayMode.Play);
        Assert.True(_evening.PlayUntil(() => _evening.Position > 15, 30));
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Stage.Click("Restart");
        _evening.Stage.Run(3);
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Stage.Click("Exit");
        Assert.True(_evening.Stage.RunUntil(() => GameInfo.isLoadingMenuScene));
        Assert.InRange(VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0), 3, 6);
    }

    [Fact]
    public void Resizing_the_window_keeps_the_line_at_its_note_and_position()
    {
        _evening.Choose(Song, PlayMode.Play);
        _evening.PlayUntil(() => false, 3);
        _evening.Press(Key.Escape);
        _evening.Stage.Step();
        var line = _evening.Notes.State.Line;
        var (position, share) = (line.Position, line.Offset / _evening.Notes.Area.SightWidth);
        _evening.Stage.Stage.Resize(1600, 600);
        _evening.Stage.Run(.1);
        Assert.Equal(position, line.Position, .001f);
        Assert.Equal(share, line.Offset / _evening.Notes.Area.SightWidth, .001f);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void Closing_the_window_after_a_failed_run_keeps_its_time_if_a_note_was_hit(int hits)
    {
        _evening.Choose(Song, PlayMode.Play);
        _evening.Plays = note => note.noteNumber <= hits;
        Assert.True(_evening.PlayUntil(() => !_evening.Notes.HasActiveHits(), 30));
        var played = GameInfo.totalPlayTimeForStats;
        _evening.Stage.Run(.1);
        _evening.Stage.Stage.Destroy();
        Assert.Equal(hits * (int)(played / 4.5), VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0));
    }

    [Fact]
    public void Too_many_misses_bring_a_message_and_the_player_can_restart_or_leave()
    {
        _evening.Choose(Song, PlayMode.Play);
        _evening.Plays = note => note.noteNumber <= 5;
        var notes = _evening.Notes.noteObjects;
        Assert.True(_evening.PlayUntil(() => Told().Length > 0, 60));
        Assert.Contains("Too many misses", Told());
        // The run restarts by itself, but the player doesn't have to wait.
        _evening.Stage.Run(.5);
        _evening.Stage.Click("Restart");
        Assert.True(_evening.PlayUntil(() => _evening.Notes.noteObjects != notes && _evening.Notes.HasActiveHits(), 2));
        Assert.Equal("", Told());
        Assert.True(_evening.PlayUntil(() => Told().Length > 0, 60));
        _evening.Stage.Run(.5);
        // From "Restart" past "Practice" to "Exit"
        for (var i = 0; i < 3; i++) _evening.Press(Key.Down);
        _evening.Press(Key.Enter);
        Assert.True(_evening.Stage.RunUntil(() => GameInfo.isLoadingMenuScene));

        string Told() => string.Join('\n', _evening.Stage.Stage.Scenes.All().OfType<Notice>().Where(card => card.IsActive).SelectMany(card => card.Children).Select(line => line.Words));
    }

    /// <summary>Three chords of fifteen notes: none of them may be lost at either end.</summary>
    [Fact]
    public void Hitting_all_notes_of_a_few_chords_passes_the_practice()
    {
        _evening.Choose("song.2065.annotation.0", PlayMode.Practice);
        _evening.Press(Key.Enter);
        Assert.True(_evening.PlayUntil(() => _evening.Notes.State.IsPassed, 20));
    }

    [Fact]
    public void Time_after_the_player_has_gone_away_does_not_count()
    {
        _evening.Choose(Song, PlayMode.Practice);
        _evening.Press(Key.Enter);
        _evening.PlayUntil(() => false, 20);
        _evening.Stage.Run(600, frame: .1);
        Assert.InRange(GameInfo.totalPlayTimeForStats, 100, 150);
    }

    [Theory]
    [InlineData(Key.Escape)]
    [InlineData(Key.Space)]
    public void A_key_ends_the_pause_even_after_a_click_next_to_its_buttons(Key key)
    {
        _evening.Choose(Song, PlayMode.Practice);
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Stage.Stage.Input.Down(new(1200, 100));
        _evening.Stage.Stage.Input.Up(new(1200, 100));
        _evening.Press(key);
        Assert.False(_evening.Stage.Stage.Find<PauseMenu>()!.isShowing);
    }

    [Fact]
    public void A_pause_stops_the_piece_and_the_time()
    {
        _evening.Choose(Song, PlayMode.Play);
        _evening.PlayUntil(() => _evening.Position > 3, 10);
        _evening.Press(Key.Space);
        _evening.Stage.Run(.1);
        var (position, seconds) = (_evening.Position, GameInfo.totalPlayTimeForStats);
        _evening.Stage.Run(20);
        Assert.Equal((position, seconds), (_evening.Position, GameInfo.totalPlayTimeForStats));

        _evening.Press(Key.Space);
        Assert.True(_evening.PlayUntil(() => GameInfo.gameOverInfo is not null, 30));
        Assert.Equal(0, GameInfo.gameOverInfo!.miss);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_visit_to_the_tuner_returns_to_the_song_even_if_the_tuner_fails(bool works)
    {
        Scenes.Register(nameof(VadScene.Tuner), () => works ? new TunerController() : throw new InvalidOperationException("broken"));
        _evening.Choose(Song, PlayMode.Play);
        _evening.PlayUntil(() => _evening.Position > 3, 10);
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Stage.Click("Tuner");
        _evening.Stage.Run(1);
        Assert.Equal(works, VadSceneManager.GetScene(VadScene.Tuner) is not null);
        if (works) _evening.Press(Key.Escape);
        _evening.Stage.Run(2);
        Assert.True(Menu.IsShown && !_evening.Stage.Stage.Find<GameController>()!.Cover.IsShowing());
        _evening.Press(Key.Space);
        Assert.True(_evening.PlayUntil(() => GameInfo.gameOverInfo is not null, 30));
        Assert.Equal(0, GameInfo.gameOverInfo!.miss);
    }

    [Fact]
    public void An_option_switched_off_stays_off_in_the_next_piece()
    {
        _evening.Choose(Song, PlayMode.Play);
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Stage.Click("Options");
        _evening.Stage.Run(1);
        foreach (var option in new[] { "Timing line", "Ball" }) _evening.Stage.Click(option);
        Assert.True(_evening.Notes.Setup is { HasTimingLine: false, HasBall: false, HasMetronome: true, HidesFingers: false });
        VadSceneManager.Instance.SetGameSceneInactive();
        // One of the first songs, and with drums.
        _evening.Choose("song.2746.annotation.0", PlayMode.Practice);
        Assert.True(_evening.Notes.Setup is { HasTimingLine: false, HasBall: false, HasMetronome: false, HidesFingers: true });
    }

    [Fact]
    public void A_run_waits_for_an_unplugged_microphone()
    {
        const string Advice = "No microphone. Plug one in, or allow access in your system settings.";
        _evening.Choose(Song, PlayMode.Play);
        _evening.PlayUntil(() => _evening.Position > 3, 10);
        _evening.Guitar.IsPluggedIn = false;
        _evening.Stage.Run(10);
        Assert.InRange(_evening.Position, 3, 3.1);
        Assert.NotNull(_evening.Stage.Stage.FindWords(Advice));

        _evening.Guitar.IsPluggedIn = true;
        _evening.Stage.Run(1);
        Assert.Null(_evening.Stage.Stage.FindWords(Advice));
        _evening.Press(Key.Space);
        Assert.True(_evening.PlayUntil(() => GameInfo.gameOverInfo is not null, 30));
        Assert.Equal(0, GameInfo.gameOverInfo!.miss);
    }

    /// <summary>The player plays the melody, and hears the chords in time with it. There is no accompaniment in practice.</summary>
    [Theory]
    [InlineData(PlayMode.Play, false, true)]
    [InlineData(PlayMode.Play, true, false)]
    [InlineData(PlayMode.Practice, false, false)]
    public void Play_has_accompaniment(PlayMode mode, bool isMuted, bool expected)
    {
        VadPlayerPrefs.SetHasMusicMuted(isMuted);
        _evening.Choose(Song, mode);
        _evening.Press(Key.Enter);
        _evening.PlayUntil(() => _evening.Position > 0, 10);
        var start = FrameTime.Now - _evening.Position;
        _evening.Sounds.Clear();
        _evening.PlayUntil(() => _evening.Position > 9, 10);

        Assert.DoesNotContain(_evening.Sounds, sound => sound.Clip.Name.Contains("guitar-melody"));
        var chords = _evening.Sounds.Where(sound => sound.Clip.Name.Contains("/guitar/")).Select(sound => Math.Round(sound.Time - start, 1)).Distinct();
        // One chord per bar, at 96 beats per minute.
        Assert.Equal(expected ? [2.5, 5, 7.5] : [], chords);
    }

    /// <summary>Exercises wait for the player, but also judge the timing.</summary>
    [Theory]
    [InlineData("song.562.annotation.0", true, false, true)]
    [InlineData("song.562.annotation.0", true, true, false)]
    [InlineData(Song, false, false, true)]
    public void The_latency_test_comes_before_the_first_run_with_judged_timing(string song, bool isExercise, bool isLesson, bool isOffered)
    {
        VadPlayerPrefs.ClearDetectionTimes();
        _evening.Choose(song, PlayMode.Drill, song + ".drill.0", isExercise, isLesson ? new Learn { isInstantPauseMode = true } : null);
        _evening.Stage.Run(1);
        Assert.Equal(isOffered, _evening.Stage.Stage.Find<TimingTest>()!.isShowing);
    }

    /// <summary>A drill that keeps repeating says what the player has to do, and so does a song that wasn't practiced well enough.</summary>
    [Theory]
    [InlineData(PlayMode.Drill, "Right notes raise the wave in the sky")]
    [InlineData(PlayMode.Practice, "notes were right. Get")]
    public void A_run_that_keeps_repeating_says_what_is_missing(PlayMode mode, string advice)
    {
        _evening.Choose(Song, mode, mode == PlayMode.Drill ? Song + ".drill.0" : null);
        _evening.Press(Key.Enter);
        _evening.Plays = note => note.noteNumber % 3 > 0;
        Assert.True(_evening.PlayUntil(() => Told().Contains(advice), 90));
        Assert.Contains("Choose a lower speed", Told());
        _evening.Plays = _ => false;
        Assert.True(_evening.PlayUntil(() => Told().Length == 0, 10));

        string Told() => _evening.Stage.Stage.Find<VoiceLine>() is { IsActive: true } line ? line.Children[0].Words ?? "" : "";
    }

    [Fact]
    public void A_new_run_keeps_nothing_of_the_last()
    {
        _evening.Choose(Song, PlayMode.Practice);
        _evening.Press(Key.Enter);
        _evening.Stage.Run(1);
        var timeline = _evening.Stage.Stage.Find<Quenta.Game.GameTimeline>()!;
        timeline.FromMoved!(.5f);
        _evening.Stage.Run(4);
        VadSceneManager.Instance.SetGameSceneInactive();

        _evening.Choose(Song, PlayMode.Play);
        Assert.Equal((0, 1, false, 100), (timeline.From, timeline.To, timeline.CanMove, _evening.Tempo));
        Assert.True(_evening.PlayUntil(() => GameInfo.gameOverInfo is not null, 40));
        Assert.Equal((26, 0), (GameInfo.gameOverInfo!.great, GameInfo.gameOverInfo.miss));
    }

    [Fact]
    public void The_last_drill_leads_to_the_song()
    {
        // Playing from memory starts at full tempo.
        GameInfo.Choose(new Choice { Mode = GameMode.Memory });
        _evening.Choose(Song, PlayMode.Drill, Song + ".drill.1");
        _evening.Press(Key.Enter);
        Assert.True(_evening.PlayUntil(() => _evening.Notes.State.IsPassed, 80));
        _evening.Press(Key.Enter);
        Assert.True(_evening.Stage.RunUntil(() => GameInfo.playMode == PlayMode.Practice));
        Assert.Equal(Song, GameInfo.activeAnnotation!.Id);
        Assert.Equal(100, VadPlayerPrefs.GetAnnotationScoreNew(Song + ".drill.1", false).memp);
    }

    [Fact]
    public void A_selection_repeats()
    {
        _evening.Choose(Song, PlayMode.Practice);
        _evening.Stage.Run(1);
        var timeline = _evening.Stage.Stage.Find<Quenta.Game.GameTimeline>()!;
        Drag(0, .25f);
        Drag(1, .5f);
        Assert.Equal((.25f, .5f), (timeline.From, timeline.To));
        var returns = 0;
        var last = 0.0;
        for (var i = 0; i < 60 * 30; i++)
        {
            _evening.Stage.Step();
            if (_evening.Position < last - 1) returns++;
            last = _evening.Position;
            // The run goes on a little while the cover closes.
            Assert.InRange(last, 4.9, 10.5);
        }
        Assert.InRange(returns, 3, 4);

        // The handles are next to the notes, which are a little narrower than the timeline.
        void Drag(float from, float to)
        {
            var input = _evening.Stage.Stage.Input;
            input.Down(PlaceOf(from, from > 0 ? 4 : -4));
            input.Move(PlaceOf(to, 0));
            input.Up(PlaceOf(to, 0));
            _evening.Stage.Step();
        }

        System.Numerics.Vector2 PlaceOf(float share, float aside) => timeline.ToStage(new(12 + share * (timeline.Size.Width - 24) + aside, timeline.Size.Height - 4));
    }

    [Fact]
    public void A_riff_starts_again_at_its_tempo_after_the_last_pass()
    {
        _evening.Choose(Song, PlayMode.Drill, Song + ".drill.0");
        _evening.Press(Key.Enter);
        Assert.True(_evening.PlayUntil(() => _evening.Tempo > 50, 100));
        _evening.Notes.Prehear.JumpTo(_evening.Notes.totalDurationSeconds - 3, countsAloud: false);
        Assert.True(_evening.PlayUntil(() => _evening.Position < 10, 10));
        Assert.True(_evening.PlayUntil(() => _evening.Position > 1, 20));
        Assert.Equal((58, true), (_evening.Tempo, _evening.Notes.HasActiveHits()));
    }

    [Fact]
    public void The_notes_of_an_exercise_wait_for_the_player()
    {
        _evening.Choose("song.84.annotation.0", PlayMode.Drill, "song.84.annotation.0.drill.0", isExercise: true);
        // While they are played to the player, they already stand still.
        _evening.Stage.Run(4);
        Assert.Equal(0, _evening.Position, .01);
        Assert.Equal(.57, _evening.Notes.GetPlace().Share, .02);
        Assert.True(_evening.Stage.RunUntil(_evening.Notes.HasActiveHits, 60));
        _evening.Stage.Run(5);
        var first = _evening.Position;
        _evening.Stage.Run(5);
        Assert.Equal(first, _evening.Position);
        Assert.True(_evening.PlayUntil(() => _evening.Notes.State.IsPassed, 60));

        // A player who starts again after passing keeps the result.
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Stage.Click("Restart");
        Assert.Equal(100, VadPlayerPrefs.GetPracticeScore("song.84.annotation.0.drill.0"));
        Assert.True(_evening.Stage.RunUntil(() => !_evening.Notes.State.IsPassed));
    }

    /// <summary>This exercise allows no other mistake.</summary>
    [Theory]
    [InlineData(.3)]
    [InlineData(1)]
    [InlineData(3)]
    public void Hitting_every_note_passes_however_long_it_takes(double hesitates)
    {
        _evening.Hesitates = hesitates;
        _evening.Choose("song.562.annotation.0", PlayMode.Drill, "song.562.annotation.0.drill.0", isExercise: true);
        Assert.True(_evening.PlayUntil(() => _evening.Notes.State.IsPassed, 80));
    }

    /// <summary>The line waits for the first note, then moves at the player's tempo.</summary>
    [Theory]
    [InlineData(Instrument.Guitar)]
    [InlineData(Instrument.Piano)]
    public void With_an_even_tempo_every_note_of_an_exercise_is_in_time(Instrument instrument)
    {
        GameInfo.instrument = new PlayerInstrument(instrument);
        _evening.Choose("song.2306.annotation.0", PlayMode.Drill, "song.2306.annotation.0.drill.0", isExercise: true);
        Assert.True(_evening.Stage.RunUntil(_evening.Notes.HasActiveHits, 60));
        _evening.Stage.Run(3);
        var notes = _evening.Notes.State.Notes.All.ToArray()[..12];
        var timings = new NotePlayedTiming[notes.Length];
        var start = FrameTime.Now;
        for (var next = 0; FrameTime.Now < start + 20 && timings.Contains(NotePlayedTiming.None); _evening.Stage.Step(1 / 30.0))
        {
            if (next < notes.Length && (notes[next].startPosition - notes[0].startPosition) / _evening.Notes.gameSpeed <= FrameTime.Now - start)
                _evening.Guitar.Strike([notes[next++].noteObject.pitchNumber], .2);
            for (var i = 0; i < notes.Length; i++)
                if (timings[i] == NotePlayedTiming.None) timings[i] = notes[i].timing;
        }
        Assert.All(timings, timing => Assert.Equal(NotePlayedTiming.Great, timing));
    }

    /// <summary>An even beat, in shares of the sheet's tempo.</summary>
    [Theory]
    [InlineData(GameMode.Speed, 1.1, false)]
    [InlineData(GameMode.Speed, 1.25, true)]
    [InlineData(GameMode.SuperSpeed, 1.1, false)]
    [InlineData(GameMode.SuperSpeed, 1.5, true)]
    public void An_exercise_at_speed_is_passed_only_at_speed(GameMode mode, double tempo, bool passes)
    {
        GameInfo.Choose(new Choice { Mode = mode });
        _evening.Choose("song.502.annotation.0", PlayMode.Drill, "song.502.annotation.0.drill.0", isExercise: true);
        Assert.True(_evening.Stage.RunUntil(_evening.Notes.HasActiveHits, 60));
        _evening.Stage.Run(3);
        var notes = _evening.Notes.State.Notes.All.ToArray();
        var start = FrameTime.Now;
        var isAdvised = false;
        for (var next = 0; FrameTime.Now < start + 60 && !_evening.Notes.State.IsPassed && !isAdvised; _evening.Stage.Step(1 / 60.0))
        {
            isAdvised = _evening.Stage.Stage.FindWords("Every wait lowers the wave in the sky. Keep up with the tempo to move on.") is not null;
            if ((notes[next].startPosition - notes[0].startPosition) / _evening.Notes.gameSpeed / tempo <= FrameTime.Now - start)
                _evening.Guitar.Strike([notes[next++].noteObject.pitchNumber], .2);
        }
        Assert.Equal((passes, !passes), (_evening.Notes.State.IsPassed, isAdvised));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_pause_requested_between_two_runs_comes_with_the_next_one(bool isCovered)
    {
        _evening.Choose(Song, PlayMode.Play);
        _evening.Plays = _ => false;
        Assert.True(_evening.PlayUntil(() => isCovered ? Veil.IsShowing() : !_evening.Notes.HasActiveHits(), 30));
        _evening.Press(Key.Escape);
        Assert.False(Menu.isShowing);
        Assert.True(_evening.Stage.RunUntil(() => Menu.isShowing, 10));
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
        Assert.False(Menu.isShowing);

        _evening.Stage.Click("OK");
        _evening.Stage.Run(1);
        Assert.True(Menu.isShowing);
        _evening.Press(Key.Escape);
        Assert.True(_evening.PlayUntil(() => GameInfo.gameOverInfo is not null, 30));
        Assert.Equal(0, GameInfo.gameOverInfo!.miss);
    }

    /// <summary>On the piano, the notes stop before they are heard.</summary>
    [Fact]
    public void A_quick_exercise_can_be_passed_on_the_piano_too()
    {
        GameInfo.instrument = new PlayerInstrument(Instrument.Piano);
        _evening.Choose("song.2306.annotation.0", PlayMode.Drill, "song.2306.annotation.0.drill.0", isExercise: true);
        Assert.True(_evening.PlayUntil(() => _evening.Notes.State.IsPassed, 30));
    }

    [Fact]
    public void Giving_up_playing_by_ear_shows_the_notes_for_another_try()
    {
        GameInfo.Choose(new Choice { Mode = GameMode.PlayByEar });
        _evening.Choose(Song, PlayMode.Practice);
        _evening.Stage.Run(8);
        // The chords would give the melody away.
        Assert.Equal((true, false), (HasHeard("guitar-melody"), HasHeard("/guitar/")));
        _evening.Press(Key.Enter);
        _evening.Plays = note => note.noteNumber <= 13;
        Assert.True(_evening.PlayUntil(() => _evening.Notes.RunState.isRetired, 110));
        _evening.Plays = _ => true;
        Assert.True(_evening.PlayUntil(() => !_evening.Notes.RunState.isRetired, 30));
        // Half of the notes, from the first try.
        Assert.Equal(50, VadPlayerPrefs.GetPracticeScore(Song));

        bool HasHeard(string sound) => _evening.Sounds.Exists(heard => heard.Clip.Name.Contains(sound));
    }

    [Fact]
    public void Beginners_get_help_when_they_are_stuck()
    {
        _evening.Choose("song.84.annotation.0", PlayMode.Drill, "song.84.annotation.0.drill.0", isExercise: true, new Learn { isInstantPauseMode = true });
        Assert.True(_evening.Stage.RunUntil(_evening.Notes.HasActiveHits, 60));
        _evening.Stage.Run(4);
        Assert.Equal((false, 0), (_evening.Notes.Help.IsShowing, _evening.Notes.State.Darkness));
        _evening.Stage.Run(2);
        Assert.Equal((true, 1), (_evening.Notes.Help.IsShowing, _evening.Notes.State.Darkness));
        _evening.PlayUntil(() => false, 1);
        Assert.Equal((false, 0), (_evening.Notes.Help.IsShowing, _evening.Notes.State.Darkness));
    }

    private void StandsStill()
    {
        _evening.Stage.Run(.2);
        var position = _evening.Position;
        _evening.Stage.Run(3);
        Assert.Equal(position, _evening.Position);
    }
}
