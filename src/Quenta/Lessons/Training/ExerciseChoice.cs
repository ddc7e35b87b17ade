using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Lessons;

/// <summary>
/// Chooses what a trainer trains next: what was asked for, else what the player can't do yet at his level. Who passes three in a
/// row gets harder ones, who fails two in a row gets easier ones.
/// </summary>
/// <param name="mode">How it trains.</param>
/// <param name="random">Draws where there is a choice.</param>
public sealed class ExerciseChoice(TrainerItem trainer, GameMode mode, Random random)
{
    private const int PassesToRise = 3;
    private const int FailuresToFall = 2;

    /// <summary>Improvising begins on the second level: the first has too few notes.</summary>
    private const int LowestToImprovise = 2;

    private readonly string[][] _levels = trainer.Levels(mode);
    private readonly HashSet<string> _offered = [];
    private readonly HashSet<string> _passed = [];
    private readonly HashSet<int> _passedLevels = [];
    private readonly string[] _wanted = [];
    private readonly int[] _wantedLevels = [];
    private int _next;
    private int _aim;
    private int _passes;
    private int _failures;
    private bool _isNewLevel;

    /// <summary>The catalogue id of the exercise; empty before the first.</summary>
    public string Id { get; private set; } = "";

    /// <summary>From 1.</summary>
    public int Level { get; private set; }

    /// <summary>Its place on the level, from 0.</summary>
    public int Place => Math.Max(0, Array.IndexOf(_levels[Level - 1], Id));

    /// <summary>The progressions that can be played in the key of this training; others are passed over.</summary>
    public Predicate<string> Fits { get; init; } = _ => true;

    /// <summary>Three were passed in a row just now, or the level of progressions is.</summary>
    public bool HasRisen { get; private set; }

    /// <summary>Only these are trained, over and over, those that aren't passed yet first.</summary>
    public IReadOnlyCollection<string> Wanted { init => _wanted = [.. value.Where(id => LevelOf(id) > 0)]; }

    /// <summary>Only these levels are trained, in this order.</summary>
    public IReadOnlyCollection<int> WantedLevels { init => _wantedLevels = [.. value.Where(level => level >= 1 && level <= _levels.Length && _levels[level - 1].Length > 0)]; }

    /// <summary>All that was asked for is passed.</summary>
    public bool IsDone => _wanted.Length > 0 ? _wanted.All(_passed.Contains) : _wantedLevels.Length > 0 && _wantedLevels.All(_passedLevels.Contains);

    /// <summary>The player's level in this trainer, which his first answer about himself can raise.</summary>
    public int PlayerLevel
    {
        get
        {
            var isSlow = trainer.Way == TrainerWay.Search || trainer.OnlyMode == GameMode.PlayByEar;
            // Who improvises does it over what he can play.
            return Math.Max(TrainerLevels.Of(trainer, mode == GameMode.Improvise ? GameMode.Normal : mode), VadPlayerPrefs.GetUserAssessmentLevel() / (isSlow ? 2 : 1));
        }
    }

    /// <summary>How the exercise went, after its result was kept; the next choice depends on it.</summary>
    public void Finish(bool isPassed)
    {
        if (isPassed) _passed.Add(Id);
        _passes = isPassed ? _passes + 1 : 0;
        _failures = isPassed ? 0 : _failures + 1;
        HasRisen = mode != GameMode.Improvise && (_passes >= PassesToRise || (isPassed && _isNewLevel && TrainerLevels.IsLevelPassed(trainer, Level, mode)));
        if (HasRisen) _passedLevels.Add(Level);
    }

    /// <summary>Chooses the next exercise; false when there is nothing at all to train.</summary>
    public bool Next()
    {
        if (_levels.All(level => level.Length == 0)) return false;
        if (_wanted.Length > 0) ChooseWanted();
        else
        {
            if (Id.Length == 0) _aim = FirstLevel();
            else if (HasRisen) _aim = LevelAbove(Math.Max(_aim, _wantedLevels.Length > 0 ? 0 : Level));
            else if (_failures >= FailuresToFall && _wantedLevels.Length == 0) _aim = Math.Min(_aim, Level) - 1;
            Choose();
        }
        _isNewLevel = trainer.IsProgression && !TrainerLevels.IsLevelPassed(trainer, Level, mode);
        if (HasRisen) _passes = 0;
        if (_failures >= FailuresToFall) _failures = 0;
        HasRisen = false;
        return true;
    }

    private int LevelOf(string id) => Array.FindIndex(_levels, level => level.Contains(id)) + 1;

    private int FirstLevel()
    {
        if (_wantedLevels.Length > 0) return mode == GameMode.Improvise ? _wantedLevels[random.Next(_wantedLevels.Length)] : _wantedLevels[0];
        return mode == GameMode.Improvise ? Math.Max(LowestToImprovise, PlayerLevel) : PlayerLevel;
    }

    private int LevelAbove(int level)
    {
        if (_wantedLevels.Length == 0) return level + 1;
        var at = Array.IndexOf(_wantedLevels, level);
        return _wantedLevels[Math.Min(at + 1, _wantedLevels.Length - 1)];
    }

    private void ChooseWanted()
    {
        for (var tries = 0; tries < _wanted.Length && _passed.Contains(_wanted[_next % _wanted.Length]); tries++) _next++;
        Id = _wanted[_next++ % _wanted.Length];
        Level = LevelOf(Id);
    }

    /// <summary>What the player can't do yet and hasn't had today, at the level that is aimed at. Who passes all of it goes on with the next level.</summary>
    private void Choose()
    {
        _aim = Filled(_aim);
        // Who fails stays where he is, and what was asked for is not left.
        var last = _failures > 0 || _wantedLevels.Length > 0 || mode == GameMode.Improvise ? _aim : _levels.Length;
        var fresh = Enumerable.Range(_aim, last - _aim + 1)
            .Select(level => _levels[level - 1].Where(id => !_offered.Contains(id) && Fits(id) && !TrainerLevels.IsCompleted(trainer, id, mode)).ToArray())
            .FirstOrDefault(ids => ids.Length > 0);
        // To what he has played already, the player can make up something, and only there it counts for his level.
        if (mode == GameMode.Improvise && fresh?.Where(id => TrainerLevels.IsCompleted(trainer, id, GameMode.Normal)).ToArray() is { Length: > 0 } known) fresh = known;
        // Exercises of a level build on each other; progressions are so many that they are drawn.
        Id = fresh is null ? Draw(Around(_aim)) : trainer.IsProgression || mode == GameMode.Improvise ? Draw(fresh) : fresh[0];
        _offered.Add(Id);
        Level = LevelOf(Id);
    }

    /// <summary>All of a level; where that is a single exercise, its neighbours too.</summary>
    private string[] Around(int level)
    {
        for (var reach = 0; ; reach++)
        {
            var near = _levels.Where((_, index) => Math.Abs(index + 1 - level) <= reach).SelectMany(ids => ids).ToArray();
            if (near.Where(id => Fits(id)).ToArray() is { Length: > 1 } fitting) return fitting;
            if (reach >= _levels.Length) return near;
        }
    }

    /// <summary>The nearest level that has exercises, upwards first.</summary>
    private int Filled(int wanted)
    {
        var level = Math.Clamp(wanted, 1, _levels.Length);
        return Enumerable.Range(level, _levels.Length - level + 1).Concat(Enumerable.Range(1, level).Reverse()).First(each => _levels[each - 1].Length > 0);
    }

    /// <summary>Not the one from before, if there is another.</summary>
    private string Draw(string[] ids)
    {
        var others = ids.Where(id => id != Id).ToArray();
        if (others.Length == 0) others = ids;
        return others[random.Next(others.Length)];
    }
}
