using System.Collections;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>
/// Keeps the screen awake while the player's hands are on the instrument. If the player switches to another window, the screen may
/// sleep unless a piece is playing.
/// </summary>
public sealed class ScreenSleepManager : Singleton<ScreenSleepManager>
{
    private FrameTask? _revert;
    private int _delay;
    private bool _isWanted;
    private bool _hasFocus = true;

    /// <summary>A piece is playing, and the player may be listening from another window.</summary>
    public bool IsPlaying
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    }

    public void SetSleepTimeoutToNever()
    {
        Cancel();
        Want(true);
    }

    /// <summary>Lets the screen sleep again after this many seconds, or at once with the virtual guitar.</summary>
    public void SetSleepTimeoutToSystem(int delay)
    {
        Cancel();
        if (!_isWanted) return;
        if (delay <= 0 || GameInfo.isVirtualGuitarMode)
        {
            Want(false);
            return;
        }
        _delay = delay;
        _revert = FrameTasks.Start(Revert());
    }

    protected override void OnFocus(bool focused)
    {
        _hasFocus = focused;
        Apply();
        if (focused && _delay > 0) SetSleepTimeoutToSystem(_delay);
        else _revert?.Stop();
    }

    private void Want(bool awake)
    {
        _isWanted = awake;
        Apply();
    }

    private void Apply()
    {
        var isAwake = _isWanted && (_hasFocus || IsPlaying);
        if (Device.System.KeepAwake != isAwake) Device.System.KeepAwake = isAwake;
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
        Want(false);
    }
}
