namespace Quenta.Audio;

/// <summary>
/// Takes the program's own sound, as the loudspeakers bring it back, out of the samples of the microphone: a song would play itself.
/// While nothing of it is heard, as with headphones, the samples stay untouched.
/// </summary>
internal sealed class OwnSound
{
    private const int Block = EchoCanceller.Block;
    private const int Length = AudioController.WindowLength;

    // Blocks that speak for there being something to take out; so many are enough, and more than the most count no longer.
    private const double Needed = 4;
    private const double Most = 8;
    private const double Doubt = .3;

    /// <summary>Power of a sample below which the estimate says nothing.</summary>
    private const float Silence = 1e-7f;

    private readonly EchoCanceller _echo = new();
    private readonly float[] _own = new float[Length];
    private readonly float[] _rest = new float[Length];
    private double _proof;
    private bool _isHeard;

    /// <summary>What was taken out; empty when nothing was.</summary>
    public ReadOnlySpan<float> Own => _isHeard ? _own : [];

    /// <summary>Call it for each step, also when nobody wants the samples: it learns the way through the room.</summary>
    /// <param name="window">The newest samples of the microphone. What is the program's own is taken out of them.</param>
    /// <param name="played">What the loudspeakers got during the last step.</param>
    public void TakeOut(Span<float> window, ReadOnlySpan<float> played)
    {
        _own.AsSpan(Block).CopyTo(_own);
        _rest.AsSpan(Block).CopyTo(_rest);
        var heard = window[^Block..];
        var own = _own.AsSpan(Length - Block);
        var rest = _rest.AsSpan(Length - Block);
        _echo.Hear(heard, played, own);
        for (var i = 0; i < Block; i++) rest[i] = heard[i] - own[i];

        float all = Power(heard), taken = Power(own);
        if (Power(rest) < .5f * all) _proof = Math.Min(Most, _proof + 1);
        else if (taken > 2 * all && taken > Silence * Block) _proof = Math.Max(0, _proof - Doubt);
        _isHeard = _proof >= Needed || (_isHeard && _proof > 0);
        if (_isHeard) _rest.CopyTo(window);
    }

    /// <summary>What was played and what is heard no longer belong together as before.</summary>
    public void Reset()
    {
        _echo.Reset();
        Array.Clear(_own);
        Array.Clear(_rest);
        _proof = 0;
        _isHeard = false;
    }

    internal static float Power(ReadOnlySpan<float> samples)
    {
        float sum = 0;
        foreach (var sample in samples) sum += sample * sample;
        return sum;
    }
}
