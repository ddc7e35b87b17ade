using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>Who plays by ear has a while to find the notes. Then he is led on to play, and at last they are shown. A pause doesn't count.</summary>
internal sealed class EarPatience(RunState run)
{
    private const double Listening = 80;
    private const double All = 100;

    private readonly double _start = VadGameTime.TimeWithoutPause();
    private bool _hasLedOn;

    /// <summary>Once a frame: true when the player has listened long enough and is to play now.</summary>
    public bool LeadsOn()
    {
        if (!run.Setup.IsByEar) return false;
        var passed = VadGameTime.TimeWithoutPause() - _start;
        run.isRetired |= passed > All;
        if (_hasLedOn || passed < Listening) return false;
        return _hasLedOn = true;
    }
}
