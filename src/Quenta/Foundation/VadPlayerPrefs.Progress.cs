using Quenta.Content;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>
/// The player's progress: one record for the virtual guitar, one for all other instruments. Every change to a record ends with <see
/// cref="SaveUserData"/>.
/// </summary>
public static partial class VadPlayerPrefs
{
    private static ProgressRecord? _realRecord;
    private static ProgressRecord? _virtualRecord;
    private static bool _wasVirtual;

    private static ProgressRecord Record => RecordOf(otherMode: false);

    public static void LoadUserDataIfNull()
    {
        if (_realRecord is null || _virtualRecord is null || _wasVirtual != GameInfo.isVirtualGuitarMode)
        {
            RefreshCourseMaps();
            _wasVirtual = GameInfo.isVirtualGuitarMode;
        }
        _realRecord ??= ProgressStore.ReadReal();
        _virtualRecord ??= ProgressStore.ReadVirtual();
        (_wasVirtual ? _virtualRecord : _realRecord).StartToday();
    }

    /// <summary>Changes reach the disk a moment later, and always before the program ends.</summary>
    public static void SaveUserData()
    {
        if (_realRecord is not null && _virtualRecord is not null)
            ProgressStore.Write(_realRecord.Copy(), _virtualRecord.Copy());
    }

    public static UserData GetRealGuitarUserData() => WithScores(RealRecord());

    public static UserData GetVirtualGuitarUserData() => WithScores(VirtualRecord());

    /// <summary>A new record with the combined progress of both.</summary>
    public static UserData GetMergedUserData() => new() { dailyStats = MergedDays(), annotationScores = [.. MergedScores().Values] };

    /// <summary>The progress steps of each day, today first.</summary>
    public static List<DailyProgressList> GetDailyProgressList()
    {
        var record = RealRecord();
        record.StartTodaysProgress();
        return record.Data.dailyProgress;
    }

    /// <summary>Permanently deletes all data of the player. The program restarts afterward.</summary>
    public static void DeleteAll()
    {
        // The machine stays the same, and so do its language and its measured delays.
        var (language, delays) = (GetPreferredLocalization(), RealRecord().Data.detectTimes);
        ProgressStore.Drop();
        Device.RunRecord.DeleteAll();
        Device.Settings.DeleteAll();
        SetPreferredLocalization(language);
        Device.Settings.Save();
        ForgetLogin();
        GameInfo.Reset();
        _realRecord = null;
        _virtualRecord = null;
        _events = null;
        APIClientSingleton.Instance.isReady = false;
        if (delays.Count == 0) return;
        RealRecord().Data.detectTimes = delays;
        SaveUserData();
    }

    /// <summary>A new object after every change that affects the course maps.</summary>
    public static object CourseProgress { get; private set; } = new();

    /// <summary>There is a result on this machine, on any instrument.</summary>
    public static bool HasResults() => RealRecord().Scores.Count + VirtualRecord().Scores.Count > 0;

    internal static void RefreshCourseMaps() => CourseProgress = new object();

    private static ProgressRecord RealRecord()
    {
        LoadUserDataIfNull();
        return _realRecord!;
    }

    private static ProgressRecord VirtualRecord()
    {
        LoadUserDataIfNull();
        return _virtualRecord!;
    }

    private static ProgressRecord RecordOf(bool otherMode) =>
        GameInfo.isVirtualGuitarMode != otherMode ? VirtualRecord() : RealRecord();

    private static UserData WithScores(ProgressRecord record)
    {
        record.Data.annotationScores = [.. record.Scores.Values];
        return record.Data;
    }

    /// <summary>The earliest first.</summary>
    private static List<DailyStats> MergedDays()
    {
        var days = new Dictionary<VadDate, DailyStats>();
        foreach (var day in Record.Data.dailyStats) days[day.dt] = day.Copy();
        foreach (var day in RecordOf(otherMode: true).Data.dailyStats)
            days[day.dt] = days.TryGetValue(day.dt, out var mine) ? day.Add(mine) : day.Copy();
        return [.. days.Values.OrderBy(day => day.dt.DateNumber())];
    }

    private static Dictionary<string, AnnotationScore> MergedScores()
    {
        var scores = Record.Scores.ToDictionary(score => score.Key, score => score.Value.Clone());
        foreach (var (id, score) in RecordOf(otherMode: true).Scores)
            scores[id] = scores.TryGetValue(id, out var mine) ? mine.Merge(score) : score.Clone();
        return scores;
    }
}
