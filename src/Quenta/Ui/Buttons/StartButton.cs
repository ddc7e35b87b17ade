using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>The one button of a screen that shines. Enter presses it, whatever else is on the screen.</summary>
public sealed class StartButton : PushButton
{
    public StartButton(string text, Icon? icon = null) : base(text, icon)
    {
        Height = Look.SizeStart;
        FocusRadius = Look.RadiusCard;
        TextStyle = Look.TypeHeading with { LetterSpacing = 0, WordSpacing = 0 };
        Shortcut = Key.Enter;
        Shines = true;
    }

    /// <summary>Off while something else on the screen needs the light.</summary>
    public bool Shines { get; set; }

    protected override void Draw(SKCanvas canvas)
    {
        Plate = Surface.Bright(Tone, FocusRadius) with { Glow = Shines ? Look.GlowWide(Tone) : Look.Shadow };
        base.Draw(canvas);
    }
}
