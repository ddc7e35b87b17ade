namespace Quenta.Platform;

/// <summary>On or off.</summary>
public class Switch : Button
{
    private const float Seconds = .18f;

    private Tween? _sliding;

    public Switch() => Rest = 0;

    public bool IsOn
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            _sliding?.Stop();
            var from = Way;
            _sliding = Tween.Run(IsActive ? Seconds : 0, t =>
            {
                Way = from + ((value ? 1 : 0) - from) * t;
                OnStateChanged();
            }, Ease.SmoothStep);
            Changed?.Invoke(value);
        }
    }

    /// <summary>How far the head has slid: 0 off, 1 on.</summary>
    public float Way { get; private set; }

    /// <summary>It is really another state than before.</summary>
    public Action<bool>? Changed { get; set; }

    protected override void OnClick()
    {
        IsOn = !IsOn;
        base.OnClick();
    }
}
