using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>The delay of sounds that the player chooses by hand, in place of the measured ones. In milliseconds.</summary>
internal sealed class DelayChoice
{
    public const int Longest = 450;
    private const int ShortestKept = 50;
    private const int LongestKept = 400;

    private int _inForce = -1;
    private int _picked = -1;

    public static int InForce => (int)(GameInfo.GetTotalDelayTime() * 1000);

    /// <summary>A run begins: what was picked before counts no more.</summary>
    public void Begin()
    {
        _inForce = InForce;
        _picked = -1;
    }

    public void Pick(int delay)
    {
        if (delay >= ShortestKept) _picked = Math.Min(delay, LongestKept);
    }

    /// <summary>Keeps what was picked last, once the player has let go; true when that is another delay.</summary>
    public bool Keep()
    {
        if (_picked < 0 || _picked == _inForce) return false;
        _inForce = _picked;
        VadPlayerPrefs.ClearDetectionTimes();
        VadPlayerPrefs.AddDetectionTime(_picked);
        GameInfo.LoadInputDelay("");
        return true;
    }
}
