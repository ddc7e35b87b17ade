using System.Reflection;

namespace Quenta.Platform;

/// <summary>The views that override one of the On... methods, so that a frame calls only those.</summary>
internal sealed class StepList(string operation)
{
    private const BindingFlags Members = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    private readonly Type[] _parameters = [.. typeof(View).GetMethod(operation, Members)!.GetParameters().Select(parameter => parameter.ParameterType)];
    private readonly Dictionary<Type, bool> _overrides = [];
    private readonly List<View?> _views = [];
    private bool _hasGaps;

    public void Add(View view)
    {
        if (Overrides(view.GetType())) _views.Add(view);
    }

    public void Remove(View view)
    {
        if (!Overrides(view.GetType())) return;
        var index = _views.IndexOf(view);
        if (index < 0) return;
        // This may happen while the list is being iterated: leave a gap, and remove it before the next iteration.
        _views[index] = null;
        _hasGaps = true;
    }

    public void Run(Action<View> call)
    {
        if (_hasGaps) _views.RemoveAll(static view => view is null);
        _hasGaps = false;
        for (int i = 0, count = _views.Count; i < count; i++)
        {
            if (_views[i] is not { IsActive: true, Enabled: true } view) continue;
            if (!view.HasStarted)
            {
                view.HasStarted = true;
                view.Tell(nameof(View.OnStart), static started => started.OnStart());
            }
            view.Tell(operation, call);
            if (!view.IsStill && view.IsInSight) view.Stage?.Stir();
        }
    }

    private bool Overrides(Type type)
    {
        if (_overrides.TryGetValue(type, out var known)) return known;
        // Compare the parameters, too: a view may have another method with this name.
        var method = type.GetMethod(operation, Members, _parameters);
        return _overrides[type] = method!.DeclaringType != typeof(View);
    }
}
