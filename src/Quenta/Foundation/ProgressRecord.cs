namespace Quenta.Foundation;

/// <summary>One instrument's progress in memory: the stored record, with its scores by content id.</summary>
internal sealed class ProgressRecord
{
    public ProgressRecord(UserData data)
    {
        Data = data;
        Scores = [];
        foreach (var score in data.annotationScores) Scores[score.id] = score;
        ConvertOldMarks();
        data.dailyStats = [.. OnePerDay()];
        data.dailyProgress = [.. OneListPerDay()];
        StartToday();
        StartTodaysProgress();
    }

    /// <summary>Its list of scores isn't kept up to date; use <see cref="Scores"/>.</summary>
    public UserData Data { get; }

    public Dictionary<string, AnnotationScore> Scores { get; }

    /// <summary>Makes sure that today is the last day of the record, even if the clock was set back.</summary>
    public void StartToday()
    {
        var days = Data.dailyStats;
        if (days is [.., var last] && last.dt == VadDate.Now()) return;
        var today = days.Find(day => day.dt == VadDate.Now()) ?? new DailyStats();
        days.Remove(today);
        days.Add(today);
    }

    /// <summary>Today's steps, which come first in the record.</summary>
    public DailyProgressList StartTodaysProgress()
    {
        var days = Data.dailyProgress;
        if (days is [var first, ..] && first.dt == VadDate.Now()) return first;
        var today = days.Find(day => day.dt == VadDate.Now()) ?? new DailyProgressList { dt = VadDate.Now() };
        days.Remove(today);
        days.Insert(0, today);
        return today;
    }

    /// <summary>The steps of a day, which may be over.</summary>
    public DailyProgressList ProgressOn(VadDate date)
    {
        StartTodaysProgress();
        var days = Data.dailyProgress;
        if (days.Find(day => day.dt == date) is { } known) return known;
        var added = new DailyProgressList { dt = date };
        var older = days.FindIndex(1, day => day.dt.DateNumber() < date.DateNumber());
        days.Insert(older < 0 ? days.Count : older, added);
        return added;
    }

    public void Store(AnnotationScore score)
    {
        Scores[score.id] = score;
        var waiting = Data.updatedAnnotationScores;
        var at = waiting.FindIndex(other => other.id == score.id);
        if (at < 0) waiting.Add(score);
        else waiting[at] = score;
    }

    /// <summary>Replaces scores with merged ones. Unsent scores stay marked, with their new values.</summary>
    public void TakeOver(IEnumerable<AnnotationScore> merged)
    {
        foreach (var score in merged) Scores[score.id] = score;
        Data.updatedAnnotationScores = Data.updatedAnnotationScores.ConvertAll(score => Scores.GetValueOrDefault(score.id, score));
    }

    /// <summary>Adds older progress. Days that the record already has stay unchanged.</summary>
    public void Join(IEnumerable<DailyStats> days, IEnumerable<AnnotationScore> scores)
    {
        Data.dailyStats.InsertRange(0, days.Where(day => !Data.dailyStats.Exists(mine => mine.dt == day.dt && mine.xp > 0)));
        Data.dailyStats = [.. OnePerDay()];
        Store(scores);
    }

    /// <summary>
    /// Adds the same player's earlier progress, but only once, because the program may end before that progress is deleted from its
    /// old place.
    /// </summary>
    public void Add(ProgressRecord earlier, string player)
    {
        if (Data.playerAside == player) return;
        Data.playerAside = player;
        Data.dailyStats.InsertRange(0, earlier.Data.dailyStats);
        Data.dailyStats = [.. OnePerDay()];
        Data.dailyProgress.AddRange(earlier.Data.dailyProgress);
        Data.dailyProgress = [.. OneListPerDay()];
        Store(earlier.Scores.Values);
    }

    /// <summary>The results of a day, which may be over.</summary>
    public DailyStats DayOf(VadDate date)
    {
        if (Data.dailyStats.FindLast(day => day.dt == date) is { } known) return known;
        var added = new DailyStats { dt = date };
        Data.dailyStats.Insert(0, added);
        Data.dailyStats = [.. OnePerDay()];
        return added;
    }

    public void MarkAllUpdated() => Data.updatedAnnotationScores = [.. Scores.Values];

    /// <summary>A deep copy, which another thread can save while the program continues.</summary>
    public UserData Copy() => new()
    {
        playerAside = Data.playerAside,
        trainingTime = Data.trainingTime,
        detectTimes = [.. Data.detectTimes],
        dailyStats = Data.dailyStats.ConvertAll(day => day.Copy()),
        annotationScores = [.. Scores.Values.Select(score => score.Clone())],
        updatedAnnotationScores = Data.updatedAnnotationScores.ConvertAll(score => score.Clone()),
        dailyProgress = Data.dailyProgress.ConvertAll(day => new DailyProgressList
        {
            dt = day.dt,
            latestTimeStamp = day.latestTimeStamp,
            values = day.values.ConvertAll(step => step.Clone()),
        }),
    };

    private void Store(IEnumerable<AnnotationScore> earlier)
    {
        foreach (var score in earlier) Store(Scores.TryGetValue(score.id, out var mine) ? mine.Merge(score) : score);
    }

    private void ConvertOldMarks()
    {
        if (Data.detectionTimes.Count > 0)
        {
            // These delays were measured without the output delay of the loudspeaker.
            Data.detectTimes = Data.detectionTimes.ConvertAll(delay => delay + 25);
            Data.detectionTimes = [];
        }
        foreach (var score in Scores.Values)
        {
            if ((score.allGood || score.score >= GameScoreObject.PerfectedScoreLimit) && score.mst < 100)
            {
                score.mst = Math.Max(score.mst, score.play);
                score.allGood = false;
            }
            if (score.maxSpeed && score.spd < 100) score.spd = 100;
        }
    }

    private IEnumerable<DailyStats> OnePerDay() => Data.dailyStats
        .GroupBy(day => day.dt)
        .Select(days => days.Skip(1).Aggregate(days.First(), (sum, day) => sum.Add(day)))
        .OrderBy(day => day.dt.IsSameDate(VadDate.Now()))
        .ThenBy(day => day.dt.DateNumber());

    private IEnumerable<DailyProgressList> OneListPerDay() => Data.dailyProgress
        .GroupBy(day => day.dt)
        .Select(days => days.Skip(1).Aggregate(days.First(), (joined, day) => joined.Merge(day)))
        .OrderByDescending(day => day.dt.IsSameDate(VadDate.Now()))
        .ThenByDescending(day => day.dt.DateNumber());
}
