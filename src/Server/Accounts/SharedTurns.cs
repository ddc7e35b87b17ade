/*
 * Hands out a fixed number of turns by priority instead of by arrival. A request is queued with
 * its household's running total, Begin starts whatever fits, and the awaiting caller gets the Turn
 * as its lease. Disposing that calls End, which returns the turns and starts the next. The queue
 * and the counters change only under _lock.
 */
using System.Threading.RateLimiting;

namespace Quenta.Server.Accounts;

/// <summary>
/// The turns that all machines share. When some of them have to wait, the one that has had the least since then is next. So nobody waits
/// long behind a crowd that always wants more.
/// </summary>
internal sealed class SharedTurns(int most) : PartitionedRateLimiter<(string Account, string Machine)>
{
    private readonly Lock _lock = new();
    private readonly PriorityQueue<Turn, (long Had, long Number)> _waiting = new();
    private readonly Dictionary<string, long> _had = [];
    private long _number;
    private int _free = most;

    public override RateLimiterStatistics? GetStatistics((string Account, string Machine) sender) => null;

    protected override RateLimitLease AttemptAcquireCore((string Account, string Machine) sender, int count) => throw new NotSupportedException();

    protected override async ValueTask<RateLimitLease> AcquireAsyncCore((string Account, string Machine) sender, int count, CancellationToken gone)
    {
        var turn = new Turn(this, count);
        var household = Internet.Neighborhood(sender.Machine);
        lock (_lock)
        {
            // With its own count, so that small ones are before large ones.
            _had[household] = _had.GetValueOrDefault(household) + count;
            // If A asks for three single turns and then B for one, their totals are 1, 2, 3 and 1.
            // B comes second, because the number decides between equal totals.
            _waiting.Enqueue(turn, (_had[household], _number++));
            Begin();
        }
        // Registered after queueing, because a token that is already cancelled calls GiveUp at
        // once, which must find the turn.
        await using var hangingUp = gone.Register(() => GiveUp(turn, gone));
        await turn.Begins.Task;
        return turn;
    }

    private void Begin()
    {
        // Stops at the first turn that doesn't fit, even if a smaller one behind it would, so
        // large ones aren't overtaken forever.
        while (_waiting.TryPeek(out var next, out _) && next.Count <= _free)
        {
            _free -= _waiting.Dequeue().Count;
            next.Begins.SetResult();
        }
        if (_waiting.Count == 0) _had.Clear();
    }

    private void GiveUp(Turn turn, CancellationToken gone)
    {
        lock (_lock)
        {
            // Already begun, so the lease has to return it.
            if (!_waiting.Remove(turn, out _, out _)) return;
            turn.Begins.SetCanceled(gone);
            // The removed turn may have held up smaller ones.
            Begin();
        }
    }

    private void End(Turn turn)
    {
        lock (_lock)
        {
            _free += turn.Count;
            // Disposing again then returns nothing.
            turn.Count = 0;
            Begin();
        }
    }

    private sealed class Turn(SharedTurns turns, int count) : RateLimitLease
    {
        public int Count { get; set; } = count;

        /// <summary>
        /// SetResult is called under the lock, so the waiting request must not continue inside that
        /// call.
        /// </summary>
        public TaskCompletionSource Begins { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public override bool IsAcquired => true;

        public override IEnumerable<string> MetadataNames => [];

        public override bool TryGetMetadata(string metadataName, out object? metadata)
        {
            metadata = null;
            return false;
        }

        protected override void Dispose(bool disposing) => turns.End(this);
    }
}
