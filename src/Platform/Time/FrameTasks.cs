using System.Collections;

namespace Quenta.Platform;

/// <summary>All running routines.</summary>
public static class FrameTasks
{
    private static readonly List<FrameTask> Running = [];

    /// <summary>Starts a routine. Without an owner it runs to its end, even across changes of scenes.</summary>
    public static FrameTask Start(IEnumerator routine, View? owner = null)
    {
        var task = new FrameTask(routine, owner);
        if (owner is { IsActive: false })
        {
            ErrorLog.Write($"Task {task.Name} was not started: {owner.Name} is not active");
            task.Stop();
            return task;
        }
        Running.Add(task);
        task.Step();
        return task;
    }

    internal static void Step()
    {
        // Tasks started during this loop have already taken their first step.
        for (int i = 0, count = Running.Count; i < count; i++) Running[i].Step();
        Running.RemoveAll(static task => task.IsDone);
    }

    /// <summary>Gives other threads time to finish work that routines are waiting for.</summary>
    internal static void AwaitThreads(int milliseconds)
    {
        for (var i = 0; i < Running.Count; i++)
            if (Running[i].Awaited is { IsCompleted: false } task)
                Task.WaitAny([task], milliseconds);
    }

    internal static void EndAll(View owner)
    {
        for (var i = 0; i < Running.Count; i++)
            if (Running[i].Owner == owner)
                Running[i].Stop();
    }

    internal static void Reset()
    {
        foreach (var task in Running) task.Stop();
        Running.Clear();
    }
}
