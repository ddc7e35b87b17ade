using Quenta.Server.Data;

namespace Quenta.Server.Accounts;

/// <summary>
/// The database for players who are logged in. It limits how much they read and write at once, and all internet addresses get their turn.
/// Otherwise, a few with many accounts would keep everybody else waiting. Sending takes no turn, so a slow connection doesn't stop the others.
/// </summary>
public sealed class FairDatabase(Database database) : IDisposable
{
    private readonly Turns _reading = new(Environment.ProcessorCount, mostOfAll: Environment.ProcessorCount);

    // With PostgreSQL, this leaves most connections to logins.
    private readonly Turns _writing = database.HasOneWriter ? new Turns(1, mostOfAll: 1) : new Turns(10, mostOfAll: 10);

    /// <inheritdoc cref="Database.Read"/>
    public async Task<T> Read<T>(Caller caller, Func<Work, Task<T>> action, CancellationToken stop = default)
    {
        using var turn = await _reading.Take(caller.Account, caller.Machine, stop);
        return await database.Read(action, stop);
    }

    /// <summary>Runs a transaction, even if the client has gone: what a program sent just before it was closed is kept.</summary>
    public async Task<T> Do<T>(Caller caller, Func<Work, Task<T>> action)
    {
        using var turn = await _writing.Take(caller.Account, caller.Machine, CancellationToken.None);
        return await database.Do(action);
    }

    public void Dispose()
    {
        _reading.Dispose();
        _writing.Dispose();
    }
}
