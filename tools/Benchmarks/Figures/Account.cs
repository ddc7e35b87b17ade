/*
 * Measures how long synchronization blocks a frame, with an in-memory server in place of the
 * network. The player's progress is filled and marked as updated, then one run sends it all and
 * further runs read it back. LongestStep drives the client's coroutine by hand and times each of
 * its steps.
 */
using System.Collections;
using System.Diagnostics;
using System.Text;
using Quenta.Backend;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Benchmarks.Figures;

public static class Account
{
    /// <summary>A player with two years of progress logs in: the longest delay of a frame while all data goes to the server and back.</summary>
    public static void Synchronize()
    {
        APIClientSingleton.Instance.SetData(Catalogue.Read());
        Progress.Fill(new Random(1));
        VadPlayerPrefs.MarkAllUpdated();
        VadPlayerPrefs.SetHasFlushedUserLevelToBackend(true);
        BackendClient.API_URL = "https://quenta.example";
        Device.Web = new Echo();
        // Has to run first: it fills the echo that the reloads below read from.
        Measure.Tell("sending all of it, longest step", [LongestStep(needsReload: false)]);
        var times = new double[Measure.Times(20)];
        foreach (ref var time in times.AsSpan()) time = LongestStep(needsReload: true);
        Measure.Tell("reading all of it, longest step", times);
    }

    /// <summary>
    /// Nested routines wait on the stack while the innermost one runs, as a frame loop would do it.
    /// Waiting for a task comes after the clock is read, so only work on the calling thread counts.
    /// </summary>
    private static double LongestStep(bool needsReload)
    {
        var routines = new Stack<IEnumerator>([BackendClient.reloadData(needsReload)]);
        var longest = 0d;
        while (routines.TryPeek(out var routine))
        {
            var start = Stopwatch.GetTimestamp();
            if (!routine.MoveNext()) routines.Pop();
            else if (routine.Current is IEnumerator inner) routines.Push(inner);
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            if (routine.Current is Task task) task.Wait();
        }
        return longest;
    }

    /// <summary>A server that returns what it was sent.</summary>
    private sealed class Echo : IWeb
    {
        private readonly Dictionary<string, byte[]> _kept = [];

        public Task<WebResponse> Send(WebRequest request)
        {
            // The path up to its first dot is the key, so "/scores.set" and "/scores.get" share
            // "/scores" and a read returns the last body sent. Before that it gets "{}".
            var kind = new Uri(request.Address).AbsolutePath.Split('.')[0];
            if (request.Body is not null) _kept[kind] = request.Body;
            return Task.FromResult(new WebResponse(200, _kept.GetValueOrDefault(kind) ?? Encoding.UTF8.GetBytes("{}")));
        }
    }
}
