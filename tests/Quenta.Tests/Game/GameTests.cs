/*
 * Follows a player through whole runs and checks what is saved, said, heard and shown when a run
 * ends, fails, repeats or is left. A test sets its preferences and GameInfo first, calls Choose,
 * often presses Enter to begin, and lets PlayUntil play by the rules in Plays and Hesitates.
 * Results are then read from VadPlayerPrefs, GameInfo or the words on the stage. Several tests
 * choose twice in one Evening, because the game scene is used again and could carry something
 * over.
 */
using Quenta.Audio;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Lessons;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tests.Game;

/// <summary>Everything around a run: selections, what follows, and every way to leave it.</summary>
public sealed class GameTests : IDisposable
{
    /// <summary>
    /// The ids of its drills are made by appending ".drill.0" or ".drill.1".
    /// </summary>
    private const string Song = "song.2268.annotation.0";

    /// <summary>Seconds after which a note is late, but not missed.</summary>
    private const double Late = .2;

    private readonly Evening _evening = new();

    /// <summary>
    /// Needs a LearnController on the stage, so it can be read only after a lesson has been chosen.
    /// </summary>
    private LearnPage? Page => _evening.Stage.Stage.Find<LearnController>()!.GetCurrentPage();

    public void Dispose() => _evening.Dispose();

    /// <summary>
    /// Plays about half of the song and leaves by the menu or by closing the window. The time is
    /// saved in each case, but an unfinished first try in Play adds nothing to the daily goal.
    /// </summary>
    [Theory]
    [InlineData(PlayMode.Practice, false, false)]
    [InlineData(PlayMode.Practice, false, true)]
    [InlineData(PlayMode.Play, false, false)]
    [InlineData(PlayMode.Play, false, true)]
    [InlineData(PlayMode.Play, true, false)]
    public void Leaving_a_song_keeps_what_was_reached_and_earned_but_the_first_try_in_Play_earns_only_at_its_end(PlayMode mode, bool startsOver, bool closesWindow)
    {
        _evening.Choose(Song, mode);
        _evening.Press(Key.Enter);
        if (startsOver)
        {
            _evening.Press(Key.Escape);
            _evening.Stage.Run(1);
            _evening.Stage.Click("Restart");
        }
        Assert.True(_evening.PlayUntil(() => _evening.Position > 10, 30));
        // Closing the window passes no menu, so the end of the stage itself has to save the
        // results.
        if (closesWindow) _evening.Stage.Stage.Destroy();
        else
        {
            _evening.Leave();
            Assert.True(_evening.Stage.RunUntil(() => GameInfo.isLoadingMenuScene));
        }
        if (mode == PlayMode.Practice) Assert.InRange(VadPlayerPrefs.GetPracticeScore(Song), 35, 65);
        Assert.InRange(VadPlayerPrefs.GetMergedUserDataSummary().totalGameTime, 9, 27);
        // The goal grows by one for each 4.5 seconds played: the 9 to 27 seconds allowed above
        // give 2 to 6.
        if (mode == PlayMode.Play && !startsOver) Assert.Equal(0, VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0));
        else Assert.InRange(VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0), 2, 6);
    }

    /// <summary>The player hides them after passing the practice, or in the middle of Play.</summary>
    [Theory]
    [InlineData(PlayMode.Practice)]
    [InlineData(PlayMode.Play)]
    public void Notes_that_are_hidden_late_were_not_played_from_memory(PlayMode mode)
    {
        _evening.Choose(Song, mode);
        _evening.Press(Key.Enter);
        // The song is under way in Play, while in practice "Next" shows that the pass has already
        // happened.
        Assert.True(_evening.PlayUntil(() => mode == PlayMode.Play ? _evening.Position > 10 : _evening.Stage.Stage.FindWords("Next") is not null, 100));
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Stage.Click("Options");
        _evening.Stage.Run(1);
        _evening.Stage.Click("Hide notes");
        Assert.True(_evening.Notes.Setup.IsByHeart);
        // Two Escapes lead back, first from the options to the pause menu and then to the game.
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Press(Key.Enter);
        Assert.True(_evening.PlayUntil(() => GameInfo.gameOverInfo is not null, 60));
        // The notes are hidden by now, yet the result must count for the normal mode, because part
        // of it was played with the notes in sight.
        Assert.Equal(GameMode.Normal, GameInfo.gameOverInfo!.Mode);
        var score = VadPlayerPrefs.GetAnnotationScoreNew(Song, false);
        // The full score goes to Play, and both scores for playing from memory stay at 0.
        Assert.Equal((100, 0, 0), (score.play, score.mem, score.memp));
    }

    [Fact]
    public void Leaving_a_lesson_at_a_tuner_page_keeps_note_detection_working()
    {
        // Takes a lesson from the shipped course that opens with the tuner, which also listens to
        // the microphone. First throws if there is none.
        var lesson = APIClientSingleton.Instance.HJList().Challenges.First(static challenge => challenge.learn is { slides: [LearnSlideTuner, ..] }).learn;
        GameInfo.Choose(new Choice { LetsGo = true });
        _evening.Choose(Song, PlayMode.Drill, learn: lesson);
        Assert.True(_evening.Stage.RunUntil(() => _evening.Stage.Stage.Find<LearnController>() is { IsAtRest: true }));
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        // The options are about the highway.
        Assert.Null(_evening.Stage.Stage.FindWords("Options"));
        _evening.Stage.Click("Exit");
        _evening.Stage.Run(2);
        // Leaving also has to end the guided way that was chosen above.
        Assert.False(NavigationInfo.LetsGo);
        _evening.Choose(Song, PlayMode.Play);
        // A note gets a timing only if the strikes of the guitar are detected, so this shows that
        // the microphone still reaches the game after the tuner.
        Assert.True(_evening.PlayUntil(() => _evening.Notes.State.Notes.InSight.ToArray().Any(static note => note.timing != NotePlayedTiming.None), 15));
    }

    /// <summary>
    /// The lesson has a page of information followed by a drill. Enter leads from the first to the
    /// second, and "Back" must return.
    /// </summary>
    [Theory]
    [InlineData("guitar", "song.534.annotation.0.drill.0")]
    [InlineData("screen-guitar", "song.534.annotation.0.drill.0")]
    [InlineData("piano", "song.2193.annotation.0")]
    [InlineData("screen-piano", "song.2193.annotation.0")]
    public void Every_drill_of_a_lesson_has_a_way_back_and_a_song_has_none(string instrument, string drill)
    {
        VadPlayerPrefs.SetInstrument(PlayerInstrument.Named[instrument]);
        var lesson = new Learn { slides = [new LearnSlideStaticInfo(), new LearnSlideGame { annotationId = drill }] };
        _evening.Choose(Song, PlayMode.Drill, learn: lesson);
        _evening.Press(Key.Enter);
        _evening.Stage.Run(3);
        Assert.IsType<LearnGamePage>(Page);
        _evening.Stage.Click("Back");
        _evening.Stage.Run(2);
        Assert.IsType<LearnStaticInfoPage>(Page);

        // Goes forward again to leave the lesson from its drill, where the button is in view. A
        // button that stays behind would then be found in the song.
        _evening.Press(Key.Enter);
        _evening.Stage.Run(3);
        _evening.Leave();
        _evening.Stage.Run(2);
        _evening.Choose("song.2193.annotation.0", PlayMode.Practice);
        Assert.Null(_evening.Stage.Stage.FindWords("Back"));
    }

    /// <summary>
    /// The first try in Play is broken off by a restart, and the second is left after 3 seconds
    /// without a hit.
    /// </summary>
    [Fact]
    public void Results_before_a_restart_count_even_if_nothing_follows()
    {
        _evening.Choose(Song, PlayMode.Play);
        Assert.True(_evening.PlayUntil(() => _evening.Position > 15, 30));
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Stage.Click("Restart");
        _evening.Stage.Run(3);
        _evening.Leave();
        Assert.True(_evening.Stage.RunUntil(() => GameInfo.isLoadingMenuScene));
        // The 15 seconds before the restart are worth 15 / 4.5, rounded down to 3. With 0 for
        // them, the restart would have thrown them away.
        Assert.InRange(VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0), 3, 6);
    }

    [Fact]
    public void Resizing_the_window_keeps_the_line_at_its_note_and_position()
    {
        _evening.Choose(Song, PlayMode.Play);
        _evening.PlayUntil(() => false, 3);
        // The pause stops the line, so a difference after resizing can come only from the new
        // size.
        _evening.Press(Key.Escape);
        _evening.Stage.Step();
        var line = _evening.Notes.State.Line;
        // Both values are taken out before resizing, because the line is read again afterwards.
        // The offset is compared as a share of the visible width, since the width itself changes.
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
        // Notes are numbered from 1, so the player hits just the first one or none.
        _evening.Plays = note => note.noteNumber <= hits;
        Assert.True(_evening.PlayUntil(() => !_evening.Notes.HasActiveHits(), 30));
        // The time is noted before the window closes, to compare it with what closing saves.
        var played = GameInfo.totalPlayTimeForStats;
        _evening.Stage.Run(.1);
        _evening.Stage.Stage.Destroy();
        // With one hit, 10 seconds would give 2. With none, the factor makes the expected goal 0,
        // however long the run lasted.
        Assert.Equal(hits * (int)(played / 4.5), VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0));
    }

    [Fact]
    public void Too_many_misses_bring_a_message_and_the_player_can_restart_or_leave()
    {
        _evening.Choose(Song, PlayMode.Play);
        _evening.Plays = note => note.noteNumber <= 5;
        // A new run brings a new list of notes, so a different reference proves that the restart
        // has happened.
        var notes = _evening.Notes.noteObjects;
        Assert.True(_evening.PlayUntil(() => Told().Length > 0, 60));
        Assert.Contains("Too many misses", Told());
        // The run restarts by itself, but the player doesn't have to wait.
        _evening.Stage.Run(.5);
        _evening.Stage.Click("Restart");
        // The short limit of 2 seconds makes sure that it was the click that restarted the run.
        Assert.True(_evening.PlayUntil(() => _evening.Notes.noteObjects != notes && _evening.Notes.HasActiveHits(), 2));
        Assert.Equal("", Told());
        // Fails a second time, now to leave with the keyboard.
        Assert.True(_evening.PlayUntil(() => Told().Length > 0, 60));
        _evening.Stage.Run(.5);
        // From "Restart" past "Practice" to "Exit"
        for (var i = 0; i < 3; i++) _evening.Press(Key.Down);
        _evening.Press(Key.Enter);
        Assert.True(_evening.Stage.RunUntil(() => GameInfo.isLoadingMenuScene));

        // Joins the lines of the notices on view. It is empty when none is active, which is how
        // the test sees that a message has gone.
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

    /// <summary>
    /// Plays for 20 seconds and then stands idle for 600. Only the first part of the idle time may
    /// count, so the total stays far below 620.
    /// </summary>
    [Fact]
    public void Time_after_the_player_has_gone_away_does_not_count()
    {
        _evening.Choose(Song, PlayMode.Practice);
        _evening.Press(Key.Enter);
        _evening.PlayUntil(() => false, 20);
        // Frames of .1 seconds are enough when nobody plays, and keep this at 6000 steps.
        _evening.Stage.Run(600, frame: .1);
        Assert.InRange(GameInfo.totalPlayTimeForStats, 100, 150);
    }

    /// <summary>The player plays the melody, and hears the chords in time with it. There is no accompaniment in practice.</summary>
    [Theory]
    [InlineData(PlayMode.Play, false, true)]
    [InlineData(PlayMode.Play, true, false)]
    [InlineData(PlayMode.Practice, false, false)]
    public void Play_has_accompaniment(PlayMode mode, bool isMuted, bool expected)
    {
        // The preference has to be set before Choose loads the game.
        VadPlayerPrefs.SetHasMusicMuted(isMuted);
        _evening.Choose(Song, mode);
        _evening.Press(Key.Enter);
        _evening.PlayUntil(() => _evening.Position > 0, 10);
        // The moment when the line was at second 0, so that the times of sounds can be given as
        // seconds of the piece.
        var start = FrameTime.Now - _evening.Position;
        // Forgets what was heard before the start, such as a demonstration of the melody.
        _evening.Sounds.Clear();
        _evening.PlayUntil(() => _evening.Position > 9, 10);

        // The player is the melody here, so the game must not play it as well.
        Assert.DoesNotContain(_evening.Sounds, sound => sound.Clip.Name.Contains("guitar-melody"));
        // Rounding to tenths and removing duplicates turns the strings of a chord into one time.
        // Four beats at 96 per minute take 2.5 seconds; a chord at 0 is cleared above, and one at
        // 10 would come after the end at 9.
        var chords = _evening.Sounds.Where(sound => sound.Clip.Name.Contains("/guitar/")).Select(sound => Math.Round(sound.Time - start, 1)).Distinct();
        // One chord per bar, at 96 beats per minute.
        Assert.Equal(expected ? [2.5, 5, 7.5] : [], chords);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_band_plays_its_intro_unless_the_music_is_muted(bool isMuted)
    {
        VadPlayerPrefs.SetHasMusicMuted(isMuted);
        _evening.Choose("song.2640.annotation.0", PlayMode.Practice);
        _evening.Stage.Run(4);
        // The volume is checked too, because a recording that runs at volume 0 can't be heard.
        Assert.Equal(!isMuted, _evening.Sounds.Exists(static sound => sound.Clip.Name.Contains("bg_music") && sound.Volume > .01f));
    }

    /// <summary>The player listens to an exercise, or plays a song.</summary>
    [Theory]
    [InlineData("song.2657.annotation.0", PlayMode.Drill, "song.2657.annotation.0.drill.0")]
    [InlineData("song.2640.annotation.0", PlayMode.Play, null)]
    public void The_band_stops_at_the_end_of_the_last_note(string song, PlayMode mode, string? drill)
    {
        _evening.Choose(song, mode, drill, isExercise: mode == PlayMode.Drill);
        // Stops .3 seconds before the end, when the band must still be playing. After one more
        // second, .7 past the end, nothing may sound.
        Assert.True(_evening.PlayUntil(() => _evening.Notes.GetPrehearSongTime() > _evening.Notes.oneIterLength - .3, 40));
        Assert.False(_evening.IsSilent);
        _evening.PlayUntil(() => false, 1);
        Assert.True(_evening.IsSilent);
    }

    /// <summary>The band's recording contains the chords, too.</summary>
    [Fact]
    public void Chords_to_practice_are_demonstrated_even_if_the_music_is_muted()
    {
        // With the band silent, the melody clips are the only way left to hear what to play.
        VadPlayerPrefs.SetHasMusicMuted(true);
        _evening.Choose("song.2640.annotation.1", PlayMode.Practice);
        _evening.Stage.Run(5);
        Assert.Contains(_evening.Sounds, static sound => sound.Clip.Name.Contains("guitar-melody"));
    }

    /// <summary>The player tunes the guitar in the menu.</summary>
    [Fact]
    public void The_warning_of_an_untuned_guitar_is_forgotten_in_the_menu()
    {
        _evening.Choose(Song, PlayMode.Practice);
        _evening.Press(Key.Enter);
        // Hear takes the pitch from the first note within range of the line, so there must be one
        // before it is called.
        Assert.True(_evening.Stage.RunUntil(() => _evening.Notes.GetClosestPlayEventToPlayLine(mustBeWithinPlayLineRange: true).Count > 0, 10));
        // Twenty windows with a strike one semitone too high are enough for the warning.
        Hear(1, 20);
        Assert.True(IsWarned());

        // Goes to the menu without the pause menu. The warning has to be forgotten on this way,
        // too.
        VadSceneManager.Instance.SetGameSceneInactive();
        _evening.Choose(Song, PlayMode.Practice);
        _evening.Press(Key.Enter);
        Assert.True(_evening.Stage.RunUntil(() => _evening.Notes.GetClosestPlayEventToPlayLine(mustBeWithinPlayLineRange: true).Count > 0, 10));
        // A single right strike in the new run. It must neither show the old warning again nor
        // bring a new one.
        Hear(0, 1);
        Assert.False(IsWarned());

        // Passes made-up detection results straight to the notes, without any sound, and then
        // steps once so that the view can follow.
        void Hear(int off, int windows)
        {
            var heard = DetectionOutput.Silence();
            // The array starts at the lowest detectable pitch, so that pitch has index 0 and one
            // 12 semitones higher has index 12.
            heard.noteStrikes[_evening.Notes.GetClosestPlayEventToPlayLine(mustBeWithinPlayLineRange: true)[0].noteObject.pitchNumber + off - DetectionOutput.LowestPitch] = true;
            for (var i = 0; i < windows; i++) _evening.Notes.HandleDetectionOutput(heard);
            _evening.Stage.Step();
        }

        // False both when the warning is hidden and when it isn't on the stage.
        bool IsWarned() => _evening.Stage.Stage.Find<Quenta.Game.GameTunerWarning>() is { IsActive: true };
    }

    /// <summary>Exercises wait for the player, but also judge the timing.</summary>
    [Theory]
    [InlineData("song.562.annotation.0", true, false, true)]
    [InlineData("song.562.annotation.0", true, true, false)]
    [InlineData(Song, false, false, true)]
    public void The_latency_test_comes_before_the_first_run_with_judged_timing(string song, bool isExercise, bool isLesson, bool isOffered)
    {
        // Evening stores a detection time so that other tests skip the latency test. Without one,
        // the latency counts as unknown.
        VadPlayerPrefs.ClearDetectionTimes();
        // An exercise within a lesson is the one case without the test, as the last argument
        // differs only there.
        _evening.Choose(song, PlayMode.Drill, song + ".drill.0", isExercise, isLesson ? new Learn { isInstantPauseMode = true } : null);
        _evening.Stage.Run(1);
        Assert.Equal(isOffered, _evening.Stage.Stage.Find<TimingTest>()!.isShowing);
    }

    /// <summary>
    /// A drill that keeps repeating says what the player has to do, and so does a song that wasn't practiced well enough. The player misses
    /// every third note, or is late for all.
    /// </summary>
    [Theory]
    [InlineData(PlayMode.Drill, GameMode.Normal, "Right notes raise the wave")]
    [InlineData(PlayMode.Practice, GameMode.Normal, "notes were right. Get")]
    [InlineData(PlayMode.Practice, GameMode.Mastery, "notes were on time. In this mode, nearly all must be.")]
    public void A_run_that_keeps_repeating_says_what_is_missing(PlayMode mode, GameMode strictness, string advice)
    {
        GameInfo.Choose(new Choice { Mode = strictness });
        _evening.Choose(Song, mode, mode == PlayMode.Drill ? Song + ".drill.0" : null);
        _evening.Press(Key.Enter);
        // In the mastery case all notes are hit but .2 seconds late; in the others, notes 3, 6, 9
        // and so on are left out.
        var isLate = strictness == GameMode.Mastery;
        _evening.Hesitates = isLate ? Late : 0;
        _evening.Plays = note => isLate || note.noteNumber % 3 > 0;
        Assert.True(_evening.PlayUntil(() => Told().Contains(advice), 90));
        Assert.Contains("Choose a lower speed", Told());
        // Once the player stops playing, the advice has to go within 10 seconds.
        _evening.Plays = _ => false;
        Assert.True(_evening.PlayUntil(() => Told().Length == 0, 10));

        // The advice is the first child of the voice line. A hidden or missing line counts as no
        // words.
        string Told() => _evening.Stage.Stage.Find<VoiceLine>() is { IsActive: true } line ? line.Children[0].Words ?? "" : "";
    }

    /// <summary>
    /// The player hits all notes, only too late, so a message about misses would be wrong.
    /// </summary>
    [Theory]
    [InlineData(GameMode.Mastery)]
    [InlineData(GameMode.Speed)]
    public void A_player_who_loses_by_late_notes_is_not_told_of_misses(GameMode mode)
    {
        GameInfo.Choose(new Choice { Mode = mode });
        _evening.Choose(Song, PlayMode.Play);
        _evening.Hesitates = Late;
        Assert.True(_evening.PlayUntil(() => _evening.Stage.Stage.FindWords("Too often early or late for this mode") is not null, 40));
    }

    [Fact]
    public void A_new_run_keeps_nothing_of_the_last()
    {
        _evening.Choose(Song, PlayMode.Practice);
        _evening.Press(Key.Enter);
        _evening.Stage.Run(1);
        var timeline = _evening.Stage.Stage.Find<Quenta.Game.GameTimeline>()!;
        // Calls the handler that the timeline uses when its left handle is dragged, which selects
        // the second half.
        timeline.FromMoved!(.5f);
        _evening.Stage.Run(4);
        VadSceneManager.Instance.SetGameSceneInactive();

        _evening.Choose(Song, PlayMode.Play);
        // The timeline is the same object as before, so it has to be reset to the whole song, and
        // Play allows no selection.
        Assert.Equal((0, 1, false, 100), (timeline.From, timeline.To, timeline.CanMove, _evening.Tempo));
        Assert.True(_evening.PlayUntil(() => GameInfo.gameOverInfo is not null, 40));
        // All 26 notes were played. A selection left over from the practice would have given
        // fewer.
        Assert.Equal((26, 0), (GameInfo.gameOverInfo!.great, GameInfo.gameOverInfo.miss));
    }

    [Fact]
    public void The_last_drill_leads_to_the_song()
    {
        // Playing from memory starts at full tempo.
        GameInfo.Choose(new Choice { Mode = GameMode.Memory });
        // This is the last drill, so Enter after the pass has to lead to practicing the whole
        // song.
        _evening.Choose(Song, PlayMode.Drill, Song + ".drill.1");
        _evening.Press(Key.Enter);
        Assert.True(_evening.PlayUntil(() => _evening.Notes.State.IsPassed, 80));
        _evening.Press(Key.Enter);
        Assert.True(_evening.Stage.RunUntil(() => GameInfo.playMode == PlayMode.Practice));
        Assert.Equal(Song, GameInfo.activeAnnotation!.Id);
        // The result belongs to the mode, so it is found under the score for playing from memory.
        Assert.Equal(100, VadPlayerPrefs.GetAnnotationScoreNew(Song + ".drill.1", false).memp);
    }

    /// <summary>
    /// Selects the second quarter of the song, which lies at about 5 to 10 seconds, and watches the
    /// line go round in it.
    /// </summary>
    [Fact]
    public void A_selection_repeats()
    {
        _evening.Choose(Song, PlayMode.Practice);
        _evening.Stage.Run(1);
        var timeline = _evening.Stage.Stage.Find<Quenta.Game.GameTimeline>()!;
        Drag(0, .25f);
        Drag(1, .5f);
        // The handles are grabbed 4 units beside their places, and that distance must not appear
        // in the selection.
        Assert.Equal((.25f, .5f), (timeline.From, timeline.To));
        var returns = 0;
        var last = 0.0;
        for (var i = 0; i < 60 * 30; i++)
        {
            _evening.Stage.Step();
            // Only a jump back by more than a second counts as a return, so small corrections of
            // the line don't.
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
            // Grabs the left handle on its left side and the right one on its right side, away
            // from the notes between them.
            input.Down(PlaceOf(from, from > 0 ? 4 : -4));
            input.Move(PlaceOf(to, 0));
            input.Up(PlaceOf(to, 0));
            _evening.Stage.Step();
        }

        // The notes begin 12 units inside the timeline at both ends. With a width of 1024, a share
        // of .25 is at 12 + .25 * 1000 = 262.
        System.Numerics.Vector2 PlaceOf(float share, float aside) => timeline.ToStage(new(12 + share * (timeline.Size.Width - 24) + aside, timeline.Size.Height - 4));
    }

    [Fact]
    public void A_riff_starts_again_at_its_tempo_after_the_last_pass()
    {
        _evening.Choose(Song, PlayMode.Drill, Song + ".drill.0");
        _evening.Press(Key.Enter);
        Assert.True(_evening.PlayUntil(() => _evening.Tempo > 50, 100));
        // Jumps close to the end of all passes, to spare the test the remaining ones.
        _evening.Notes.Prehear.JumpTo(_evening.Notes.totalDurationSeconds - 3, countsAloud: false);
        // The line was near the end of the riff, so a position below 10 shows that it has begun
        // again.
        Assert.True(_evening.PlayUntil(() => _evening.Position < 10, 10));
        Assert.True(_evening.PlayUntil(() => _evening.Position > 1, 20));
        // The new start keeps the raised tempo of 58 and still lets the player hit notes.
        Assert.Equal((58, true), (_evening.Tempo, _evening.Notes.HasActiveHits()));
    }

    [Fact]
    public void A_player_has_the_whole_time_to_find_the_notes_after_the_latency_test_and_after_a_restart_and_keeps_the_tempo()
    {
        // Without a stored detection time, the latency test comes before the run.
        VadPlayerPrefs.ClearDetectionTimes();
        GameInfo.Choose(new Choice { Mode = GameMode.PlayByEar });
        _evening.Choose(Song, PlayMode.Practice);
        // These 30 seconds pass during the latency test. The player has 100 to find the notes, so
        // 99 on the stage 2 seconds after "Skip" shows that none were lost.
        _evening.Stage.Run(30);
        _evening.Stage.Click("Skip");
        _evening.Stage.Run(2);
        Assert.NotNull(_evening.Stage.Stage.FindWords("99"));

        // Changes the speed as the pause menu does. Both the restart and the new try at the end
        // must keep these 60 percent.
        _evening.Stage.Stage.Find<Quenta.Game.GameController>()!.PauseMenuDidChangeGameSpeed(60);
        // Longer than the 100 seconds, so the run has to be given up before the restart.
        _evening.Stage.Run(110);
        Assert.True(_evening.Notes.RunState.isRetired);
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Stage.Click("Restart");
        _evening.Stage.Run(.5);
        Assert.NotNull(_evening.Stage.Stage.FindWords("100"));

        // The player finds nothing, and gets another try.
        var notes = _evening.Notes.noteObjects;
        // The limit covers another 100 seconds of searching and the time until the next try
        // begins.
        Assert.True(_evening.Stage.RunUntil(() => _evening.Notes.noteObjects != notes, 170));
        Assert.Equal(60, _evening.Tempo);
    }

    [Fact]
    public void Giving_up_playing_by_ear_shows_the_notes_for_another_try()
    {
        GameInfo.Choose(new Choice { Mode = GameMode.PlayByEar });
        _evening.Choose(Song, PlayMode.Practice);
        // Listens to the demonstration without playing.
        _evening.Stage.Run(8);
        // The chords would give the melody away.
        Assert.Equal((true, false), (HasHeard("guitar-melody"), HasHeard("/guitar/")));
        _evening.Press(Key.Enter);
        // The player gets stuck at note 14. Having found 13 of the 26 notes gives the score of 50
        // below.
        _evening.Plays = note => note.noteNumber <= 13;
        Assert.True(_evening.PlayUntil(() => _evening.Notes.RunState.isRetired, 110));
        _evening.Plays = _ => true;
        // Waits just until the next try begins, so its own hits can't have raised the score yet.
        Assert.True(_evening.PlayUntil(() => !_evening.Notes.RunState.isRetired, 60));
        // Half of the notes, from the first try.
        Assert.Equal(50, VadPlayerPrefs.GetPracticeScore(Song));

        // Searches all sounds since the start of the test, as they aren't cleared here.
        bool HasHeard(string sound) => _evening.Sounds.Exists(heard => heard.Clip.Name.Contains(sound));
    }
}
