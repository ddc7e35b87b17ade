using System.Threading.RateLimiting;

namespace Quenta.Server.Accounts;

/// <summary>
/// Limits how many passwords are processed at once. Each takes a while on purpose, so a flood of them would otherwise stop everything
/// else. One person can't hold up the others, because an account has only one turn at a time, and machines take turns.
/// </summary>
public sealed class Turns : IDisposable
{
    /// <summary>More than get their turn before programs stop waiting.</summary>
    private const int LongestQueue = 5000;

    private static readonly int AtOnce = Math.Max(1, Environment.ProcessorCount / 2);

    // A request waits for them in this order.
    private readonly PartitionedRateLimiter<(string Email, string Machine)> _limits = PartitionedRateLimiter.CreateChained(
        // Counted for each machine. Otherwise, a stranger who guesses a player's password would keep the player waiting.
        Limit(sender => sender, 1),
        Limit(sender => sender.Machine, Math.Max(1, AtOnce / 2)),
        Limit(_ => "", AtOnce));

    /// <summary>Waits for a turn, which lasts until the result is disposed. It isn't acquired if the queue is full.</summary>
    /// <param name="email">The account's address.</param>
    /// <param name="machine">The internet address of the sender.</param>
    /// <param name="gone">Gives up the place in the queue when the client has gone.</param>
    public ValueTask<RateLimitLease> Take(string email, string machine, CancellationToken gone) => _limits.AcquireAsync((email, machine), 1, gone);

    public void Dispose() => _limits.Dispose();

    private static PartitionedRateLimiter<(string Email, string Machine)> Limit<T>(Func<(string Email, string Machine), T> key, int most) where T : notnull =>
        PartitionedRateLimiter.Create<(string Email, string Machine), T>(
            sender => RateLimitPartition.GetConcurrencyLimiter(key(sender), _ => new ConcurrencyLimiterOptions { PermitLimit = most, QueueLimit = LongestQueue }));
}
