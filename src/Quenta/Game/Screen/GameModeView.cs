using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Game;

/// <summary>Shows the charge on the highway, with smooth changes.</summary>
public sealed class GameModeView(HighwayState highway) : View
{
    // The shares of the remaining distance to move in a sixtieth of a second, and the distances at which a value reaches its target.
    private const float ChargeSpeed = .2f;
    private const float ChargeRest = .1f;
    private const float FailSpeed = .05f;
    private const float FailRest = .5f;

    private Mode _mode;
    private float _chargeSpeed;
    private float _charge, _wantedCharge;
    private float _fail, _wantedFail;

    public enum Mode
    {
        Play = 0,
        Survival = 1,
        Practice = 2,
        Drill = 3,
    }

    /// <summary>Starts a mode: Play and Survival with a full charge, the others with an empty one.</summary>
    public void SetMode(Mode mode)
    {
        _mode = mode;
        highway.IsPassed = highway.IsListening = false;
        _fail = _wantedFail = 0;
        SetCounter(mode is Mode.Play or Mode.Survival ? 100 : 0, instant: true);
        Show();
    }

    /// <param name="counter">The charge in percent, which may be above 100.</param>
    /// <param name="instant">Show the new value without an animation.</param>
    public void SetCounter(int counter, bool instant = false)
    {
        _chargeSpeed = ChargeSpeed;
        _wantedCharge = Math.Max(counter, 0);
        // The red tint only makes sense where the player can lose.
        if (_mode is Mode.Play or Mode.Survival) _wantedFail = Math.Min(100 - counter, 100);
        if (instant) _charge = _wantedCharge;
    }

    /// <summary>The player listens to the piece, so the charge is inactive until the next <see cref="SetMode"/>.</summary>
    public void SetListenMode()
    {
        highway.IsListening = true;
        _charge = _wantedCharge = 0;
        Show();
    }

    public void SetSuccess()
    {
        highway.IsPassed = !highway.Setup.IsInstantPause;
        _chargeSpeed = 1;
    }

    /// <summary>The run is lost. Shows the red tint at once.</summary>
    public void SetFailed() => _fail = _wantedFail;

    protected override void OnStep()
    {
        _charge = Nearer(_charge, _wantedCharge, _chargeSpeed, ChargeRest);
        _fail = Nearer(_fail, _wantedFail, FailSpeed, FailRest);
        Show();
    }

    private void Show()
    {
        highway.Charge = Math.Clamp(_charge / 100, 0, 1);
        highway.Fail = Math.Clamp(_fail / 100, 0, 1);
    }

    private static float Nearer(float value, float wanted, float speed, float rest) =>
        Math.Abs(wanted - value) > rest ? wanted + (value - wanted) * MathF.Pow(1 - speed, 60 * FrameTime.Delta) : wanted;
}
