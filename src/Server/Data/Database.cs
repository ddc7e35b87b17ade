using System.Data.Common;
using System.Runtime.Versioning;
using Microsoft.Data.Sqlite;
using Npgsql;

namespace Quenta.Server.Data;

/// <summary>The same few statements for a file of SQLite and for PostgreSQL.</summary>
public sealed class Database : IDisposable
{
    private readonly DbDataSource _source;

    /// <summary>A file has one writer at a time. Here they come in turn, whoever has much to write; PostgreSQL needs none of it.</summary>
    private readonly SemaphoreSlim? _turn;

    /// <summary>A connection string of PostgreSQL names its host; everything else is the name of a file.</summary>
    public Database(string place)
    {
        var isFile = !place.Contains("Host=", StringComparison.OrdinalIgnoreCase);
        if (isFile && !OperatingSystem.IsWindows()) CreatePrivately(place);
        _turn = isFile ? new SemaphoreSlim(1) : null;
        _source = !isFile
            ? NpgsqlDataSource.Create(place)
            : SqliteFactory.Instance.CreateDataSource(new SqliteConnectionStringBuilder { DataSource = place, ForeignKeys = true }.ToString());
    }

    /// <summary>Brings the tables up to date, whichever version has made them.</summary>
    /// <param name="steps">Those of <see cref="Schema.Steps"/>.</param>
    public async Task Prepare(IReadOnlyList<FormattableString[]> steps)
    {
        if (_turn is not null)
        {
            // Who reads doesn't wait for who writes.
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

    /// <summary>Reads, and waits for nobody.</summary>
    public Task<T> Read<T>(Func<Work, Task<T>> action) => Run(action, isReading: true);

    /// <summary>Does something whole, or not at all.</summary>
    public async Task<T> Do<T>(Func<Work, Task<T>> action)
    {
        if (_turn is null) return await Run(action, isReading: false);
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

    private async Task<T> Run<T>(Func<Work, Task<T>> action, bool isReading)
    {
        await using var connection = await _source.OpenConnectionAsync();
        // Else a file would be locked for writing from the beginning.
        await using var transaction = connection is SqliteConnection file ? file.BeginTransaction(deferred: isReading) : await connection.BeginTransactionAsync();
        var result = await action(new Work(connection, transaction));
        await transaction.CommitAsync();
        return result;
    }

    /// <summary>It will hold addresses and hashes of passwords, which other users of the machine must not read.</summary>
    [UnsupportedOSPlatform("windows")]
    private static void CreatePrivately(string file) =>
        new FileStream(file, new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.Write, Share = FileShare.ReadWrite, UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite }).Dispose();
}
