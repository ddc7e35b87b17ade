using System.Buffers;
using System.Text.Json;
using System.Text.Json.Serialization;
using Quenta.Server.Accounts;
using Quenta.Server.Data;

namespace Quenta.Server.Progress;

/// <summary>Stores the players' progress.</summary>
public sealed class ProgressBook(Database database, FairDatabase fair)
{
    private const string Stats = "stats";
    private const string Scores = "score";
    private const string Steps = "step";
    private const int LongestName = 100;

    /// <summary>Matches the step with a day's XP.</summary>
    private const string XP = "160 %";

    /// <summary>The records of a player who plays every day for fifteen years.</summary>
    private const int MostRecords = 100_000;

    /// <summary>The records of ten evenings. The limit is low until the address is verified, because anybody can create many accounts.</summary>
    private const int MostUnproven = 1000;

    /// <summary>The average size that the records of an account may have. Those of real players have half of it.</summary>
    private const int RecordSize = 300;

    /// <summary>The number of records written in one transaction, so that others can write in between.</summary>
    private const int RecordsAtOnce = 500;

    /// <summary>The number of records in one statement. PostgreSQL is slow with single ones, and SQLite with more.</summary>
    private const int RowsAtOnce = 50;

    /// <summary>The number of records read at a time, so that others get their turn in between, and no account has to fit into memory.</summary>
    private const int ReadAtOnce = 100;

    /// <summary>The same for steps. Nobody makes as many on a single day.</summary>
    private const int StepsAtOnce = 1000;

    // Omit zeros, because most records are full of them.
    internal static readonly JsonSerializerOptions Briefly = new() { DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault };

    /// <summary>All that occur in the names of pieces and steps. Others take up to twelve times as much room.</summary>
    private static readonly SearchValues<char> PlainLetters =
        SearchValues.Create("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789 .,_+-");

    public async IAsyncEnumerable<DayStats> DailyStats(Caller caller)
    {
        var latest = new Queue<DayStats>();
        await foreach (var day in Read<DayStats>(caller, Stats))
        {
            yield return day;
            latest.Enqueue(day);
            if (latest.Count > 2 * KnownDays.Most) latest.Dequeue();
        }
        var known = KnownDays.Among(latest);
        // Reading shouldn't wait for writers without need.
        if (known != await database.Read(work => KnownDays.Of(work, caller))) await fair.Do(caller, work => KnownDays.Store(work, caller, known));
    }

    public IAsyncEnumerable<Score> AnnotationScores(Caller caller) => Read<Score>(caller, Scores);

    /// <summary>False if the player has more records than anybody can play. The excess isn't stored.</summary>
    public Task<bool> Add(Caller caller, IEnumerable<DayStats> days) =>
        // Programs also send the day on which nothing has been played yet.
        Write(caller, Stats, days.Where(day => day.IsReal() && (day.xp > 0 || day.tm > 0)).Select(day => (day.dt.Number, day)));

    /// <inheritdoc cref="Add(Caller, IEnumerable{DayStats})"/>
    public Task<bool> Add(Caller caller, IEnumerable<Score> scores) => Write(caller, Scores, scores.Select(score => (0, score)));

    /// <inheritdoc cref="Add(Caller, IEnumerable{DayStats})"/>
    public Task<bool> Add(Caller caller, IEnumerable<PlayedDay> days) =>
        Write(caller, Steps, days.Where(day => day.dt.IsReal)
            .SelectMany(day => day.values.Where(step => IsPlain(step.typeString)).Select(step => (day.dt.Number, step with { updated = false }))));

    /// <summary>Only raises the level, because a machine with less progress, or another instrument, must not lower it. Returns the result.</summary>
    public Task<UserLevel> SetLevel(Caller caller, UserLevel level) => fair.Do(caller, async work =>
    {
        await Lock(work, caller);
        var before = await work.First($"SELECT level FROM accounts WHERE id = {caller.Account}", row => row.Text(0));
        var known = before is { Length: > 0 } ? Parse<UserLevel>(before) : new UserLevel();
        var highest = (known.total > level.total ? known : level) with { accountId = "", startLevel = Math.Max(known.startLevel, level.startLevel) };
        await work.Run($"UPDATE accounts SET level = {JsonSerializer.Serialize(highest)} WHERE id = {caller.Account}");
        // Other machines read the account again, and with it the level.
        if (highest.startLevel > known.startLevel) await Announce(work, caller);
        return highest;
    });

    /// <summary>The latest days with progress of each account, newest first. Each day starts with its XP, which is never cut off.</summary>
    public static async Task<ILookup<string, DaySteps>> Days(Work work, string[] accounts, int most, int mostSteps) => (await work.All(
        $"""
        SELECT account, day, body, changed FROM
        (SELECT account, day, body, changed, item, ROW_NUMBER() OVER
        (PARTITION BY account ORDER BY CASE WHEN item LIKE {XP} THEN 0 ELSE 1 END, day DESC, changed DESC, item) AS place
        FROM accounts JOIN progress ON account = id AND kind = {Steps} AND day >= COALESCE(
        (SELECT day FROM progress AS played WHERE played.account = id AND kind = {Steps} GROUP BY day ORDER BY day DESC LIMIT 1 OFFSET {most - 1}), 0)
        WHERE id IN ({accounts})) AS steps WHERE place <= {mostSteps}
        ORDER BY account, day DESC, CASE WHEN item LIKE {XP} THEN 0 ELSE 1 END, place
        """,
        row => (Account: row.Text(0), Step: new StepOfDay((int)row.Number(1), row.Text(2), row.Number(3)))))
        .GroupBy(row => (row.Account, row.Step.Day), row => row.Step)
        .ToLookup(day => day.Key.Account, DayOf);

    /// <summary>All days with progress, in the same order.</summary>
    public async IAsyncEnumerable<DaySteps> Days(Caller caller, string account)
    {
        for (var before = int.MaxValue; ;)
        {
            var steps = await fair.Read(caller, work => work.All(
                $"""
                SELECT day, body, changed FROM progress WHERE account = {account} AND kind = {Steps} AND day < {before}
                ORDER BY day DESC, CASE WHEN item LIKE {XP} THEN 0 ELSE 1 END, changed DESC, item LIMIT {StepsAtOnce}
                """,
                row => new StepOfDay((int)row.Number(0), row.Text(1), row.Number(2))));
            var days = steps.GroupBy(step => step.Day).ToList();
            // The rest of the last day is missing, so that day is read again.
            if (steps.Count == StepsAtOnce && days.Count > 1) days.RemoveAt(days.Count - 1);
            foreach (var day in days) yield return DayOf(day);
            if (steps.Count < StepsAtOnce) yield break;
            before = days[^1].Key;
            await Task.Yield();
        }
    }

    /// <summary>
    /// Two times that tell a program whether to read everything again. It stores the second one, and reads everything if the first one of
    /// the next synchronization differs: because other programs have written since, or because it is its first synchronization. The first
    /// one is only earlier than the stored time if the database was restored from a backup.
    /// </summary>
    public Task<(string Before, string Now)> Sync(Caller caller) => fair.Do(caller, async work =>
    {
        var (synced, written, changes) = await work.First(
            $"""
            SELECT synced, (SELECT COUNT(*) FROM tokens AS others WHERE others.account = mine.account AND others.hash <> mine.hash AND others.wrote > mine.knows), changes
            FROM tokens AS mine, accounts WHERE hash = {caller.TokenHash} AND id = account
            """,
            row => (row.Number(0), row.Number(1), row.Number(2)));
        var now = Math.Max(Time.Now, synced + 2);
        await work.Run($"UPDATE tokens SET synced = {now}, knows = {changes} WHERE hash = {caller.TokenHash}");
        var isNew = synced == 0 && changes == 0;
        return (isNew ? "" : Time.Stamp(synced == 0 || written > 0 ? synced + 1 : synced), Time.Stamp(now));
    });

    private static bool IsPlain(string name) => name.Length <= LongestName && !name.AsSpan().ContainsAnyExcept(PlainLetters);

    /// <summary>Blocks other writers of this account until the transaction ends.</summary>
    private static Task Lock(Work work, Caller caller) => work.Run($"UPDATE accounts SET changes = changes WHERE id = {caller.Account}");

    /// <summary>Makes the player's other machines read the account.</summary>
    private static async Task Announce(Work work, Caller caller)
    {
        await work.Run($"UPDATE accounts SET changes = changes + 1 WHERE id = {caller.Account}");
        await work.Run($"UPDATE tokens SET wrote = (SELECT changes FROM accounts WHERE id = {caller.Account}) WHERE hash = {caller.TokenHash}");
    }

    private static T Parse<T>(string body) => JsonSerializer.Deserialize<T>(body)!;

    private static DaySteps DayOf(IEnumerable<StepOfDay> steps) => new()
    {
        dt = DateOf(steps.First().Day),
        latestTimeStamp = Time.Stamp(steps.Max(step => step.Changed)),
        values = [.. steps.Select(step => new StoredStep(step.Body))],
    };

    private static Date DateOf(int number)
    {
        var date = new DateTime(number / 10000, number / 100 % 100, number % 100);
        return new Date(date.Year, date.Month, date.Day, (int)date.DayOfWeek);
    }

    private async IAsyncEnumerable<T> Read<T>(Caller caller, string kind)
    {
        for (var (day, item) = (-1L, ""); ;)
        {
            var some = await fair.Read(caller, work => work.All(
                $"""
                SELECT day, item, body FROM progress WHERE account = {caller.Account} AND kind = {kind} AND (day, item) > ({day}, {item})
                ORDER BY day, item LIMIT {ReadAtOnce}
                """,
                row => (Day: row.Number(0), Item: row.Text(1), Record: Parse<T>(row.Text(2)))));
            foreach (var row in some) yield return row.Record;
            if (some.Count < ReadAtOnce) yield break;
            (day, item, _) = some[^1];
            await Task.Yield();
        }
    }

    private async Task<bool> Write<T>(Caller caller, string kind, IEnumerable<(int Day, T Record)> records) where T : IProgress<T>
    {
        var isKept = true;
        foreach (var some in records.Where(record => IsPlain(record.Record.Item)).Chunk(RecordsAtOnce))
        {
            isKept &= await fair.Do(caller, work => Write(work, caller, kind, some));
            // SQLite works without waiting, so on a machine with one core this would leave no thread to the others.
            await Task.Yield();
        }
        return isKept;
    }

    private static async Task<bool> Write<T>(Work work, Caller caller, string kind, (int Day, T Record)[] records) where T : IProgress<T>
    {
        await Lock(work, caller);
        var (most, count, size) = await work.First(
            $"SELECT verified, (SELECT COUNT(*) FROM progress WHERE account = id), size FROM accounts WHERE id = {caller.Account}",
            row => (row.Flag(0) ? MostRecords : MostUnproven, row.Number(1), row.Number(2)));
        var sizeBefore = size;
        if (records is (int, DayStats)[] days) await KnownDays.AddTo(days, work, caller);
        var stored = new Dictionary<(int Day, string Item), string>();
        foreach (var keys in records.Select(record => (record.Day, record.Record.Item)).Distinct().Select(key => new object[] { key.Day, key.Item }).Chunk(RowsAtOnce))
        {
            // Written in this way, both databases look up each record, instead of reading the whole account.
            var found = await work.All(
                $"""
                SELECT column1, column2, COALESCE((SELECT body FROM progress WHERE account = {caller.Account} AND kind = {kind} AND day = column1 AND item = column2), '')
                FROM (VALUES {keys}) AS sent
                """,
                row => (Key: ((int)row.Number(0), row.Text(1)), Body: row.Text(2)));
            foreach (var (key, body) in found.Where(row => row.Body.Length > 0)) stored[key] = body;
        }
        var changed = new Dictionary<(int Day, string Item), string>();
        var (knowsLess, isFull) = (false, false);
        foreach (var (day, record) in records)
        {
            var before = stored.GetValueOrDefault((day, record.Item));
            var merged = before is null ? record : Parse<T>(before).Merge(record);
            var body = JsonSerializer.Serialize(merged, Briefly);
            // The total is higher than the program knows, because other machines have played at the same time.
            knowsLess |= merged is DayStats all && record is DayStats sent && (all.xp > sent.xp || all.tm > sent.tm + 1);
            if (body == before) continue;
            var newSize = size + body.Length - (before?.Length ?? 0);
            // Records that exist can always improve, but not grow without end.
            if (before is null ? count >= most || newSize > most * RecordSize : body.Length > RecordSize && newSize > Math.Max(size, most * RecordSize))
            {
                isFull = true;
                continue;
            }
            size = newSize;
            if (before is null) count++;
            stored[(day, record.Item)] = changed[(day, record.Item)] = body;
        }
        if (changed.Count > 0)
        {
            foreach (var rows in changed.Select(row => new object[] { row.Key.Day, row.Key.Item, row.Value }).Chunk(RowsAtOnce))
                await work.Run(
                    $"""
                    INSERT INTO progress (account, kind, day, item, body, changed)
                    SELECT {caller.Account}, {kind}, column1, column2, column3, {Time.Now} FROM (VALUES {rows}) AS sent WHERE true
                    ON CONFLICT (account, kind, day, item) DO UPDATE SET body = excluded.body, changed = excluded.changed
                    """);
            await work.Run($"UPDATE accounts SET size = size + {size - sizeBefore} WHERE id = {caller.Account}");
            await Announce(work, caller);
        }
        // Makes the program read the account at the next synchronization.
        if (knowsLess) await work.Run($"UPDATE tokens SET synced = synced + 1 WHERE hash = {caller.TokenHash}");
        return !isFull;
    }

    private readonly record struct StepOfDay(int Day, string Body, long Changed);
}
