using System.Data.Common;
using System.Runtime.Versioning;
using System.Text.RegularExpressions;
using Microsoft.Data.Sqlite;
using Npgsql;

namespace Quenta.Server.Data;

/// <summary>Runs the same few statements on an SQLite file or on PostgreSQL.</summary>
public sealed partial class Database : IDisposable
{
    /// <summary>With the 100 connections that PostgreSQL allows by default, this is enough for three servers and a backup.</summary>
    private const string SmallPool = "Maximum Pool Size=30;";

    private const int MostTries = 3;

    private readonly DbDataSource _source;

    /// <summary>An SQLite file allows one writer at a time, so they queue here. PostgreSQL doesn't need this.</summary>
    private readonly SemaphoreSlim? _turn;

    /// <summary>Opens a file, or PostgreSQL with a connection string.</summary>
    public Database(string place)
    {
        if (ConnectionString().IsMatch(place))
        {
            var settings = Settings(place);
            _source = NpgsqlDataSource.Create(settings);
            Place = $"{settings.Database} on {settings.Host}";
            return;
        }
        Place = Path.GetFullPath(place);
        if (!OperatingSystem.IsWindows()) CreatePrivately(Place);
        _turn = new SemaphoreSlim(1);
        _source = SqliteFactory.Instance.CreateDataSource(new SqliteConnectionStringBuilder { DataSource = Place, ForeignKeys = true }.ToString());
    }

    /// <summary>The location of the database, without passwords.</summary>
    public string Place { get; }

    /// <summary>Transactions that write wait for each other.</summary>
    public bool HasOneWriter => _turn is not null;

    /// <summary>Updates the tables from any earlier version.</summary>
    /// <param name="steps">Usually <see cref="Schema.Steps"/>.</param>
    public async Task Prepare(IReadOnlyList<FormattableString[]> steps)
    {
        if (_turn is not null)
        {
            // Lets readers continue while another request writes.
            await using var setUp = _source.CreateCommand("PRAGMA journal_mode = WAL");
            await setUp.ExecuteNonQueryAsync();
        }
        await Do(async work =>
        {
            // Several servers may start at the same time.
            if (_turn is null) await work.Run($"SELECT pg_advisory_xact_lock(7836882)");
            await work.Run($"CREATE TABLE IF NOT EXISTS versions (number BIGINT PRIMARY KEY)");
            var version = await work.First($"SELECT COUNT(*) FROM versions", row => (int)row.Number(0));
            if (version > steps.Count) throw new InvalidOperationException("A newer server has changed this database. Start that one, or a later one.");
            foreach (var step in steps.Skip(version))
            {
                foreach (var statement in step) await work.Run(statement);
                await work.Run($"INSERT INTO versions (number) VALUES ({++version})");
            }
            return true;
        });
    }

    /// <summary>Reads without waiting for writers. <paramref name="stop"/> cancels a request whose client has gone.</summary>
    public Task<T> Read<T>(Func<Work, Task<T>> action, CancellationToken stop = default) => Run(action, isReading: true, stop);

    /// <summary>Runs a transaction. In PostgreSQL, it starts again if another one got in its way.</summary>
    public async Task<T> Do<T>(Func<Work, Task<T>> action)
    {
        for (var tries = 1; _turn is null; tries++)
        {
            try
            {
                return await Run(action, isReading: false);
            }
            // At the next try, a name that somebody has just taken is found.
            catch (PostgresException conflict) when (tries < MostTries && conflict.SqlState is PostgresErrorCodes.UniqueViolation or PostgresErrorCodes.DeadlockDetected)
            {
            }
        }
        await _turn.WaitAsync();
        try
        {
            return await Run(action, isReading: false);
        }
        finally
        {
            _turn.Release();
        }
    }

    public void Dispose()
    {
        _source.Dispose();
        _turn?.Dispose();
    }

    private async Task<T> Run<T>(Func<Work, Task<T>> action, bool isReading, CancellationToken stop = default)
    {
        await using var connection = await _source.OpenConnectionAsync(stop);
        // In PostgreSQL, each statement sees the latest data anyway, so reading needs no transaction.
        if (isReading && _turn is null) return await action(new Work(connection, null, stop));
        // Deferred, because SQLite would otherwise lock the file for writing even to read.
        await using var transaction = connection is SqliteConnection file ? file.BeginTransaction(deferred: isReading) : await connection.BeginTransactionAsync();
        var result = await action(new Work(connection, transaction, stop));
        await transaction.CommitAsync();
        return result;
    }

    /// <summary>Never quotes a faulty one, because the log would then contain its password.</summary>
    private static NpgsqlConnectionStringBuilder Settings(string place)
    {
        try
        {
            var settings = new NpgsqlConnectionStringBuilder(SmallPool + place);
            // Without semicolons, everything ends up in the host.
            if (settings.Host is { Length: > 0 } host && !host.Contains('=')) return settings;
        }
        catch (ArgumentException)
        {
        }
        throw new ArgumentException("The database has to be a file, or be written like this: Host=db;Username=quenta;Password=…;Database=quenta");
    }

    /// <summary>Also matches incomplete strings and URLs, because they may contain a password, which must not end up in a file name.</summary>
    [GeneratedRegex(@"(^|\s)(Host|Server|Password)\s*=|;|://", RegexOptions.IgnoreCase)]
    private static partial Regex ConnectionString();

    /// <summary>Other users of the machine must not read the file, because it will contain addresses and password hashes.</summary>
    [UnsupportedOSPlatform("windows")]
    private static void CreatePrivately(string file) =>
        new FileStream(file, new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.Write, Share = FileShare.ReadWrite, UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite }).Dispose();
}
