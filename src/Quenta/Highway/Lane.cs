namespace Quenta.Highway;

/// <summary>Objects on the highway, ordered by their start. Only those in sight are processed.</summary>
public sealed class Lane<T> where T : IHighwayObject
{
    private T[] _all = [];

    // The furthest end of each object and all before it, so it never decreases.
    private float[] _reach = [];
    private int _first;
    private int _end;

    public ReadOnlySpan<T> All => _all;

    public ReadOnlySpan<T> InSight => _all.AsSpan(_first, _end - _first);

    /// <summary>Replaces all objects. Nothing is in sight until <see cref="LookAt"/>.</summary>
    public void Fill(IEnumerable<T> things)
    {
        _all = [.. things.OrderBy(thing => thing.startPosition)];
        _reach = new float[_all.Length];
        var reach = float.NegativeInfinity;
        for (var i = 0; i < _all.Length; i++) _reach[i] = reach = Math.Max(reach, _all[i].endPosition);
        Clear();
    }

    /// <summary>Removes everything from view.</summary>
    public void Clear() => _first = _end = 0;

    /// <summary>Updates what is in sight. It starts from the last position, which is usually close.</summary>
    public void LookAt(float from, float to)
    {
        while (_end > 0 && _all[_end - 1].startPosition >= to) _end--;
        while (_end < _all.Length && _all[_end].startPosition < to) _end++;
        while (_first > 0 && _reach[_first - 1] > from) _first--;
        while (_first < _end && _reach[_first] <= from) _first++;
        _first = Math.Min(_first, _end);
    }
}
