using System.Data.Common;
using System.Runtime.Versioning;
using System.Text.RegularExpressions;
using Microsoft.Data.Sqlite;
using Npgsql;

namespace Quenta.Server.Data;

/// <summary>The same few statements for a file of SQLite and for PostgreSQL.</summary>
public sealed partial class Database : IDisposable
{
    /// <summary>Three servers have room beside a backup, with the 100 connections that PostgreSQL allows by default.</summary>
    private const string SmallPool = "Maximum Pool Size=30;";

    private readonly DbDataSource _source;

    /// <summary>A file has one writer at a time. Here they come in turn, whoever has much to write; PostgreSQL needs none of it.</summary>
    private readonly SemaphoreSlim? _turn;

    /// <summary>A file, or a connection string of PostgreSQL.</summary>
    public Database(string place)
    {
        if (ConnectionString().IsMatch(place))
        {
            var settings = new NpgsqlConnectionStringBuilder(SmallPool + place);
            _source = NpgsqlDataSource.Create(settings);
            Place = $"{settings.Database} on {settings.Host}";
            return;
        }
        Place = Path.GetFullPath(place);
        if (!OperatingSystem.IsWindows()) CreatePrivately(Place);
        _turn = new SemaphoreSlim(1);
        _source = SqliteFactory.Instance.CreateDataSource(new SqliteConnectionStringBuilder { DataSource = Place, ForeignKeys = true }.ToString());
    }

    /// <summary>Where it lies, without any password.</summary>
    public string Place { get; }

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

    /// <summary>Reads, and waits for nobody. <paramref name="stop"/> ends what nobody wants to know any more.</summary>
    public Task<T> Read<T>(Func<Work, Task<T>> action, CancellationToken stop = default) => Run(action, isReading: true, stop);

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

    private async Task<T> Run<T>(Func<Work, Task<T>> action, bool isReading, CancellationToken stop = default)
    {
        await using var connection = await _source.OpenConnectionAsync(stop);
        // For PostgreSQL, each statement sees what is new anyway.
        if (isReading && _turn is null) return await action(new Work(connection, null, stop));
        // Else a file would be locked for writing from the beginning.
        await using var transaction = connection is SqliteConnection file ? file.BeginTransaction(deferred: isReading) : await connection.BeginTransactionAsync();
        var result = await action(new Work(connection, transaction, stop));
        await transaction.CommitAsync();
        return result;
    }

    /// <summary>Also one that says too little or comes as an address: it may hold a password, which must not become a file's name.</summary>
    [GeneratedRegex(@"^\s*(Host|Server)\s*=|;|://", RegexOptions.IgnoreCase)]
    private static partial Regex ConnectionString();

    /// <summary>It will hold addresses and hashes of passwords, which other users of the machine must not read.</summary>
    [UnsupportedOSPlatform("windows")]
    private static void CreatePrivately(string file) =>
        new FileStream(file, new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.Write, Share = FileShare.ReadWrite, UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite }).Dispose();
}
