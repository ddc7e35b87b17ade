namespace Quenta.Platform;

/// <summary>On or off.</summary>
public class Switch : Button
{
    private const float Seconds = .18f;

    private bool _isOn;

    public Switch() => Rest = 0;

    public bool IsOn { get => _isOn; set => Set(value); }

    /// <summary>Position of the knob: 0 off, 1 on.</summary>
    public float Way { get; private set; }

    /// <summary>The state has actually changed.</summary>
    public Action<bool>? Changed { get; set; }

    /// <summary>Slides to this state, and calls <see cref="Changed"/> if it is a new one.</summary>
    public void Set(bool on, bool tell = true)
    {
        if (_isOn == on) return;
        _isOn = on;
        var from = Way;
        Tween.Run(IsActive ? Seconds : 0, t =>
        {
            Way = from + ((on ? 1 : 0) - from) * t;
            OnStateChanged();
        }, Ease.SmoothStep, this, nameof(Way));
        if (tell) Changed?.Invoke(on);
    }

    protected override void OnClick()
    {
        IsOn = !IsOn;
        base.OnClick();
    }
}
