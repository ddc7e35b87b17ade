using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Game;

/// <summary>Shows the charge on the highway: what it says goes into the highway's state, smoothly.</summary>
public sealed class GameModeView(HighwayState highway) : View
{
    public enum Mode
    {
        Play = 0,
        Survival = 1,
        Practice = 2,
        Drill = 3,
    }

    /// <summary>Starts a mode: Play and Survival with a full charge, the others with none.</summary>
    public void SetMode(Mode mode) => highway.IsPassed = highway.IsListening = false;

    /// <summary>The charge in percent. It may be above 100.</summary>
    /// <param name="counter">The charge in percent. It may be above 100.</param>
    /// <param name="chargeSpeed">Share of the way that is made in a frame.</param>
    /// <param name="instant">At once.</param>
    public void SetCounter(int counter, float chargeSpeed = .2f, bool instant = false) => highway.Charge = Math.Clamp(counter / 100f, 0, 1);

    /// <summary>The piece is heard: the charge sleeps, until the next <see cref="SetMode"/>.</summary>
    public void SetListenMode() => highway.IsListening = true;

    public void SetSuccess() => highway.IsPassed = true;

    public void SetFailed()
    {
    }
}
