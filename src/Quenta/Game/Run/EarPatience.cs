using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>The time limits for playing by ear. After a while of listening, the player must play; later, the notes are shown. Pauses don't count.</summary>
internal sealed class EarPatience(RunState run)
{
    private const double Listening = 80;
    private const double All = 100;

    /// <summary>Seconds to try the notes once they are shown.</summary>
    private const double TryingOut = 50;

    private double _start;
    private bool _hasLedOn;

    /// <summary>Seconds until the notes are shown; below 0 they are.</summary>
    public double Left => All - (VadGameTime.TimeWithoutPause() - _start);

    /// <summary>The notes have been shown long enough to try them.</summary>
    public bool IsOver => run.Setup.IsByEar && Left < -TryingOut;

    /// <summary>Gives the player all the time, and hides the notes again.</summary>
    public void Begin()
    {
        _start = VadGameTime.TimeWithoutPause();
        _hasLedOn = run.isRetired = false;
    }

    /// <summary>Call it once a frame. True once, when the player has listened long enough and must play.</summary>
    public bool LeadsOn()
    {
        if (!run.Setup.IsByEar) return false;
        run.isRetired |= Left < 0;
        if (_hasLedOn || Left > All - Listening) return false;
        return _hasLedOn = true;
    }
}
