using System.Threading.RateLimiting;

namespace Quenta.Server.Accounts;

/// <summary>
/// Limits how much is done at once, so that a flood doesn't keep everybody else waiting. One person can't hold up the others, because an
/// account has only a part of its machine's turns, and machines take turns.
/// </summary>
/// <param name="most">The number of turns that one machine has at a time.</param>
/// <param name="mostOfAccount">The number of them that one account has.</param>
/// <param name="mostOfAll">The number of turns of all machines together.</param>
/// <param name="longestQueue">Further requests are refused. Without it, something else has to limit their number.</param>
public sealed class Turns(int most, int mostOfAccount = 1, int mostOfAll = int.MaxValue, int longestQueue = int.MaxValue) : IDisposable
{
    // A request waits for them in this order.
    private readonly PartitionedRateLimiter<(string Account, string Machine)> _limits = PartitionedRateLimiter.CreateChained(
        // Counted for each machine. Otherwise, a stranger who guesses a player's password would keep the player waiting.
        Limit(sender => sender, mostOfAccount, longestQueue),
        Limit(sender => sender.Machine, most, longestQueue),
        Limit(sender => Internet.Neighborhood(sender.Machine), most, longestQueue),
        new SharedTurns(mostOfAll));

    /// <summary>
    /// For passwords. Each takes a while on purpose, so a flood of them would otherwise stop everything else. The queue has room for more
    /// than get their turn before programs stop waiting.
    /// </summary>
    public static Turns OfPasswords()
    {
        var atOnce = Math.Max(1, Environment.ProcessorCount / 2);
        return new Turns(Math.Max(1, atOnce / 2), mostOfAll: atOnce, longestQueue: 5000);
    }

    /// <summary>Waits for a turn, which lasts until the result is disposed. It isn't acquired if the queue is full.</summary>
    /// <param name="account">The account's id or address.</param>
    /// <param name="machine">The internet address of the sender.</param>
    /// <param name="gone">Gives up the place in the queue when the client has gone.</param>
    /// <param name="count">The number of turns that it takes.</param>
    public ValueTask<RateLimitLease> Take(string account, string machine, CancellationToken gone, int count = 1) =>
        _limits.AcquireAsync((account, machine), count, gone);

    public void Dispose() => _limits.Dispose();

    private static PartitionedRateLimiter<(string Account, string Machine)> Limit<T>(Func<(string Account, string Machine), T> key, int most, int longestQueue) where T : notnull =>
        PartitionedRateLimiter.Create<(string Account, string Machine), T>(
            sender => RateLimitPartition.GetConcurrencyLimiter(key(sender), _ => new ConcurrencyLimiterOptions { PermitLimit = most, QueueLimit = longestQueue }));
}
