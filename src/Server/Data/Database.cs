using System.Data.Common;
using System.Runtime.Versioning;
using Microsoft.Data.Sqlite;
using Npgsql;

namespace Quenta.Server.Data;

/// <summary>The same few statements for a file of SQLite and for PostgreSQL.</summary>
public sealed class Database : IDisposable
{
    private readonly DbDataSource _source;

    /// <summary>A connection string of PostgreSQL names its host; everything else is the name of a file.</summary>
    public Database(string place)
    {
        var isFile = !place.Contains("Host=", StringComparison.OrdinalIgnoreCase);
        if (isFile && !OperatingSystem.IsWindows()) CreatePrivately(place);
        _source = !isFile
            ? NpgsqlDataSource.Create(place)
            : SqliteFactory.Instance.CreateDataSource(new SqliteConnectionStringBuilder { DataSource = place, ForeignKeys = true }.ToString());
    }

    public async Task Prepare()
    {
        if (_source is not NpgsqlDataSource)
        {
            // Who reads doesn't wait for who writes.
            await using var setUp = _source.CreateCommand("PRAGMA journal_mode = WAL");
            await setUp.ExecuteNonQueryAsync();
        }
        await Do(async work =>
        {
            // Several servers may start at the same time.
            if (_source is NpgsqlDataSource) await work.Run($"SELECT pg_advisory_xact_lock(7836882)");
            foreach (var table in Schema.Tables) await work.Run(table);
            return true;
        });
    }

    /// <summary>Does something whole, or not at all.</summary>
    public async Task<T> Do<T>(Func<Work, Task<T>> action)
    {
        await using var connection = await _source.OpenConnectionAsync();
        await using var transaction = await connection.BeginTransactionAsync();
        var result = await action(new Work(connection, transaction));
        await transaction.CommitAsync();
        return result;
    }

    public void Dispose() => _source.Dispose();

    /// <summary>It will hold addresses and hashes of passwords, which other users of the machine must not read.</summary>
    [UnsupportedOSPlatform("windows")]
    private static void CreatePrivately(string file) =>
        new FileStream(file, new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.Write, Share = FileShare.ReadWrite, UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite }).Dispose();
}
