using System.Collections;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Keeps the screen awake while the player has both hands on the instrument.</summary>
public sealed class ScreenSleepManager : Singleton<ScreenSleepManager>
{
    private FrameTask? _revert;
    private int _delay;

    public void SetSleepTimeoutToNever()
    {
        Cancel();
        Device.System.KeepAwake = true;
    }

    /// <summary>Lets the screen sleep again after some seconds; with the virtual guitar at once.</summary>
    public void SetSleepTimeoutToSystem(int delay)
    {
        Cancel();
        if (!Device.System.KeepAwake) return;
        if (delay <= 0 || GameInfo.isVirtualGuitarMode)
        {
            Device.System.KeepAwake = false;
            return;
        }
        _delay = delay;
        _revert = FrameTasks.Start(Revert());
    }

    protected override void OnFocus(bool focused)
    {
        if (focused && _delay > 0) SetSleepTimeoutToSystem(_delay);
        else _revert?.Stop();
    }

    private void Cancel()
    {
        _revert?.Stop();
        _delay = 0;
    }

    private IEnumerator Revert()
    {
        yield return Wait.Seconds(_delay);
        _delay = 0;
        Device.System.KeepAwake = false;
    }
}
