using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>The only glowing button of a screen. Enter presses it, whatever has the focus.</summary>
public sealed class StartButton : PushButton
{
    private bool _isCalm;

    public StartButton(string text, Icon? icon = null) : base(text, icon)
    {
        Height = Look.SizeStart;
        FocusRadius = Look.RadiusCard;
        TextStyle = Look.TypeHeading with { LetterSpacing = 0, WordSpacing = 0 };
        Shortcut = Key.Enter;
        Tone = Look.Action;
    }

    /// <summary>Turn this off while something else on the screen should stand out.</summary>
    public bool Shines
    {
        get => !_isCalm;
        set
        {
            _isCalm = !value;
            Plate = PlateOf(Tone);
            Repaint();
        }
    }

    protected override Surface PlateOf(SKColor tone) => Surface.Bright(tone, Look.RadiusCard) with { Glow = _isCalm || !Usable ? Look.Shadow : Look.GlowWide(tone) };

    protected override void OnStateChanged()
    {
        Plate = PlateOf(Tone);
        base.OnStateChanged();
    }
}
