namespace Quenta.Audio;

/// <summary>
/// Removes the program's own sound, which returns from the loudspeakers, from the microphone's samples. Otherwise, a song would play
/// itself. If none of it is heard, for example with headphones, the samples stay unchanged.
/// </summary>
internal sealed class OwnSound
{
    private const int Block = EchoCanceller.Block;
    private const int Length = AudioController.WindowLength;

    // Blocks that indicate audible own sound: how many are needed, how many count at most, and how much a block against it subtracts.
    private const double Needed = 4;
    private const double Most = 8;
    private const double Doubt = .3;

    /// <summary>Below this power per sample, the estimate means nothing.</summary>
    private const float Silence = 1e-7f;

    private readonly EchoCanceller _echo = new();
    private readonly float[] _own = new float[Length];
    private readonly float[] _rest = new float[Length];
    private double _proof;
    private bool _isHeard;

    /// <summary>The removed sound; empty if nothing was removed.</summary>
    public ReadOnlySpan<float> Own => _isHeard ? _own : [];

    /// <summary>Call it for each step, even if nobody needs the samples, because it learns how the room responds.</summary>
    /// <param name="window">The newest samples from the microphone. The program's own sound is removed from them.</param>
    /// <param name="played">The sound sent to the loudspeakers during the last step.</param>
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

    /// <summary>Starts over, because the played and the recorded sound are no longer aligned.</summary>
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
