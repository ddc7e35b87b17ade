using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>The delay of sounds in milliseconds, set by the player in place of the measured one.</summary>
internal sealed class DelayChoice
{
    public const int Longest = 450;
    private const int ShortestKept = 50;
    private const int LongestKept = 400;

    private int _inForce = -1;
    private int _picked = -1;

    public static int InForce => (int)(GameInfo.GetTotalDelayTime() * 1000);

    /// <summary>Call it before a run. Forgets an earlier selection.</summary>
    public void Begin()
    {
        _inForce = InForce;
        _picked = -1;
    }

    public void Pick(int delay)
    {
        if (delay >= ShortestKept) _picked = Math.Min(delay, LongestKept);
    }

    /// <summary>Saves the selected delay when the player releases the slider. True if it has changed.</summary>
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
