using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>Who plays by ear has a while to find the notes. Then he is led on to play, and at last they are shown. A pause doesn't count.</summary>
internal sealed class EarPatience(RunState run)
{
    private const double Listening = 80;
    private const double All = 100;

    /// <summary>Seconds to try the notes once they are shown.</summary>
    private const double TryingOut = 50;

    private readonly double _start = VadGameTime.TimeWithoutPause();
    private bool _hasLedOn;

    /// <summary>Seconds until the notes are shown; below 0 they are.</summary>
    public double Left => All - (VadGameTime.TimeWithoutPause() - _start);

    /// <summary>The notes have been shown long enough to try them.</summary>
    public bool IsOver => run.Setup.IsByEar && Left < -TryingOut;

    /// <summary>Once a frame: true when the player has listened long enough and is to play now.</summary>
    public bool LeadsOn()
    {
        if (!run.Setup.IsByEar) return false;
        run.isRetired |= Left < 0;
        if (_hasLedOn || Left > All - Listening) return false;
        return _hasLedOn = true;
    }
}
