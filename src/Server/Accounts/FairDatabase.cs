using Quenta.Server.Data;

namespace Quenta.Server.Accounts;

/// <summary>
/// The database for players who are logged in. It limits how much is read and written at once for one internet address. Otherwise, many
/// accounts there would keep everybody else waiting. Sending takes no turn, so a slow connection in a school doesn't stop the others.
/// </summary>
public sealed class FairDatabase(Database database) : IDisposable
{
    private readonly Turns _reading = new(Environment.ProcessorCount);

    // With PostgreSQL, this leaves most connections to the others.
    private readonly Turns _writing = new(database.HasOneWriter ? 1 : 10);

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
