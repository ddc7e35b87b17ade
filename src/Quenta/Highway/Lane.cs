namespace Quenta.Highway;

/// <summary>Things along the highway in the order of their start, and those of them that are in sight. The others cost nothing.</summary>
public sealed class Lane<T> where T : IHighwayObject
{
    private T[] _all = [];

    // The furthest end of a thing and all before it; rises along the lane.
    private float[] _reach = [];
    private int _first;
    private int _end;

    public ReadOnlySpan<T> All => _all;

    public ReadOnlySpan<T> InSight => _all.AsSpan(_first, _end - _first);

    /// <summary>Replaces everything. Nothing is in sight until <see cref="LookAt"/>.</summary>
    public void Fill(IEnumerable<T> things)
    {
        _all = [.. things.OrderBy(thing => thing.startPosition)];
        _reach = new float[_all.Length];
        var reach = float.NegativeInfinity;
        for (var i = 0; i < _all.Length; i++) _reach[i] = reach = Math.Max(reach, _all[i].endPosition);
        Clear();
    }

    /// <summary>Puts everything out of sight.</summary>
    public void Clear() => _first = _end = 0;

    /// <summary>Moves on from where it looked last, which is near as a rule.</summary>
    public void LookAt(float from, float to)
    {
        while (_end > 0 && _all[_end - 1].startPosition >= to) _end--;
        while (_end < _all.Length && _all[_end].startPosition < to) _end++;
        while (_first > 0 && _reach[_first - 1] > from) _first--;
        while (_first < _end && _reach[_first] <= from) _first++;
        _first = Math.Min(_first, _end);
    }
}
