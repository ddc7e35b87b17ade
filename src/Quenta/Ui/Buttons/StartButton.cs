using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>The one button of a screen that shines. Enter presses it, whatever else is on the screen.</summary>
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

    /// <summary>Off while something else on the screen needs the light.</summary>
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

    protected override Surface PlateOf(SKColor tone) => Surface.Bright(tone, Look.RadiusCard) with { Glow = _isCalm ? Look.Shadow : Look.GlowWide(tone) };
}
