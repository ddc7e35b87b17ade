/*
 * Runs trainings in a simulated game scene and checks which pages come, what is heard and shown,
 * and what is saved as progress. A test creates a Pupil, opens a trainer, then lets time pass in
 * one of two ways: LearnUntil plays along, while Stage.Run and Stage.RunUntil only let the frames
 * go by, as if nobody played. Both Until methods take a condition and a limit in simulated
 * seconds, and report whether the condition came true. Settings, devices and results are static
 * (VadPlayerPrefs, Device, GameInfo), so flags such as the slides already seen are set after the
 * Pupil is created and before Open. The way out is usually Leave, then a wait for the
 * GameOverTraining scene, then a look at its rows.
 */
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Lessons;
using Quenta.Platform;
using Quenta.Tests.Content;
using Quenta.Ui;

namespace Quenta.Tests.Lessons;

/// <summary>Trainings in the real game scene, with a player who does what the pages ask for.</summary>
public class TrainingTests
{
    /// <summary>
    /// Gives two rows for each entry of TrainerItem.All, one for the real and one for the on-screen
    /// instrument, so a trainer added to that list is covered without a change here.
    /// </summary>
    public static TheoryData<LearnType, bool> Trainers()
    {
        var data = new TheoryData<LearnType, bool>();
        foreach (var trainer in TrainerItem.All)
        {
            data.Add(trainer.Type, false);
            data.Add(trainer.Type, true);
        }
        return data;
    }

    /// <summary>
    /// The pupil learns until three different exercises have been seen, leaves during the third,
    /// and the results must then belong to the same trainer and name their exercises.
    /// </summary>
    [Theory, MemberData(nameof(Trainers))]
    public void A_training_goes_from_exercise_to_exercise_and_ends_with_its_results(LearnType type, bool isVirtual)
    {
        using var pupil = new Pupil(isVirtual: isVirtual);
        // The log is compared with its count at this point, so older entries don't matter, but a
        // single new one during the training fails the test.
        var errors = ErrorLog.Count;
        pupil.Open(TrainerItem.Of(type));
        var exercises = new HashSet<string>();
        Assert.True(pupil.LearnUntil(() =>
        {
            // The condition runs again and again, so a set keeps an exercise from counting twice.
            // An empty Id means that no exercise has begun, as on introductory slides, and must
            // not count as one of the three.
            if (pupil.Trainer!.Exercise.Id.Length > 0) exercises.Add(pupil.Trainer.Exercise.Id);
            return exercises.Count == 3;
        }, 900), $"Stands still at exercise {exercises.Count}, page {pupil.Page?.GetType().Name}");

        pupil.Leave();
        Assert.True(pupil.Stage.RunUntil(() => VadSceneManager.GetScene(VadScene.GameOverTraining) is not null, 20));
        var results = new TrainingRows(GameInfo.trainingGameOverInfo);
        Assert.NotEmpty(results.Rows);
        Assert.Equal(type, results.Trainer.Type);
        Assert.All(results.Rows, row => Assert.NotEmpty(row.challengeName));
        Assert.Equal(errors, ErrorLog.Count);
    }

    /// <summary>
    /// The same sound is played twice for 1.2 seconds: right after the page appears, when it must
    /// not count, and again after a second of silence, when it must.
    /// </summary>
    [Fact]
    public void Ear_training_ignores_its_own_questions()
    {
        using var pupil = new Pupil();
        pupil.Open(TrainerItem.Of(LearnType.EarTraining));
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnInteractivePage, 60));
        var walk = ((LearnInteractivePage)pupil.Page!).Walk!;

        PlayFor(1.2);
        Assert.Equal(0, walk.Count);
        pupil.Stage.Run(1);
        PlayFor(1.2);
        // PlayFor goes on with the next note as soon as the first has counted, yet the count stays
        // at 1. So the second question, too, is deaf to notes that sound while it is being asked.
        Assert.Equal(1, walk.Count);

        void PlayFor(double seconds)
        {
            // Plays before each step, until the simulated clock has moved on by the given seconds.
            // The pitch is read from the walk in each frame, so it follows the walk to its next
            // note.
            for (var end = FrameTime.Now + seconds; FrameTime.Now < end; pupil.Stage.Step()) pupil.Play(walk.Current.FirstPitch);
        }
    }

    /// <summary>
    /// Pauses .3 seconds into a question of several notes. One sound has been played by then, and
    /// no other may follow in ten seconds of pause.
    /// </summary>
    [Fact]
    public void A_question_by_ear_is_silent_in_a_pause_and_comes_again_after_it()
    {
        using var pupil = new Pupil();
        VadPlayerPrefs.SetHasSeenEarSlides(true);
        // From this level on, the program plays several notes in a row.
        VadPlayerPrefs.SetUserAssessmentLevel(14);
        // Played is given a list here so that the sounds can be looked up afterwards. The output
        // must be in place before Open, because the question begins soon after it.
        var speakers = new SilentAudioOutput { Played = [] };
        Device.Audio = speakers;
        pupil.Open(TrainerItem.Of(LearnType.EarTraining));
        pupil.Stage.Run(.3);
        pupil.Stage.Press(Key.Escape);
        pupil.Stage.Run(10);
        Assert.Single(speakers.Played);

        pupil.Stage.Press(Key.Escape);
        pupil.Stage.Run(5);
        var walk = (EarWalk)((LearnInteractivePage)pupil.Page!).Walk!;
        // The first entry is the note heard before the pause, so it is skipped. The rest must be
        // the whole question from its start: with three pitches asked, four sounds are recorded,
        // not three.
        Assert.Equal(walk.Asked.Select(pitch => $"sounds/guitar/{pitch}.ogg"), speakers.Played.Skip(1).Select(sound => sound.Clip.Name));
        // Neither the pause nor the repeated question may use up the time the player has for the
        // answer.
        Assert.False(walk.IsLate);
    }

    /// <summary>Nobody plays, so the next page waits in silence.</summary>
    [Fact]
    public void The_music_of_a_game_ends_with_its_time()
    {
        using var pupil = new Pupil();
        var speakers = new SilentAudioOutput { Played = [] };
        Device.Audio = speakers;
        pupil.Open(TrainerItem.Of(LearnType.ChordsTraining));
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnGamePage, 300));
        // RunUntil instead of LearnUntil: from here on nobody plays, so the game page can end only
        // by its time.
        Assert.True(pupil.Stage.RunUntil(() => pupil.Page is LearnInteractivePage, 200));
        // Forgets what was played during the game, so that the ten seconds below show only sounds
        // started on the new page.
        speakers.Played.Clear();
        pupil.Stage.Run(10);
        Assert.Empty(speakers.Played);
    }

    /// <summary>Scales have neither drums nor chords, so the player would hear nothing else.</summary>
    [Fact]
    public void A_game_without_drums_has_a_metronome_and_its_options_stay_in_the_game()
    {
        using var pupil = new Pupil();
        pupil.Open(TrainerItem.Of(LearnType.ScalesTraining));
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnGamePage, 300));
        // The controller is looked up while the game page is shown and then asked in each frame,
        // because the metronome may start only some seconds into the page.
        var game = pupil.Stage.Stage.Find<GameController>()!;
        Assert.True(pupil.LearnUntil(() => game.Screen.Notes.isMetronome, 20));

        pupil.Stage.Press(Key.Escape);
        pupil.Stage.Run(1);
        pupil.Stage.Click("Options");
        pupil.Stage.Run(1);
        pupil.Stage.Click("Ball");
        // The options lie on top of the pause, so Escape is needed twice, with a second between:
        // once to leave the options and once to go on playing.
        pupil.Stage.Press(Key.Escape);
        pupil.Stage.Run(1);
        pupil.Stage.Press(Key.Escape);
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnInteractivePage, 300));
        pupil.Stage.Press(Key.Escape);
        pupil.Stage.Run(1);
        // This pause belongs to an exercise page, where the words for the speed of a game must not
        // be found.
        Assert.Null(pupil.Stage.Stage.FindWords("Speed"));
    }

    /// <summary>Both riffs end shortly after their last note.</summary>
    [Theory]
    [InlineData(LearnType.MelodyRiff)]
    [InlineData(LearnType.RhythmRiff)]
    public void A_riff_is_heard_to_its_end_before_it_is_played(LearnType type)
    {
        using var pupil = new Pupil();
        pupil.Open(TrainerItem.Of(type));
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnGamePage, 300));
        var notes = pupil.Stage.Stage.Find<NotesController>()!;
        // The latest moment of the demonstration that was reached. It must end within the last .2
        // seconds of a pass, but not in its last hundredth: for a pass of 8 seconds, between 7.8
        // and 7.99.
        var heard = 0f;
        Assert.True(pupil.Stage.RunUntil(IsPlayersTurn, 20));
        // Not even the first note of the next pass may sound.
        Assert.InRange(heard, notes.oneIterLength - .2f, notes.oneIterLength - .01f);

        bool IsPlayersTurn()
        {
            // The song time is read only during the demonstration, and the maximum is kept, so a
            // time that jumps back afterwards can't lower the result. The player's turn begins
            // when there are active hits.
            if (notes.RunState.isShowingPrehear) heard = Math.Max(heard, notes.GetPrehearSongTime());
            return notes.HasActiveHits();
        }
    }

    /// <summary>
    /// Exercise pages may come before the first game as well, so the test waits for a game page
    /// first and then for the exercise after it.
    /// </summary>
    [Fact]
    public void An_exercise_after_a_game_waits_for_an_unplugged_microphone()
    {
        using var pupil = new Pupil();
        pupil.Open(TrainerItem.Of(LearnType.ChordsTraining));
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnGamePage, 300));
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnInteractivePage, 300));

        Device.Microphone = new NoMicrophone();
        // Nobody presses a key, so the pause has to come by itself. The words may exist while they
        // are hidden, hence the check of IsShown; if they aren't found at all, the pattern is
        // simply false.
        Assert.True(pupil.Stage.RunUntil(() => pupil.Stage.Stage.FindWords("Resume") is { IsShown: true }, 5));
    }

    /// <summary>Without a microphone, the time wouldn't count, and nobody would notice.</summary>
    [Fact]
    public void Improvising_waits_for_an_unplugged_microphone()
    {
        using var pupil = new Pupil();
        // With the slides marked as seen, the training opens on the improvising page at once,
        // which the type check below relies on.
        VadPlayerPrefs.SetHasSeenMelodyImproviseSlides(true);
        pupil.Open(TrainerItem.Of(LearnType.ArpeggioIntervals), mode: GameMode.Improvise);
        Assert.IsType<LearnImprovisePage>(pupil.Page);

        Device.Microphone = new NoMicrophone();
        Assert.True(pupil.Stage.RunUntil(() => pupil.Stage.Stage.FindWords("Resume") is { IsShown: true }, 5));
    }

    [Fact]
    public void Before_the_first_exercise_by_heart_a_voice_explains_it()
    {
        using var pupil = new Pupil();
        // Takes the first challenge of this type from the course; First throws if there is none,
        // so the test can't pass without one.
        var step = APIClientSingleton.Instance.HJList().Challenges.First(static challenge => challenge.challengeType == "melody_riff_training_memory");
        pupil.Open(TrainerItem.Of(LearnType.MelodyRiff), step);
        // Copies the present choice and changes only LetsGo, so whatever else Open has chosen
        // stays as it is.
        GameInfo.Choose(GameInfo.choice with { LetsGo = true });
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnGamePage, 300));
        // The voice itself isn't listened to. The saved flag that it was heard stands for it, and
        // it must be set within five seconds of the game page.
        Assert.True(pupil.Stage.RunUntil(VadPlayerPrefs.HasHeardMemoryVoice, 5));
    }

    [Theory]
    [InlineData(LearnType.ChordsTraining)]
    [InlineData(LearnType.NotesMemoryTraining)]
    public void An_exercise_without_notes_is_passed_over(LearnType type)
    {
        using var pupil = new Pupil();
        // Replaces the catalogue by a single entry that has an Id but no notes, and the slide
        // below refers to it. An exercise like this can't ask for anything, so the page would wait
        // forever if it didn't complete itself.
        Items.Catalogue([new() { Id = "empty" }]);
        var slide = new LearnSlideInteractive { overrideLearnType = type };
        slide.guitarConfig.notesAnnotationId = "empty";

        var page = new LearnInteractivePage(slide, new LessonWay([slide], skillLevel: 0, volume: 1));
        // The page is built by hand and isn't part of a running training, so the test itself has
        // to tell it that it appeared. It must be completed right after this call, without a frame
        // in between.
        page.DidAppear();

        Assert.True(page.isCompleted);
    }

    [Fact]
    public void Improvising_works_on_the_on_screen_guitar()
    {
        using var pupil = new Pupil(isVirtual: true);
        pupil.Open(TrainerItem.Of(LearnType.MelodyRiff), mode: GameMode.Improvise);
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnImprovisePage, 120));

        // No string or fret has the number -1, so the comparison at the end fails if the touch
        // never arrives.
        var struck = (-1, -1);
        var neck = pupil.Page!.Find<ScreenNeck>()!;
        // Puts the test's own handler in place of the present one, so the touch is only recorded.
        neck.Struck = (line, fret) => struck = (line, fret);
        pupil.Stage.Run(1);
        // The fret is counted from where the hand is, so the place fits whatever part of the neck
        // is shown: with Hand at 5, it is fret 8. MiddleOf answers in the neck's own coordinates,
        // and ToStage turns them into those the input needs.
        pupil.Stage.Stage.Input.Down(neck.ToStage(neck.MiddleOf(1, neck.Hand + 3)));
        Assert.Equal((1, neck.Hand + 3), struck);
    }

    /// <summary>The player hits nine strokes out of ten, on steps from the easiest to the hardest.</summary>
    [Theory]
    [InlineData("chords_training_speed", 125)]
    [InlineData("chords_training_super_speed", 150)]
    public void Average_players_pass_speed_exercises_at_the_raised_tempo(string kind, int tempo)
    {
        // Tries each seventh step with a new pupil, so progress isn't carried along: with 20
        // steps, those at 0, 7 and 14. The loop has no end condition of its own and stops at the
        // check of the count below, which needs a pupil first.
        for (var step = 0; ; step += 7)
        {
            using var pupil = new Pupil { HitRate = .9 };
            var steps = APIClientSingleton.Instance.HJList().Challenges.Where(challenge => challenge.challengeType == kind).ToList();
            if (step >= steps.Count) break;
            pupil.Open(TrainerItem.Of(LearnType.ChordsTraining), steps[step]);
            var notes = pupil.Stage.Stage.Find<NotesController>()!;
            Assert.True(pupil.LearnUntil(() => pupil.Page is LearnGamePage && notes.HasActiveHits(), 200));
            // The limit starts when the first notes can be hit, not when the page appears. The id
            // of the step is the message, since the row of test data doesn't tell which step
            // failed.
            Assert.True(pupil.LearnUntil(() => pupil.Page is not LearnGamePage, TrainerGame.LongestAttempt), steps[step].id);
            Assert.Equal(tempo, notes.RunState.actualGameSpeedPercentage);
            // The saved value is 100 at a tempo of 125 as well as 150, so it measures the success
            // at the demanded speed, not the tempo itself.
            Assert.Equal(100, VadPlayerPrefs.GetAnnotationScoreNew(notes.Setup.Piece.Id, false).spd);
        }
    }

    /// <summary>
    /// With four strokes out of ten, the pupil makes some progress but doesn't pass, so the
    /// exercise ends by its time.
    /// </summary>
    [Theory]
    [InlineData(LearnType.ScalesTraining)]
    [InlineData(LearnType.MelodyRiff)]
    public void An_exercise_that_takes_too_long_ends_with_a_message_and_keeps_its_progress(LearnType type)
    {
        using var pupil = new Pupil { HitRate = .4 };
        pupil.Open(TrainerItem.Of(type));
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnGamePage, 300));
        // Kept now, because the score is looked up by it after the training has been left.
        var id = pupil.Stage.Stage.Find<NotesController>()!.Setup.Piece.Id;
        Assert.True(pupil.LearnUntil(() => pupil.Stage.Stage.FindWords("Time's up") is not null, 600));
        pupil.Leave();
        Assert.True(pupil.Stage.RunUntil(() => VadSceneManager.GetScene(VadScene.GameOverTraining) is not null, 20));
        var results = new TrainingRows(GameInfo.trainingGameOverInfo);
        Assert.False(results.IsDone(results.Rows[0]));
        Assert.EndsWith("%", results.WayOf(results.Rows[0]));
        // Builds the table of the whole trainer from what is saved. Its row for this exercise must
        // show the same progress as the results, which proves that the percentage was stored and
        // not only displayed.
        var all = new TrainingRows(TrainingTable.Of(results.Trainer, GameMode.Normal));
        Assert.Equal(results.WayOf(results.Rows[0]), all.WayOf(all.Rows.First(row => row.challengeParentAnnotationId == results.Rows[0].challengeParentAnnotationId)));
        // More than nothing, but not complete.
        Assert.InRange(VadPlayerPrefs.GetPlayScore(id), 1, 99);
    }

    /// <summary>
    /// Two exercises may pass by without a player. When the third has become the current one, the
    /// training must pause, and after the pause a playing pupil must reach a new exercise.
    /// </summary>
    [Theory]
    [InlineData(LearnType.MelodyRiff, GameMode.Normal)]
    [InlineData(LearnType.MelodyRiff, GameMode.PlayByEar)]
    [InlineData(LearnType.ArpeggioIntervals, GameMode.Improvise)]
    public void A_training_that_nobody_plays_pauses_before_the_third_exercise_and_goes_on_properly(LearnType type, GameMode mode)
    {
        using var pupil = new Pupil();
        VadPlayerPrefs.SetHasSeenRiffSlides(true);
        VadPlayerPrefs.SetHasSeenRiffPlayByEarSlides(true);
        VadPlayerPrefs.SetHasSeenMelodyImproviseSlides(true);
        pupil.Open(TrainerItem.Of(type), mode: mode);
        var exercises = new HashSet<string>();
        Assert.True(pupil.Stage.RunUntil(() =>
        {
            // The third exercise is already the current one when the pause comes, so its Id is in
            // the set, too. That is why three are expected although only two have run.
            exercises.Add(pupil.Trainer!.Exercise.Id);
            return pupil.Stage.Stage.FindWords("Resume") is { IsShown: true };
        }, 3000));
        Assert.Equal(3, exercises.Count);

        pupil.Stage.Press(Key.Escape);
        // Waits for an Id outside the set, so the paused exercise itself can't satisfy the
        // condition.
        Assert.True(pupil.LearnUntil(() => !exercises.Contains(pupil.Trainer!.Exercise.Id), 200));
    }

    /// <summary>
    /// One note a minute for ten minutes, then silence until the message about the daily goal
    /// appears. The progress has to stay in a middle range: each note earns a while of playing
    /// time, but not the whole minute.
    /// </summary>
    [Fact]
    public void Improvising_counts_toward_the_daily_goal_only_while_the_player_plays()
    {
        using var pupil = new Pupil();
        VadPlayerPrefs.SetHasSeenMelodyImproviseSlides(true);
        pupil.Open(TrainerItem.Of(LearnType.ArpeggioIntervals), mode: GameMode.Improvise);
        for (var minute = 0; minute < 10; minute++)
        {
            pupil.Play(57);
            pupil.Stage.Run(60);
        }
        // The player has put the guitar away. In the end, the band stops, too.
        Assert.True(pupil.Stage.RunUntil(() => pupil.Stage.Stage.FindWords("Daily goal completed!") is not null, 800));
        pupil.Leave();
        Assert.True(pupil.Stage.RunUntil(() => VadSceneManager.GetScene(VadScene.GameOverTraining) is not null, 20));
        Assert.InRange(VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0), 160, 230);
    }

    [Fact]
    public void Notifications_appear_between_exercises()
    {
        using var pupil = new Pupil();
        pupil.Open(TrainerItem.Of(LearnType.MelodyRiff));
        var first = pupil.Trainer!.Exercise.Id;
        // Sets the play time to just what the daily goal takes, so that it is reached at the next
        // transition. With a goal of 50 points and 20 units of time for each, that would be 1000.
        GameInfo.totalPlayTimeForStats = VadPlayerPrefs.dailyGoalXP * VadPlayerPrefs.GetUserTimePerXP();
        Assert.True(pupil.LearnUntil(() => pupil.Stage.Stage.Find<EndOfRun>()!.isShowingTransitionNotifications, 300));
        Assert.True(pupil.Stage.RunUntil(() => pupil.Stage.Stage.FindWords("Daily goal completed!") is not null, 2));
        // The notification must not hold up the training: the next exercise has to start by
        // itself.
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnGamePage && pupil.Trainer.Exercise.Id != first, 20));

        // If the player puts the guitar away, more exercises come, but earn nothing.
        var (second, earned) = (pupil.Trainer.Exercise.Id, VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0));
        // RunUntil, because nobody plays the second exercise. The change to a third one shows that
        // it ran to its end, and the progress must still be the one read before it.
        Assert.True(pupil.Stage.RunUntil(() => pupil.Page is LearnGamePage && pupil.Trainer.Exercise.Id != second, 400));
        Assert.Equal(earned, VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0));
    }

    /// <summary>
    /// Nobody plays here, so the limits follow the page's own clock: the countdown has to reach 50
    /// within 52 seconds, and the notes are shown at most 55 seconds later.
    /// </summary>
    [Fact]
    public void Playing_by_ear_shows_the_remaining_time_and_then_the_notes_long_enough_to_try_them()
    {
        using var pupil = new Pupil();
        VadPlayerPrefs.SetHasSeenRiffPlayByEarSlides(true);
        pupil.Open(TrainerItem.Of(LearnType.MelodyRiffByEar), mode: GameMode.PlayByEar);
        Assert.True(pupil.Stage.RunUntil(() => pupil.Stage.Stage.FindWords("50") is not null, 52));
        Assert.True(pupil.Stage.RunUntil(() => pupil.Stage.Stage.FindWords("Time's up. Here are the notes: try them out.") is not null, 55));
        // The countdown must be gone once the notes are shown, instead of standing at zero.
        Assert.Null(pupil.Stage.Stage.FindWords("0"));

        var exercise = pupil.Trainer!.Exercise.Id;
        // False means that the full 48 seconds went by on the same page. With the next check, the
        // notes stay for 48 to 58 seconds before another exercise comes.
        Assert.False(pupil.Stage.RunUntil(() => pupil.Page is not LearnGamePage, 48));
        Assert.True(pupil.Stage.RunUntil(() => pupil.Trainer.Exercise.Id != exercise, 10));
    }

    /// <summary>
    /// The advice depends on how the training was opened: from the list of trainers, the exercise
    /// is found in the results; as a step of the course, it comes again. The third row expects
    /// neither.
    /// </summary>
    [Theory]
    [InlineData(LearnType.MelodyRiff, false, "You'll find this exercise in the results")]
    [InlineData(LearnType.MelodyRiff, true, "You'll get this exercise again")]
    [InlineData(LearnType.ArpeggioIntervals, false, null)]
    public void A_player_whose_time_is_up_is_told_where_to_try_again(LearnType type, bool isOnCourse, string? help)
    {
        using var pupil = new Pupil { HitRate = .2 };
        VadPlayerPrefs.SetHasSeenRiffSlides(true);
        var step = APIClientSingleton.Instance.HJList().Challenges.First(challenge => challenge.learn is { learnType: LearnType.MelodyRiff });
        pupil.Open(TrainerItem.Of(type), isOnCourse ? step : null);
        Assert.True(pupil.LearnUntil(() => pupil.Stage.Stage.FindWords("Time's up") is not null, 300));
        string[] helps = ["You'll find this exercise in the results", "You'll get this exercise again"];
        // Gives the first of the two sentences that is on the stage, or null if there is none,
        // which is what the row without help expects.
        Assert.Equal(help, helps.FirstOrDefault(words => pupil.Stage.Stage.FindWords(words) is not null));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_results_lead_on_to_the_course_or_to_another_training(bool trainsAgain)
    {
        using var pupil = new Pupil();
        pupil.Open(TrainerItem.Of(LearnType.EarTraining));
        // Two rows are needed, because the second one is chosen below by its index 1.
        Assert.True(pupil.LearnUntil(() => pupil.Trainer!.Results.Rows.Count == 2, 200));
        pupil.Leave();
        Assert.True(pupil.Stage.RunUntil(() => VadSceneManager.GetScene(VadScene.GameOverTraining) is not null, 20));
        pupil.Stage.Run(1);
        if (trainsAgain) pupil.Stage.Click(GameInfo.trainingGameOverInfo.tableCellInfos[1].challengeName);
        // Enter follows the proposal of the results. Without a click that is the course; after the
        // click it is the chosen exercise.
        pupil.Stage.Press(Key.Enter);
        Assert.True(pupil.Stage.RunUntil(() => VadSceneManager.GetScene(VadScene.GameOverTraining) is null, 20));
        Assert.Equal(!trainsAgain, NavigationInfo.LetsGoAutoStart);
        // The new training must consist of the chosen exercise alone.
        if (trainsAgain) Assert.Equal([GameInfo.trainingGameOverInfo.tableCellInfos[1].challengeParentAnnotationId], GameInfo.learn!.challengeIds);
    }

    [Fact]
    public void The_neck_hides_the_note_that_is_to_be_found_by_ear()
    {
        using var pupil = new Pupil();
        VadPlayerPrefs.SetHasSeenEarSlides(true);
        pupil.Open(TrainerItem.Of(LearnType.EarTraining));
        // After .3 seconds the question is still sounding, so a mark on the neck would give the
        // answer away. A second later the player may answer, and the marks are back.
        pupil.Stage.Run(.3);
        var neck = pupil.Page!.Find<LearnGuitarArea>()!;
        Assert.Empty(neck.Picture.Marks);
        pupil.Stage.Run(1);
        Assert.NotEmpty(neck.Picture.Marks);

        // Several times, because the same note may be asked again.
        for (var round = 0; round < 8; round++)
        {
            // A found note is marked as heard for a moment. Then .6 seconds later the next
            // question is being asked, and the neck must be empty again.
            Assert.True(pupil.LearnUntil(() => neck.Picture.Marks.Any(mark => mark.Look == MarkLook.Heard), 3));
            pupil.Stage.Run(.6);
            Assert.Empty(neck.Picture.Marks);
        }
    }

    /// <summary>
    /// Plays one wrong note, a semitone above the first of the chord, and expects the advice at
    /// once. It has to disappear when the chord is finally played.
    /// </summary>
    [Fact]
    public void A_player_of_another_chord_is_told_what_to_check()
    {
        const string advice = "The chord isn't complete yet. Check your fingers, and play all marked strings.";
        using var pupil = new Pupil();
        pupil.Open(TrainerItem.Of(LearnType.ChordsTraining));
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnInteractivePage { Walk: ChordWalk }, 60));
        pupil.Stage.Run(1);
        var walk = ((LearnInteractivePage)pupil.Page!).Walk!;

        pupil.Play(walk.Current.FirstPitch + 1);
        Assert.NotNull(pupil.Stage.Stage.FindWords(advice));

        Assert.True(pupil.LearnUntil(() => walk.Count > 0, 5));
        Assert.Null(pupil.Stage.Stage.FindWords(advice));
    }

    [Fact]
    public void The_fretboard_trainer_marks_its_notes_without_names_and_says_why_a_note_did_not_count()
    {
        const string advice = "Right, but too late. To move on, find the notes before they light up.";
        using var pupil = new Pupil();
        VadPlayerPrefs.SetHasSeenNotesMemorySlides(true);
        pupil.Open(TrainerItem.Of(LearnType.NotesMemoryTraining));
        // In the first round the trainer behaves differently, so the test waits for a later one.
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnInteractivePage { Walk: NotesMemoryWalk { IsFirstRound: false } }, 20));
        var walk = ((LearnInteractivePage)pupil.Page!).Walk!;
        pupil.Stage.Run(1);
        var marks = pupil.Page.Find<LearnGuitarArea>()!.Picture.Marks;
        // Compares string and fret of the steps with those of the marks. Both sides are sorted,
        // because only the places matter and not their order, but a missing or additional mark
        // fails.
        Assert.Equal(walk.Steps.Select(step => (step.Notes[0].stringNumber, step.Notes[0].fret)).Order(), marks.Select(mark => (mark.String, mark.Fret)).Order());
        Assert.All(marks, mark => Assert.Equal(("", MarkLook.Part), (mark.Text, mark.Look)));

        const string other = "That's a different note. The right one is among the marked ones.";
        // Twelve semitones higher is the same note name in another octave, which is still a
        // different note for this trainer.
        pupil.Play(walk.Current.FirstPitch + 12);
        Assert.NotNull(pupil.Stage.Stage.FindWords(other));
        // Once the note lights up, the player sees which one it is.
        pupil.Stage.Run(2.5);
        Assert.Null(pupil.Stage.Stage.FindWords(other));
        pupil.Play(walk.Current.FirstPitch + 12);
        Assert.Null(pupil.Stage.Stage.FindWords(other));

        // Waiting 2.5 seconds before each find makes it late. The advice must be absent before the
        // first, second and third late find and present after the third, so two aren't enough.
        for (var late = 1; late <= 3; late++)
        {
            Assert.Null(pupil.Stage.Stage.FindWords(advice));
            pupil.Stage.Run(2.5);
            FindNote();
        }
        Assert.NotNull(pupil.Stage.Stage.FindWords(advice));
        // Only one second this time, so the note is found before it lights up, and a single find
        // in time removes the advice.
        pupil.Stage.Run(1);
        FindNote();
        Assert.Null(pupil.Stage.Stage.FindWords(advice));

        void FindNote()
        {
            // The count is taken first, because the walk goes on to another note as soon as this
            // one is found. Late finds raise it as well.
            var count = walk.Count;
            Assert.True(pupil.LearnUntil(() => walk.Count > count, 1));
        }
    }

    [Fact]
    public void A_click_on_the_ear_plays_a_sound()
    {
        using var pupil = new Pupil();
        var speakers = new SilentAudioOutput { Played = [] };
        Device.Audio = speakers;
        // Shows the page in a scene of its own, without a training around it.
        pupil.Stage.Stage.Scenes.Add(new Scene { Children = [new LearnStaticInfoPage(new LearnSlideStaticInfo { imagePngPath = "/ear_3.png" })] });
        pupil.Stage.Run(.2);
        pupil.Stage.Click("Ear");
        pupil.Stage.Run(.2);
        Assert.Contains(speakers.Played, sound => sound.Clip.Name.Contains("guitar/52"));
    }

    /// <summary>
    /// Three seconds on an introductory page must not count, two found notes must show in the
    /// results at once, and a pause must not add to the time.
    /// </summary>
    [Fact]
    public void Time_counts_from_the_first_exercise_on_and_notes_count_as_they_are_played()
    {
        using var pupil = new Pupil();
        pupil.Open(TrainerItem.Of(LearnType.EarTraining));
        pupil.Stage.Run(3);
        Assert.IsType<LearnStaticInfoPage>(pupil.Page);
        Assert.Equal(0, pupil.Trainer!.Seconds);

        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnInteractivePage { Walk.Count: 2 }, 60));
        Assert.Equal(2, pupil.Trainer.Results.PlayCount);
        // A pause doesn't count.
        pupil.Stage.Press(Key.Escape);
        pupil.Stage.Run(20);
        // The pause alone lasted 20 seconds, so the upper limit of 10 would be broken if it
        // counted.
        Assert.InRange(pupil.Trainer.Seconds, 1, 10);
    }

    [Theory]
    [InlineData(LearnType.EarTraining)]
    [InlineData(LearnType.MelodyRiff)]
    public void Leaving_during_the_first_exercise_still_earns_its_time_and_shows_results(LearnType type)
    {
        using var pupil = new Pupil();
        pupil.Open(TrainerItem.Of(type));
        // Ear training has gone far enough after five notes, a riff when its goal begins to grow.
        // The right side is evaluated in ear training, too, so the controller must exist there
        // even though no game is shown.
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnInteractivePage { Walk.Count: 5 } || pupil.Stage.Stage.Find<GameController>()!.Screen.Goal.IsGrowing, 60));
        pupil.Stage.Run(15);
        pupil.Leave();
        Assert.True(pupil.Stage.RunUntil(() => VadSceneManager.GetScene(VadScene.GameOverTraining) is not null, 20));
        Assert.InRange(VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0), 1, 20);
        // Single also checks that there is just one row. The exercise was left halfway, so it must
        // not be completed.
        Assert.False(Assert.Single(GameInfo.trainingGameOverInfo.tableCellInfos).completed);
        Assert.NotEqual(0, GameInfo.trainingGameOverInfo.resultCellInfo.playCount);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Improvising_cannot_fail_and_earns_its_time(bool goesOn)
    {
        using var pupil = new Pupil();
        VadPlayerPrefs.SetHasSeenMelodyImproviseSlides(true);
        pupil.Open(TrainerItem.Of(LearnType.ArpeggioIntervals), mode: GameMode.Improvise);
        Assert.IsType<LearnImprovisePage>(pupil.Page);
        pupil.Play(57);
        // Pitch 57 is an A, and its name appears on the mark. The 69 seconds that follow are
        // silent, so the mark must be gone by the end.
        Assert.Contains(pupil.Page!.Find<LearnGuitarArea>()!.Picture.Marks, mark => mark is { Look: MarkLook.Heard, Text: "A" });
        pupil.Stage.Run(69);
        Assert.DoesNotContain(pupil.Page!.Find<LearnGuitarArea>()!.Picture.Marks, mark => mark.Look == MarkLook.Heard);
        // Going on to the next exercise before leaving must not change the result of the first
        // one.
        if (goesOn) pupil.Stage.Click("Next");
        pupil.Leave();
        Assert.True(pupil.Stage.RunUntil(() => VadSceneManager.GetScene(VadScene.GameOverTraining) is not null, 20));
        var results = new TrainingRows(GameInfo.trainingGameOverInfo);
        Assert.Equal("", results.Sum);
        // Improvising shows a time instead of a percentage. After 69 seconds it begins with one
        // minute, about 1:09; only the minute is compared, because a few frames more or less don't
        // matter.
        Assert.StartsWith("1:", results.WayOf(results.Rows[0]));
        Assert.InRange(VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0), 1, 20);
    }

    [Fact]
    public void Learning_the_notes_does_not_count_as_improvising()
    {
        using var pupil = new Pupil();
        VadPlayerPrefs.SetHasSeenMelodyImproviseSlides(true);
        pupil.Open(TrainerItem.Of(LearnType.MelodyImprovise));
        // Two notes are played first, because a training without a note has no results to look at.
        Assert.True(pupil.LearnUntil(() => pupil.Trainer!.Results.PlayCount == 2, 10));
        pupil.Stage.Run(20);
        pupil.Leave();
        Assert.True(pupil.Stage.RunUntil(() => VadSceneManager.GetScene(VadScene.GameOverTraining) is not null, 20));
        Assert.Equal(0, Assert.Single(GameInfo.trainingGameOverInfo.tableCellInfos).improviseSeconds);
    }

    /// <summary>
    /// The riff runs to its end without a player and the next one begins. Neither the daily goal
    /// nor the score of the first riff may change.
    /// </summary>
    [Fact]
    public void A_riff_that_runs_without_playing_earns_nothing()
    {
        using var pupil = new Pupil();
        VadPlayerPrefs.SetHasSeenRiffSlides(true);
        pupil.Open(TrainerItem.Of(LearnType.MelodyRiff));
        var first = pupil.Trainer!.Exercise.Id;
        Assert.True(pupil.Stage.RunUntil(() => pupil.Trainer!.Exercise.Id != first, 200));
        pupil.Leave();
        pupil.Stage.Run(10);
        Assert.Equal(0, VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0));
        Assert.Equal(0, VadPlayerPrefs.GetPracticeScore(first));
    }

    /// <summary>
    /// Without a single note there is nothing to show, so five seconds after leaving, the scene
    /// with the results must not exist.
    /// </summary>
    [Theory]
    [InlineData(LearnType.ScalesTraining, GameMode.Normal)]
    [InlineData(LearnType.ArpeggioIntervals, GameMode.Improvise)]
    public void Leaving_a_training_without_a_note_leads_back_to_the_menu(LearnType type, GameMode mode)
    {
        using var pupil = new Pupil();
        VadPlayerPrefs.SetHasSeenMelodyImproviseSlides(true);
        pupil.Open(TrainerItem.Of(type), mode: mode);
        pupil.Stage.Run(5);
        pupil.Leave();
        pupil.Stage.Run(5);
        Assert.Null(VadSceneManager.GetScene(VadScene.GameOverTraining));
    }

    /// <summary>
    /// The last value tells whether the player's turn comes without a click. By ear, it must not
    /// come within 20 seconds, and only “Go” begins it.
    /// </summary>
    [Theory]
    [InlineData(LearnType.MelodyRiff, GameMode.Normal, true)]
    [InlineData(LearnType.MelodyRiff, GameMode.Memory, true)]
    [InlineData(LearnType.MelodyRiff, GameMode.PlayByEar, false)]
    public void A_riff_is_demonstrated_first(LearnType type, GameMode mode, bool goesOnByItself)
    {
        using var pupil = new Pupil();
        VadPlayerPrefs.SetHasSeenRiffSlides(true);
        VadPlayerPrefs.SetHasSeenRiffPlayByEarSlides(true);
        pupil.Open(TrainerItem.Of(type), mode: mode);
        var notes = pupil.Stage.Stage.Find<NotesController>()!;
        pupil.Stage.Run(2);
        Assert.True(notes.RunState.isShowingPrehear);
        // A player who looks for the notes by ear may take as long as needed.
        Assert.Equal(goesOnByItself, pupil.Stage.RunUntil(() => notes.HasActiveHits(), 20));
        if (!goesOnByItself) pupil.Stage.Click("Go");
        Assert.True(pupil.Stage.RunUntil(() => notes.HasActiveHits(), 2));
        pupil.Stage.Run(1);

        // From the middle of the player's turn, the demonstration must start again, and three
        // seconds later it must still be running instead of having only flashed up.
        pupil.Stage.Click("Listen again");
        Assert.True(pupil.Stage.RunUntil(() => notes.RunState.isShowingPrehear, 2));
        pupil.Stage.Run(3);
        Assert.True(notes.RunState.isShowingPrehear);
    }

    /// <summary>The note itself stays hidden.</summary>
    [Theory]
    [InlineData(Instrument.Guitar, false)]
    [InlineData(Instrument.Guitar, true)]
    [InlineData(Instrument.Piano, false)]
    [InlineData(Instrument.Piano, true)]
    public void A_note_missed_by_ear_turns_the_play_line_red(Instrument instrument, bool isVirtual)
    {
        using var pupil = new Pupil(instrument, isVirtual);
        VadPlayerPrefs.SetHasSeenRiffPlayByEarSlides(true);
        pupil.Open(TrainerItem.Of(LearnType.MelodyRiff), mode: GameMode.PlayByEar);
        var notes = pupil.Stage.Stage.Find<NotesController>()!;
        pupil.Stage.Run(2);
        pupil.Stage.Click("Go");
        // The picture to compare with, taken before a note can be missed.
        using var before = pupil.Stage.Render();
        Assert.True(pupil.Stage.RunUntil(() => notes.State.Notes.All.ToArray().Any(static note => note.state == NoteView.NoteState.Miss), 20));
        using var after = pupil.Stage.Render();
        // Compares both pictures point by point and counts those whose red has risen by more than
        // 50. The lower limit demands a visible line, the upper one rules out that the whole
        // screen turned red.
        Assert.InRange(after.Pixels.Zip(before.Pixels).Count(static pixel => pixel.First.Red > pixel.Second.Red + 50), 15000, 100000);
    }

    [Theory]
    [InlineData(GameMode.Memory)]
    [InlineData(GameMode.PlayByEar)]
    public void A_player_who_does_not_know_the_notes_is_advised_to_listen_again(GameMode mode)
    {
        using var pupil = new Pupil();
        VadPlayerPrefs.SetHasSeenRiffSlides(true);
        VadPlayerPrefs.SetHasSeenRiffPlayByEarSlides(true);
        pupil.Open(TrainerItem.Of(LearnType.MelodyRiff), mode: mode);
        // Skips the demonstration, so the player begins without having heard the notes.
        pupil.Stage.Click("Go");
        var notes = pupil.Stage.Stage.Find<NotesController>()!;
        Assert.True(pupil.Stage.RunUntil(() => notes.HasActiveHits(), 5));
        var bar = pupil.Stage.Stage.Find<GamePreahearSongOverlay>()!;
        // Notes played later than this moment belong to the player's own attempt and not to the
        // demonstration.
        var begin = VadGameTime.TimeWithoutPause();
        var hasMissed = false;
        Assert.True(pupil.Stage.RunUntil(() =>
        {
            var isTold = bar.Find<VoiceLine>() is { IsActive: true } line && line.Children[0].Words == "To hear the notes again, press “Listen again”.";
            Assert.True(!isTold || hasMissed, "He has not begun yet");
            // Updated only after the check above, so the advice must not appear before a frame in
            // which a note's time had already passed. The check runs in each frame, so advice that
            // comes too early fails at once.
            hasMissed |= notes.RunState.lastNotePlayTime > begin;
            return isTold;
        }, 25));
    }

    [Fact]
    public void A_speed_chosen_by_the_player_applies_to_the_next_exercises()
    {
        using var pupil = new Pupil();
        pupil.Open(TrainerItem.Of(LearnType.ScalesTraining));
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnGamePage, 300));
        var notes = pupil.Stage.Stage.Find<NotesController>()!;
        Assert.Equal(60, notes.Setup.StartTempo);
        // Calls the handler of the pause menu directly, without opening the menu.
        pupil.Stage.Stage.Find<GameController>()!.PauseMenuDidChangeGameSpeed(90);

        // The present game page has to be left first. Otherwise the next condition would be true
        // at once, and the tempo of the same exercise would be read.
        Assert.True(pupil.LearnUntil(() => pupil.Page is not LearnGamePage, 300));
        Assert.True(pupil.LearnUntil(() => pupil.Page is LearnGamePage, 300));
        Assert.Equal(90, notes.Setup.StartTempo);
    }

    [Fact]
    public void The_chords_for_improvising_match_the_band()
    {
        using var pupil = new Pupil();
        VadPlayerPrefs.SetHasSeenRhythmImproviseSlides(true);
        pupil.Open(TrainerItem.Of(LearnType.ChordIntervals), mode: GameMode.Improvise);
        var neck = pupil.Page!.Find<LearnGuitarArea>()!;
        var (roots, last) = (new HashSet<string>(), "");
        (int, int)[] next = [];
        // Looks at the neck once a second. When the root has changed since the last look, its
        // places must be those that were marked as next a second ago. If none were marked, there
        // is nothing to compare.
        for (var second = 0; second < 12; second++)
        {
            // The mark is the root of the chord, and its name is shown above.
            var places = neck.Picture.Marks.ToLookup(mark => mark.Look != MarkLook.Part, mark => (mark.String, mark.Fret));
            var root = string.Join(" ", neck.Picture.Marks.Where(mark => mark.Look != MarkLook.Part).Select(mark => mark.Text));
            // The next chord was shown before, if it is near.
            if (next.Length > 0 && root != last) Assert.Equal(next, places[true]);
            (last, next) = (root, [.. places[false]]);
            // The row shows several chords, and the one in the largest type is the present one.
            Assert.Equal(root, pupil.Page!.Find<ChordRow>()!.Children.OfType<Label>().MaxBy(name => name.Style.Size)!.Text);
            roots.Add(root);
            pupil.Stage.Run(1);
        }
        // Twelve seconds must bring at least one change of chord, or the comparison above would
        // never have been made.
        Assert.InRange(roots.Count, 2, 4);
    }

    /// <summary>The longest challenge of each kind and mode.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_challenge_continues_where_the_player_left_until_everything_is_passed(bool isVirtual)
    {
        using var pupil = new Pupil(isVirtual: isVirtual);
        LearnControllerData.trimTrainingAnnotationsForGuitarMode(Items.Shipped);
        // Groups the challenges that have a trainer by type, and takes from each group the one
        // with the most exercises and levels together.
        foreach (var challenge in APIClientSingleton.Instance.HJList().Challenges.Where(challenge => challenge.learn is { Trainer: not null }).GroupBy(challenge => challenge.challengeType)
            .Select(alike => alike.MaxBy(challenge => challenge.learn!.challengeIds.Length + challenge.learn.levels.Length)!).ToList())
        {
            var trainer = challenge.learn!.Trainer!.In(challenge.Mode);
            var trained = new List<string>();
            // The player leaves after every two exercises.
            for (var visits = 0; !challenge.IsCompleted(); visits++)
            {
                // Stops a challenge whose progress isn't saved, which would otherwise repeat its
                // first exercises endlessly.
                Assert.True(visits < 100, challenge.id + " never ends");
                // Each visit has a new run, so what was passed before can only come from the saved
                // progress. The fixed seed makes the choice of exercises repeatable.
                var run = new TrainerRun(challenge.ToTrain(trainer), challenge.Mode, new Random(1));
                // NextSlides leads to the next exercise, so it must be called before Exercise is
                // read. A challenge of five exercises takes three visits: two, two and one.
                for (var i = 0; i < 2 && run.NextSlides().Count > 0; i++)
                {
                    trained.Add(run.Exercise.Id);
                    run.Finish(isPassed: true);
                }
            }
            // A fixed list must be trained in its order, with nothing left out or repeated between
            // the visits. Progressions are chosen on the way, so only the number of different ones
            // is checked.
            if (!trainer.IsProgression) Assert.Equal(challenge.learn.challengeIds, trained);
            else Assert.Equal(challenge.learn.levels.Length * TrainerLevels.ProgressionsOfLevel, trained.Distinct().Count());
        }
    }
}
