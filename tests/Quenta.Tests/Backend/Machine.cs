using System.Collections;
using System.Reflection;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Tests.Backend;

/// <summary>
/// One of several copies of the program that run side by side. The copy's memory and disk are put in place while it acts, and taken
/// away afterward.
/// </summary>
public sealed class Machine
{
    private static readonly FieldInfo[] Memory = [.. typeof(GameInfo).Assembly.GetTypes()
        .Where(type => type.Namespace is "Quenta.Foundation" or "Quenta.Backend" && type != typeof(ProgressStore) && !type.ContainsGenericParameters)
        .SelectMany(type => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
        .Where(field => !field.IsInitOnly && !field.IsLiteral)];
    private static readonly object?[] JustStarted = [.. Memory.Select(field => field.GetValue(null))];

    private static Machine? _acting;

    private readonly string _server;
    private readonly IWeb _web;
    private readonly ISettings _settings;
    private readonly ICredentials _credentials = new MemoryCredentials();
    private readonly Stack<IEnumerator> _routines = [];
    private object?[] _memory = JustStarted;
    private Task? _awaited;

    /// <param name="disk">The stored data to start with; nothing by default.</param>
    public Machine(string server, IWeb web, ISettings? disk = null)
    {
        (_server, _web, _settings) = (server, web, disk ?? new MemorySettings());
        // Removes a random difference between machines.
        Act(() => VadPlayerPrefs.SetHasFlushedUserLevelToBackend(true));
    }

    /// <summary>Whether a routine is still running.</summary>
    public bool IsBusy => _routines.Count > 0;

    public void Act(Action action) => Act(() =>
    {
        action();
        return true;
    });

    public T Act<T>(Func<T> action)
    {
        if (_acting != this)
        {
            // Otherwise unwritten data would end up on the next machine.
            ProgressStore.Flush();
            _acting?.Leave();
            for (var i = 0; i < Memory.Length; i++) Memory[i].SetValue(null, _memory[i]);
            _acting = this;
        }
        (Device.Settings, Device.Credentials, Device.Web) = (_settings, _credentials, _web);
        (BackendClient.API_URL, BackendClient.API_KEY) = (_server, LiveServer.ApiKey);
        return action();
    }

    /// <summary>Ends the program, whatever it is doing, and starts it again.</summary>
    public void Restart()
    {
        _awaited?.Wait();
        _routines.Clear();
        _awaited = null;
        ProgressStore.Flush();
        if (_acting == this) _acting = null;
        _memory = JustStarted;
    }

    /// <summary>Starts a routine, which continues with <see cref="Step"/>.</summary>
    public void Begin(Func<IEnumerator> routine)
    {
        _awaited?.Wait();
        _routines.Clear();
        _awaited = null;
        _routines.Push(Act(routine));
    }

    /// <summary>Continues until the routine has to wait for something, or ends.</summary>
    public void Step()
    {
        _awaited?.Wait();
        Act(() =>
        {
            while (_routines.TryPeek(out var routine))
            {
                if (!routine.MoveNext()) _routines.Pop();
                else if (routine.Current is IEnumerator inner) _routines.Push(inner);
                else
                {
                    _awaited = routine.Current as Task;
                    return;
                }
            }
        });
    }

    /// <summary>Runs a routine to its end.</summary>
    public void Run(Func<IEnumerator> routine)
    {
        Begin(routine);
        while (IsBusy) Step();
    }

    private void Leave() => _memory = [.. Memory.Select(field => field.GetValue(null))];
}
