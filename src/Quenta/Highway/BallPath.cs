namespace Quenta.Highway;

/// <summary>The places and strings where the ball touches down.</summary>
public sealed class BallPath
{
    private readonly List<float> _x = [];
    private readonly List<float> _y = [];

    public IReadOnlyList<float> X => _x;

    /// <summary>Finds the hop at a position on the highway: its first and last string, and the share that is done.</summary>
    public bool TryFind(float x, out float from, out float to, out float done)
    {
        from = to = done = 0;
        var next = _x.BinarySearch(x);
        if (next < 0) next = ~next;
        if (next <= 0 || next >= _x.Count) return false;
        from = _y[next - 1];
        to = _y[next];
        done = (x - _x[next - 1]) / (_x[next] - _x[next - 1]);
        return true;
    }

    internal void Add(float x, float y)
    {
        if (_x.Count > 0 && x <= _x[^1]) return;
        _x.Add(x);
        _y.Add(y);
    }
}
