using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Lessons;

/// <summary>A training: exercises one after the other, until the player stops or has passed everything that was requested.</summary>
public sealed class TrainerRun : ITrainer
{
    private const int KeysOfChords = 7;
    private const int KeysOfArpeggios = 5;
    private const int HighestFret = 12;

    private readonly TrainerItem _trainer;
    private readonly GameMode _mode;
    private readonly Random _random;
    private readonly ExerciseChoice _choice;
    private readonly TrainingSign _sign;
    private readonly TrainingClock _clock;
    private readonly int _key;
    private readonly bool _isMinorKey;
    private LearnSlide? _last;

    /// <summary>The pages with the band in this exercise: more than one if the player went back to the notes.</summary>
    private readonly List<LearnImprovisePage> _music = [];
    private int _musicBegan;
    private int _playsBefore;

    /// <param name="learn">The trainer, and what to train.</param>
    public TrainerRun(Learn learn, GameMode mode, Random random)
    {
        (_trainer, _random) = (TrainerItem.Of(learn.learnType), random);
        _mode = _trainer.OnlyMode ?? mode;
        // Keep one key for the whole training, so that the ear gets used to it.
        _isMinorKey = random.Next(2) == 0;
        _key = DrawKey();
        _choice = new ExerciseChoice(_trainer, _mode, random) { Wanted = learn.challengeIds, WantedLevels = learn.levels, Fits = Fits };
        Results = new TrainingResults(_trainer, _mode);
        _sign = new TrainingSign(_trainer, _mode);
        _clock = new TrainingClock(() => Results.ShownCount);
    }

    public TrainingResults Results { get; }

    public View Sign => _sign;

    public View Progress => _clock;

    public int Seconds => _clock.Seconds;

    /// <summary>The training has games that judge timing. Improvisation isn't judged.</summary>
    public bool HasGame => _trainer.HasGame && _mode != GameMode.Improvise;

    /// <summary>The current exercise.</summary>
    public ExerciseChoice Exercise => _choice;

    /// <summary>Listening to the band isn't improvising.</summary>
    private bool HasImprovised => _music.Exists(static page => page.HasMusic);

    public IReadOnlyList<LearnSlide> NextSlides()
    {
        Close();
        if (_choice.IsDone) return [];
        List<LearnSlide> slides = [];
        if (_choice.Id.Length == 0)
            slides.AddRange(TrainerIntroduction.Take(_trainer, _mode));
        if (!_choice.Next()) return [];
        _sign.Level = _choice.Level;
        _music.Clear();
        _playsBefore = Results.PlayCount;
        var shift = Shift();
        if (_trainer is { IsProgression: true, HasChords: true } && _mode != GameMode.Improvise) slides.AddRange(ChordShapes.Take(_choice.Id, shift.Frets));
        var exercise = TrainerSlides.Of(_trainer, _mode, _choice, shift);
        _last = exercise.LastOrDefault();
        slides.AddRange(exercise);
        foreach (var (index, slide) in slides.Index()) slide.index = index;
        return slides;
    }

    public void PageShown(LearnPage page)
    {
        if (page is LearnInteractivePage { Walk: { } walk }) Results.Follow(walk);
        if (page is not LearnStaticInfoPage) _clock.Start();
        if (page is not LearnImprovisePage music) return;
        if (_music.Count == 0) _musicBegan = Seconds;
        _music.Add(music);
    }

    public void PageFinished(LearnPage page)
    {
        if (page is LearnInteractivePage && _trainer.Way == TrainerWay.Search)
            Results.Found(_choice, ((LearnSlideInteractive)page.learnSlide).guitarConfig.notesAnnotationId);
        var game = (page as LearnGamePage)?.Result;
        Results.Count(game?.PlayCount ?? 0);
        // An improvisation ends in Close, like one that the player leaves.
        if (page.learnSlide == _last && page is not LearnImprovisePage) Finish(game is not { IsCompleted: false }, game);
    }

    /// <summary>The player leaves. An improvisation still counts, and an exercise that was begun is listed.</summary>
    /// <param name="game">The result so far, if the player leaves in the middle of a game.</param>
    public void Close(GameResult? game = null)
    {
        Results.Count(game?.PlayCount ?? 0);
        if (HasImprovised && _last is not null) Finish(isPassed: true);
        else if (_last is not null && Results.PlayCount > _playsBefore && _trainer.ScoreIdOf(_choice.Id) is { } id) KeepGame(id, game);
        _last = null;
    }

    /// <summary>Ends the exercise: saves the result, and adapts the difficulty.</summary>
    /// <param name="game">The result of its final game, if it had one.</param>
    public void Finish(bool isPassed, GameResult? game = null)
    {
        var id = _trainer.ScoreIdOf(_choice.Id);
        if (id is not null)
        {
            if (isPassed && _mode == GameMode.Improvise) Results.Improvised(_choice, id, Seconds - _musicBegan);
            else if (isPassed && !_trainer.HasGame) Results.Found(_choice, id);
            else KeepGame(id, isPassed ? game ?? GameResult.Passed : game);
        }
        _last = null;
        _choice.Finish(isPassed);
        if (_choice.HasRisen) Results.PassedLevel(_choice.Level);
    }

    /// <summary>A game that wasn't passed counts as far as the player came.</summary>
    private void KeepGame(string id, GameResult? game)
    {
        if (game is not { Reached: > 0 }) Results.Failed(_choice, id);
        else if (_trainer.IsRiff) Results.PlayedRiff(_choice, id, game);
        else Results.Played(_choice, id, game);
    }

    private int DrawKey()
    {
        if (!_trainer.IsProgression) return 0;
        var keys = (_trainer.HasChords ? KeysOfChords : KeysOfArpeggios) - (_isMinorKey ? 1 : 0);
        // Beginners start in A, at the fifth fret.
        return TrainerLevels.Of(_trainer, GameMode.Normal) < 2 ? 5 : _random.Next(keys) + (_trainer.HasChords ? 0 : 2);
    }

    private bool Fits(string id)
    {
        if (!_trainer.IsProgression) return true;
        var exercise = APIClientSingleton.Instance.allAnnotationsMap[id];
        var (lowest, highest) = exercise.GetMinAndMaxFret();
        return exercise.isMinorKey == _isMinorKey && lowest + _key - ProgressionGenerator.Home >= 0 && highest + _key - ProgressionGenerator.Home <= HighestFret;
    }

    /// <summary>How far the exercise is moved on the neck.</summary>
    private (int Strings, int Frets) Shift()
    {
        var exercise = APIClientSingleton.Instance.allAnnotationsMap[_choice.Id];
        var (lowest, highest) = exercise.GetMinAndMaxFret();
        // If no exercise fits the key, use the nearest key that works.
        if (_trainer.IsProgression) return (0, Math.Clamp(_key - ProgressionGenerator.Home, -lowest, Math.Max(-lowest, HighestFret - highest)));
        if (_trainer.Type != LearnType.EarTraining) return (0, 0);

        const int firstLevelToMove = 3, widest = 10;
        var level = Math.Min(_choice.Level, _choice.PlayerLevel);
        if (level < firstLevelToMove) return (0, 1);
        var lowestString = exercise.GetMinAndMaxString().Lowest;
        return (Math.Min(_random.Next(lowestString + 1), level), Math.Min(_random.Next(Math.Max(widest - highest, 1)), level));
    }
}
