/*
 * Plays through exercises with TrainerRun and ExerciseChoice and checks what they offer next, at
 * which level, and what then counts as completed. A round asks for the next exercise, reads its id
 * or level, and reports the result with Finish, which the following choice builds on. Open puts
 * the instrument and the shipped items into static state, and is called again after a Restart of
 * the installation. Scores and levels are then read back through TrainerLevels and the training
 * tables. The random generators have fixed seeds, so a failing sequence can be repeated.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Lessons;
using Quenta.Tests.Content;

namespace Quenta.Tests.Lessons;

/// <summary>The trainers with the shipped exercises, and players who improve, stay the same, or fail.</summary>
public sealed class TrainerTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so no two cases share an
    /// installation.
    /// </summary>
    private readonly Installation _installation = new();

    /// <summary>
    /// The exercise lists in LearnControllerData are static and outlast a test, so they are trimmed
    /// once more after the installation is gone.
    /// </summary>
    public void Dispose()
    {
        _installation.Dispose();
        LearnControllerData.trimTrainingAnnotationsForGuitarMode(Items.Shipped);
    }

    /// <summary>
    /// The first number is the expected level, the others are the completed exercises of levels 1,
    /// 2, 3 and so on. Three at level 3 give level 3 even with nothing below, but two give only 2,
    /// and a single one at level 9 gives 5.
    /// </summary>
    [Theory]
    [InlineData(3, 0, 0, 3)]
    [InlineData(2, 0, 0, 2)]
    [InlineData(1, 0, 1)]
    [InlineData(5, 0, 0, 0, 0, 0, 0, 0, 0, 1)]
    [InlineData(6, 0, 0, 0, 0, 0, 5)]
    [InlineData(0, 0, 0)]
    public void Exercises_count_for_their_level_and_those_below(int level, params int[] completed) => Assert.Equal(level, TrainerLevels.Reached(completed));

    /// <summary>
    /// Chords start at 60 percent of a target of 100 or 125, but at 100 for a target of 150, and
    /// the stroke level rises from 3 to 5. Scales stay at 60 with level 0 even for a target of 125.
    /// </summary>
    [Theory]
    [InlineData(LearnType.ChordsTraining, 100, 60, 3)]
    [InlineData(LearnType.ChordsTraining, 125, 75, 4)]
    [InlineData(LearnType.ChordsTraining, 150, 100, 5)]
    [InlineData(LearnType.ScalesTraining, 125, 60, 0)]
    public void A_game_at_speed_starts_faster_and_has_harder_strokes(LearnType type, int target, int start, int strokes)
    {
        Open(isVirtual: false);
        var setup = SetUp(isOnScreen: false);
        // With the instrument on screen the start tempo is 100, whatever the target.
        Assert.Equal((start, strokes, 100), (setup.StartTempo, setup.Layout.TrainingLevel, SetUp(isOnScreen: true).StartTempo));

        RunSetup SetUp(bool isOnScreen) => TrainerGame.SetUp(
            new RunSetup { TargetTempo = target, Instrument = new PlayerInstrument(IsOnScreen: isOnScreen) },
            new LearnSlideGame { annotationId = "song.1.annotation.0", difficulty = 2 }, TrainerItem.Of(type));
    }

    /// <summary>
    /// The id of the progression spells out its chords, so that game keeps the name of the song it
    /// was given. The other three take the name of their exercise.
    /// </summary>
    [Theory]
    [InlineData(LearnType.ChordsTraining, "song.2077.annotation.0.drill.0", "E7 Am7")]
    [InlineData(LearnType.ScalesTraining, "song.656.annotation.0.drill.0", "A minor")]
    [InlineData(LearnType.MelodyRiff, "song.2096.annotation.0", "Tin Bounce")]
    [InlineData(LearnType.ChordIntervals, "song.progression_diat_power,m,i,v,iv,-bVII.annotation.0", "Progressions")]
    public void A_game_is_named_after_its_exercise_unless_that_gives_it_away(LearnType type, string exercise, string name)
    {
        Open(isVirtual: false);
        var ways = new RunSetup { Song = new Annotation { DisplyName = "Progressions" } };
        Assert.Equal(name, TrainerGame.SetUp(ways, new LearnSlideGame { annotationId = exercise }, TrainerItem.Of(type)).Song.DisplyName);
    }

    /// <summary>
    /// Both limits are inclusive and both are needed: 119 seconds with a play score of 100 is not
    /// enough, and neither are 120 seconds with 99.
    /// </summary>
    [Theory]
    [InlineData(120, 100, true)]
    [InlineData(119, 100, false)]
    [InlineData(120, 99, false)]
    public void Improvising_counts_after_two_minutes_over_a_piece_that_the_player_can_play(int seconds, int play, bool isCompleted)
    {
        Open(isVirtual: false);
        var trainer = TrainerItem.Of(LearnType.MelodyRiff);
        var exercise = trainer.Levels(GameMode.Improvise).SelectMany(level => level).First();
        // The score is stored directly, so the limits are tested without playing a game.
        VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = exercise, play = play, imp = seconds }, AnnotationScoreType.None);
        Assert.Equal(isCompleted, TrainerLevels.IsCompleted(trainer, exercise, GameMode.Improvise));
    }

    /// <summary>
    /// With an assessment of 6, riffs start at 6, while the two trainers by ear start at 3.
    /// </summary>
    [Theory]
    [InlineData(LearnType.MelodyRiff, 6)]
    [InlineData(LearnType.MelodyRiffByEar, 3)]
    [InlineData(LearnType.EarTraining, 3)]
    public void A_player_with_experience_starts_higher_but_less_so_by_ear(LearnType type, int level)
    {
        Open(isVirtual: false);
        VadPlayerPrefs.SetUserAssessmentLevel(6);
        Assert.Equal(level, new ExerciseChoice(TrainerItem.Of(type), GameMode.Normal, new Random(1)).PlayerLevel);
    }

    /// <summary>
    /// In(mode) comes first because the mode can change the trainer: RhythmRiff in PlayByEar
    /// reports the event for ear training. Chord intervals by ear report two events, and as they
    /// are compared as one text, their order counts too.
    /// </summary>
    [Theory]
    [InlineData(LearnType.RhythmRiff, GameMode.Memory, "start_rhythm_riff_training")]
    [InlineData(LearnType.RhythmRiff, GameMode.PlayByEar, "start_rhythm_riff_ear_training")]
    [InlineData(LearnType.MelodyRiff, GameMode.Improvise, "start_melody_improvise_training")]
    [InlineData(LearnType.ChordIntervals, GameMode.PlayByEar, "start_chord_interval_by_ear_training start_chord_interval_training")]
    [InlineData(LearnType.ArpeggioIntervals, GameMode.Normal, "start_arpeggio_interval_training")]
    public void The_analytics_events_at_the_start_include_the_mode(LearnType type, GameMode mode, string events) =>
        Assert.Equal(events, string.Join(' ', TrainerItem.Of(type).In(mode).EventsIn(mode)));

    /// <summary>
    /// Pairs each trainer with the modes to test, once for a real and once for a virtual guitar: 18
    /// pairs give 36 cases. MemberData needs a public static member.
    /// </summary>
    public static TheoryData<LearnType, GameMode, bool> Trainers()
    {
        var data = new TheoryData<LearnType, GameMode, bool>();
        // A collection expression has no type of its own, so foreach needs the cast.
        foreach (var isVirtual in (bool[])[false, true])
            foreach (var (type, modes) in ((LearnType, GameMode[])[])
            [
                (LearnType.ChordsTraining, [GameMode.Normal]), (LearnType.ScalesTraining, [GameMode.Normal]), (LearnType.EarTraining, [GameMode.Normal]),
                (LearnType.NotesMemoryTraining, [GameMode.Normal, GameMode.Intervals]),
                (LearnType.RhythmRiff, [GameMode.Normal, GameMode.Memory]), (LearnType.MelodyRiff, [GameMode.Normal, GameMode.Memory]),
                (LearnType.RhythmRiffByEar, [GameMode.PlayByEar]), (LearnType.MelodyRiffByEar, [GameMode.PlayByEar]),
                (LearnType.RhythmImprovise, [GameMode.Improvise]), (LearnType.MelodyImprovise, [GameMode.Improvise]),
                (LearnType.ChordIntervals, [GameMode.Normal, GameMode.PlayByEar, GameMode.Improvise]), (LearnType.ArpeggioIntervals, [GameMode.Normal, GameMode.Memory]),
            ])
                foreach (var mode in modes)
                    data.Add(type, mode, isVirtual);
        return data;
    }

    [Theory, MemberData(nameof(Trainers))]
    public void The_level_follows_the_player_over_weeks(LearnType type, GameMode mode, bool isVirtual)
    {
        Open(isVirtual);
        GameInfo.Choose(new Choice { Mode = mode });
        var good = new Trainee(type, mode, seed: 1);
        // Two weeks of ten exercises make 140 rounds, and each day begins with a new run.
        for (var day = 0; day < 14; day++) good.Train(exercises: 10, canPlay: _ => true);
        // For improvising, the level doesn't rise.
        Assert.True(good.Highest >= 6 || mode == GameMode.Improvise, $"A perfect player came to level {good.Highest} only");

        _installation.Restart();
        Open(isVirtual);
        var middling = new Trainee(type, mode, seed: 2);
        // This player passes up to level 4 and fails above it, so the level should swing around 4.
        // Only the last exercise is checked, hence the margin of two on either side.
        for (var day = 0; day < 14; day++) middling.Train(exercises: 10, canPlay: level => level <= 4);
        Assert.True(middling.Latest is >= 2 and <= 6, $"A player of level 4 trains at level {middling.Latest}");

        // This player has claimed to be good, but isn't.
        VadPlayerPrefs.SetUserAssessmentLevel(6);
        _installation.Restart();
        Open(isVirtual);
        var failing = new Trainee(type, mode, seed: 3);
        // Thirty failures within a single run must be enough to bring the level down to 3 or
        // lower.
        failing.Train(exercises: 30, canPlay: _ => false);
        Assert.True(failing.Latest <= 3, $"Who fails at everything is still at level {failing.Latest}");
    }

    [Fact]
    public void Improvising_starts_at_the_level_of_the_player_with_known_pieces()
    {
        Open(isVirtual: false);
        // The last five pieces of level 4, as the index starts at 0. With a play score of 100 they
        // count as pieces the player can play.
        var known = TrainerItem.Of(LearnType.MelodyRiff).Levels(GameMode.Normal)[3][^5..];
        foreach (var riff in known) VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = riff, play = 100 }, AnnotationScoreType.None);
        var choice = new ExerciseChoice(TrainerItem.Of(LearnType.MelodyImprovise), GameMode.Improvise, new Random(1));
        var offered = new HashSet<string>();
        for (var i = 0; i < known.Length; i++)
        {
            choice.Next();
            offered.Add(choice.Id);
            choice.Finish(isPassed: true);
        }
        // Five rounds must yield exactly these five, so none is offered twice and no unknown piece
        // slips in. Sorting both sides leaves the order open.
        Assert.Equal(known.Order(), offered.Order());
    }

    /// <summary>All easy rhythms have the same two chords.</summary>
    [Fact]
    public void Improvising_brings_new_chords_after_the_pieces_of_a_level()
    {
        Open(isVirtual: false);
        var run = new TrainerRun(new Learn { learnType = LearnType.RhythmImprovise }, GameMode.Improvise, new Random(1));
        var pieces = new HashSet<string>();
        for (var i = 0; i < 6; i++)
        {
            run.NextSlides();
            // Add returns false for a piece that has already been played, so a repeat fails here.
            Assert.True(pieces.Add(run.Exercise.Id));
            run.Finish(isPassed: true);
        }
        // Six passes in a row must be enough to reach level 3.
        Assert.Equal(3, run.Exercise.Level);
    }

    [Theory]
    [InlineData(GameMode.Normal)]
    [InlineData(GameMode.Intervals)]
    public void The_fretboard_trainer_asks_for_other_notes_each_time(GameMode mode)
    {
        var trainer = TrainerItem.Of(LearnType.NotesMemoryTraining);
        var choice = new ExerciseChoice(trainer, mode, new Random(1));
        var notes = new HashSet<string>();
        // Every round either adds a new name or fails, so the loop ends after 30 rounds at most.
        // Names are compared rather than ids, because two ids with the same name would look like a
        // repeat to the player.
        while (notes.Count < 30)
        {
            Assert.True(choice.Next());
            Assert.True(notes.Add(trainer.NameOf(choice.Id, mode)));
            choice.Finish(isPassed: true);
        }
    }

    [Fact]
    public void Requested_exercises_continue_until_all_are_passed()
    {
        Open(isVirtual: false);
        var wanted = LearnControllerData.earTrainingLevelAnnotations[2][..3];
        var choice = new ExerciseChoice(TrainerItem.Of(LearnType.EarTraining), GameMode.Normal, new Random(1)) { Wanted = wanted };
        // Three exercises take four rounds, because the one that is failed first has to come back.
        // IsDone must stay false until the last of them is passed.
        foreach (var isPassed in (bool[])[false, true, true, true])
        {
            Assert.False(choice.IsDone);
            Assert.True(choice.Next());
            choice.Finish(isPassed);
        }
        Assert.True(choice.IsDone);
    }

    [Fact]
    public void Failed_exercises_are_listed_for_another_try()
    {
        Open(isVirtual: false);
        var run = new TrainerRun(new Learn { learnType = LearnType.MelodyRiff }, GameMode.Normal, new Random(1));
        foreach (var isPassed in (bool[])[true, false])
        {
            run.NextSlides();
            run.Finish(isPassed);
        }
        var rows = new TrainingRows(run.Results.Sum(seconds: 60));
        // The rows keep the order of play, with the passed exercise first and the failed one
        // second.
        Assert.Equal([true, false], rows.Rows.Select(rows.IsDone));
        Assert.False(TrainerLevels.IsCompleted(TrainerItem.Of(LearnType.MelodyRiff), rows.Rows[1].challengeParentAnnotationId, GameMode.Normal));
    }

    /// <summary>
    /// Here the result takes the way of a real page: the game page is finished with a GameResult,
    /// and PageFinished hands it to the run. A tempo of 80 doesn't complete the scale, even after
    /// 50 plays.
    /// </summary>
    [Fact]
    public void A_scale_that_is_only_mastered_slowly_is_not_completed_and_leads_to_easier_ones()
    {
        Open(isVirtual: false);
        VadPlayerPrefs.SetUserAssessmentLevel(4);
        var trainer = TrainerItem.Of(LearnType.ScalesTraining);
        var run = new TrainerRun(new Learn { learnType = trainer.Type }, GameMode.Normal, new Random(1));
        var levels = new List<int>();
        for (var i = 0; i < 3; i++)
        {
            // The game is the last slide of an exercise, after any slides that introduce it.
            var page = new LearnGamePage((LearnSlideGame)run.NextSlides()[^1]);
            levels.Add(run.Exercise.Level);
            page.Finish(new GameResult(IsCompleted: false, Tempo: 80, Reached: 80, PlayCount: 50));
            run.PageFinished(page);
            Assert.False(TrainerLevels.IsCompleted(trainer, run.Exercise.Id, GameMode.Normal));
        }
        // The player starts at the assessed level 4, gets a second try there, and drops to 3 only
        // after two exercises that were not completed.
        Assert.Equal([4, 4, 3], levels);
    }

    [Fact]
    public void A_single_failure_does_not_lead_back_to_mastered_scales()
    {
        Open(isVirtual: false);
        var run = new TrainerRun(new Learn { learnType = LearnType.ScalesTraining }, GameMode.Normal, new Random(1));
        var levels = new List<int>();
        foreach (var isPassed in (bool[])[true, true, false, true])
        {
            run.NextSlides();
            levels.Add(run.Exercise.Level);
            run.Finish(isPassed);
        }
        // Levels are noted before the result is known. The passes at 2 and 3 lead up to 4, and
        // after the failure there the next exercise is again at 4, not at 3.
        Assert.Equal([2, 3, 4, 4], levels);
    }

    [Fact]
    public void The_levels_of_a_challenge_follow_one_another()
    {
        Open(isVirtual: false);
        var choice = new ExerciseChoice(TrainerItem.Of(LearnType.ChordIntervals), GameMode.Normal, new Random(1)) { WantedLevels = [2, 5, 8] };
        var levels = new List<int>();
        for (var i = 0; i < 10; i++)
        {
            choice.Next();
            levels.Add(choice.Level);
            choice.Finish(isPassed: true);
        }
        // Three passes finish a level of the challenge. After the last level there is nothing to
        // move on to, so the tenth exercise stays at 8.
        Assert.Equal([2, 2, 2, 5, 5, 5, 8, 8, 8, 8], levels);
    }

    [Fact]
    public void Improvising_mixes_the_requested_levels()
    {
        Open(isVirtual: false);
        var choice = new ExerciseChoice(TrainerItem.Of(LearnType.ChordIntervals), GameMode.Improvise, new Random(1)) { WantedLevels = [2, 5] };
        var levels = new HashSet<int>();
        for (var i = 0; i < 10; i++)
        {
            choice.Next();
            levels.Add(choice.Level);
            choice.Finish(isPassed: true);
        }
        // Ten rounds must bring both levels and no others. Their order is not checked, unlike in
        // the challenge above.
        Assert.Equal([2, 5], levels.Order());
    }

    /// <summary>
    /// A level needs three passed progressions. The first evening brings two, the second adds the
    /// third after a restart, so the count has to come from the saved results.
    /// </summary>
    [Theory]
    [InlineData(LearnType.ChordIntervals, GameMode.Memory)]
    [InlineData(LearnType.ArpeggioIntervals, GameMode.PlayByEar)]
    public void Progressions_from_several_evenings_complete_a_level(LearnType type, GameMode mode)
    {
        Open(isVirtual: false);
        var first = new TrainerRun(new Learn { learnType = type, levels = [4, 5] }, mode, new Random(1));
        var areMinor = new HashSet<bool>();
        foreach (var isPassed in (bool[])[true, false, true])
        {
            first.NextSlides();
            areMinor.Add(APIClientSingleton.Instance.allAnnotationsMap[first.Exercise.Id].isMinorKey);
            first.Finish(isPassed);
        }
        // The three progressions of the evening are either all in minor or all in major.
        Assert.Single(areMinor);
        var shown = new TrainingRows(first.Results.Sum(seconds: 60));
        Assert.Equal("2 / 3", shown.Sum);
        Assert.Equal("2 / 3", shown.WayOf(Assert.Single(shown.Rows)));
        // Two of three passes don't count as a level yet.
        Assert.Equal(0, TrainerLevels.Of(TrainerItem.Of(type), mode));

        _installation.Restart();
        Open(isVirtual: false);
        var second = new TrainerRun(new Learn { learnType = type, levels = [4, 5] }, mode, new Random(2));
        second.NextSlides();
        second.Finish(isPassed: true);
        // One pass in this run is enough for the full count, because the two from the first
        // evening are included.
        Assert.Equal("3 / 3", new TrainingRows(second.Results.Sum(seconds: 60)).Sum);
        second.NextSlides();
        Assert.Equal(5, second.Exercise.Level);

        _installation.Restart();
        Open(isVirtual: false);
        Assert.Equal(4, TrainerLevels.Of(TrainerItem.Of(type), mode));
        // Progress in the harder mode also counts for the normal one. The level is 4 although only
        // levels 4 and 5 were requested.
        Assert.Equal(4, TrainerLevels.Of(TrainerItem.Of(type), GameMode.Normal));
        var table = new TrainingRows(TrainingTable.Of(TrainerItem.Of(type), mode));
        // Level 5 was opened but not finished, so exactly one row of the table is done.
        Assert.Equal(4, Assert.Single(table.Rows, table.IsDone).level);
    }

    [Fact]
    public void A_new_kind_of_chord_is_introduced_with_its_full_shapes()
    {
        Open(isVirtual: false);
        var levels = TrainerItem.Of(LearnType.ChordIntervals).Levels(GameMode.Normal);
        for (var level = 1; level <= levels.Length; level++)
            foreach (var id in levels[level - 1])
            {
                // Chords introduced for an earlier exercise would be left out, so each exercise
                // starts with none known.
                GameInfo.introducedChords = [];
                var slides = ChordShapes.Take(id, frets: -5).Cast<LearnSlideInteractive>().ToList();
                // Up to the third level there are only single notes.
                Assert.Equal(level <= 3, slides.Count == 0);
                if (slides.Count == 0) continue;
                // The first call has marked the chords as introduced, so the same exercise yields
                // no slides a second time.
                Assert.Empty(ChordShapes.Take(id, frets: -5));
                var chords = APIClientSingleton.Instance.GetAnnotationById(id).Inline.Rehearsals.SelectMany(section => section.Measures).SelectMany(bar => bar.Voices).SelectMany(voice => voice.PlayEvents);
                // The shapes played in the exercise, moved down by five frets (fret 7 becomes 2),
                // must match the steps of the first slide. Rests give an empty text and are
                // dropped, and a repeated shape counts once, at its first appearance.
                Assert.Equal(
                    chords.Select(chord => string.Join(" ", chord.Notes.Select(note => (note.Technical.StringNumber, note.Technical.Fret - 5)))).Where(shape => shape.Length > 0).Distinct(),
                    StepReader.Read(slides[0].guitarConfig, LearnType.Default, isVirtualGuitar: false).Steps.Select(step => string.Join(" ", step.Notes.Select(note => (note.stringNumber, note.fret)))));
            }
    }

    /// <summary>
    /// Sets static state, so a test that depends on the shipped exercises calls it before it
    /// creates a trainer.
    /// </summary>
    private static void Open(bool isVirtual)
    {
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: isVirtual);
        APIClientSingleton.Instance.SetData(Items.Shipped);
        LearnControllerData.trimTrainingAnnotationsForGuitarMode(Items.Shipped);
    }

    /// <summary>Trains, and saves the results.</summary>
    private sealed class Trainee(LearnType type, GameMode mode, int seed)
    {
        /// <summary>
        /// Shared by all days of a trainee. A new generator with the same seed in each run would
        /// repeat the same draws every day.
        /// </summary>
        private readonly Random _random = new(seed);

        public int Highest { get; private set; }

        /// <summary>
        /// The level of the last exercise offered, whether it was passed or not.
        /// </summary>
        public int Latest { get; private set; }

        /// <summary>
        /// One call is one day with its own run. canPlay receives the level of the exercise and
        /// decides whether it is passed.
        /// </summary>
        public void Train(int exercises, Func<int, bool> canPlay)
        {
            var learn = new Learn { learnType = type };
            var run = new TrainerRun(learn, mode, _random);
            string before = "", beforeThat = "";
            for (var i = 0; i < exercises; i++)
            {
                var slides = run.NextSlides();
                Assert.NotEmpty(slides);
                var exercise = run.Exercise;
                // The same exercise may come twice in a row, as after a failure, but not a third
                // time. The memory starts afresh with each call, so repeats across days are not
                // noticed.
                Assert.False(exercise.Id == before && before == beforeThat, $"{exercise.Id} comes three times in a row");
                // A slide with an interactive guitar must have at least one note to play.
                Assert.All(slides.OfType<LearnSlideInteractive>(), slide =>
                    Assert.NotEmpty(StepReader.Read(slide.guitarConfig, type, GameInfo.isVirtualGuitarMode).Steps.SelectMany(step => step.Notes)));
                // Frets must stay between 0, the open string, and 19, on the virtual guitar as
                // well.
                Assert.All(slides.OfType<LearnSlideInteractive>().SelectMany(slide => StepReader.Read(slide.guitarConfig, type, GameInfo.isVirtualGuitarMode).Steps).SelectMany(step => step.Notes),
                    note => Assert.InRange(note.fret, 0, 19));
                (beforeThat, before) = (before, exercise.Id);
                Highest = Math.Max(Highest, exercise.Level);
                Latest = exercise.Level;
                run.Finish(canPlay(exercise.Level));
            }
        }
    }
}
