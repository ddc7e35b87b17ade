using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Lessons;

/// <summary>
/// Chooses the next exercise of a trainer: a requested one, or else one that the player can't do yet, at the player's level. Three
/// passed exercises in a row lead to harder ones, two failures to easier ones.
/// </summary>
public sealed class ExerciseChoice(TrainerItem trainer, GameMode mode, Random random)
{
    private const int PassesToRise = 3;
    private const int FailuresToFall = 2;

    /// <summary>Improvising starts at level 2, because level 1 has too few notes.</summary>
    private const int LowestToImprovise = 2;

    private readonly string[][] _levels = trainer.Levels(mode);
    private readonly HashSet<string> _offered = [];

    /// <summary>The notes that the player has searched for in this training, as they are named.</summary>
    private readonly List<string> _notes = [];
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

    /// <summary>Whether a progression can be played in the key of this training. Others are skipped.</summary>
    public Predicate<string> Fits { get; init; } = _ => true;

    /// <summary>The player moves up: three exercises in a row were passed, or a level of progressions is complete.</summary>
    public bool HasRisen { get; private set; }

    /// <summary>Train only these exercises, repeatedly. Those that aren't passed yet come first.</summary>
    public IReadOnlyCollection<string> Wanted { init => _wanted = [.. value.Where(id => LevelOf(id) > 0)]; }

    /// <summary>Train only these levels, in this order.</summary>
    public IReadOnlyCollection<int> WantedLevels { init => _wantedLevels = [.. value.Where(level => level >= 1 && level <= _levels.Length && _levels[level - 1].Length > 0)]; }

    /// <summary>A failed exercise comes again in this training. If the trainer chooses, others come instead.</summary>
    public bool RepeatsFailed => _wanted.Length > 0;

    /// <summary>The player has passed everything that was requested.</summary>
    public bool IsDone => _wanted.Length > 0 ? _wanted.All(_passed.Contains) : _wantedLevels.Length > 0 && _wantedLevels.All(_passedLevels.Contains);

    /// <summary>The player's level in this trainer. The self-assessment at the first start can raise it.</summary>
    public int PlayerLevel
    {
        get
        {
            var isSlow = trainer.Way == TrainerWay.Search || trainer.OnlyMode == GameMode.PlayByEar;
            // Improvising uses the pieces that the player can already play.
            return Math.Max(TrainerLevels.Of(trainer, mode == GameMode.Improvise ? GameMode.Normal : mode), VadPlayerPrefs.GetUserAssessmentLevel() / (isSlow ? 2 : 1));
        }
    }

    /// <summary>Reports the result of the exercise. Call it after the result is saved, because the next choice depends on it.</summary>
    public void Finish(bool isPassed)
    {
        if (isPassed) _passed.Add(Id);
        _passes = isPassed ? _passes + 1 : 0;
        _failures = isPassed ? 0 : _failures + 1;
        HasRisen = mode != GameMode.Improvise && (_passes >= PassesToRise || (isPassed && _isNewLevel && TrainerLevels.IsLevelPassed(trainer, Level, mode)));
        if (HasRisen) _passedLevels.Add(Level);
    }

    /// <summary>Chooses the next exercise. False if there is nothing to train.</summary>
    public bool Next()
    {
        if (_levels.All(level => level.Length == 0)) return false;
        if (_wanted.Length > 0) ChooseWanted();
        else
        {
            // Nobody fails at improvising, so each piece may come from any requested level.
            if (Id.Length == 0 || (mode == GameMode.Improvise && _wantedLevels.Length > 0)) _aim = FirstLevel();
            else if (HasRisen) _aim = LevelAbove(Math.Max(_aim, _wantedLevels.Length > 0 ? 0 : Level));
            // The exercise may have been harder than the target level, if that had no new one left.
            else if (_failures > 0 && _wantedLevels.Length == 0) _aim = _failures < FailuresToFall ? Level : Math.Min(_aim, Level) - 1;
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

    /// <summary>Chooses an exercise that is neither completed nor used in this training, from the target level or the next one that has any.</summary>
    private void Choose()
    {
        _aim = Filled(_aim);
        // After a failure, or if levels were requested, stay at the target level.
        var last = _failures > 0 || _wantedLevels.Length > 0 ? _aim : _levels.Length;
        var fresh = Enumerable.Range(_aim, last - _aim + 1)
            .Select(level => _levels[level - 1].Where(id => !_offered.Contains(id) && Fits(id) && !TrainerLevels.IsCompleted(trainer, id, mode)).ToArray())
            .FirstOrDefault(ids => ids.Length > 0);
        // Prefer pieces that the player can already play: improvising over them is easier, and only there does it count for the level.
        if (mode == GameMode.Improvise && fresh?.Where(id => TrainerLevels.IsCompleted(trainer, id, GameMode.Normal)).ToArray() is { Length: > 0 } known) fresh = known;
        // Exercises of a level build on each other, so take the first one. Progressions are numerous, so draw one.
        Id = fresh is null ? Draw(Around(_aim)) : trainer.IsProgression || mode == GameMode.Improvise ? Draw(fresh) : fresh.MinBy(LastTimeOfNotes)!;
        _offered.Add(Id);
        if (trainer.Way == TrainerWay.Search) _notes.Add(trainer.NameOf(Id, mode));
        Level = LevelOf(Id);
    }

    /// <summary>Notes that come for the first time come first, because some exercises ask for the same ones.</summary>
    private int LastTimeOfNotes(string id) => trainer.Way == TrainerWay.Search ? _notes.LastIndexOf(trainer.NameOf(id, mode)) : -1;

    /// <summary>All exercises of a level. If there is only one, also those of neighboring levels.</summary>
    private string[] Around(int level)
    {
        for (var reach = 0; ; reach++)
        {
            var near = _levels.Where((_, index) => Math.Abs(index + 1 - level) <= reach).SelectMany(ids => ids).ToArray();
            if (near.Where(id => Fits(id)).ToArray() is { Length: > 1 } fitting) return fitting;
            if (reach >= _levels.Length) return near;
        }
    }

    /// <summary>The nearest level with exercises. Higher levels come first.</summary>
    private int Filled(int wanted)
    {
        var level = Math.Clamp(wanted, 1, _levels.Length);
        return Enumerable.Range(level, _levels.Length - level + 1).Concat(Enumerable.Range(1, level).Reverse()).First(each => _levels[each - 1].Length > 0);
    }

    /// <summary>Avoids the last exercise, if there is another.</summary>
    private string Draw(string[] ids)
    {
        var others = ids.Where(id => id != Id).ToArray();
        if (others.Length == 0) others = ids;
        return others[random.Next(others.Length)];
    }
}
