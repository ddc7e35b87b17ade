namespace Quenta.Compiler;

/// <summary>Random numbers that are the same on every machine, so that the same sources always give the same music.</summary>
public sealed class Dice(int seed)
{
    private ulong _state = (ulong)seed * 0x9E3779B97F4A7C15 + 0x1234567;

    /// <summary>An integer from 0 to <paramref name="end"/>, exclusive.</summary>
    public int Next(int end) => (int)(Step() % (uint)end);

    /// <summary>Between 0 and 1.</summary>
    public double Chance() => Step() / (double)uint.MaxValue;

    public T Pick<T>(IReadOnlyList<T> items) => items[Next(items.Count)];

    private uint Step()
    {
        _state += 0x9E3779B97F4A7C15;
        var mixed = _state;
        mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
        return (uint)((mixed ^ (mixed >> 31)) >> 32);
    }
}
