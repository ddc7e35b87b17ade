using SkiaSharp;

namespace Quenta.Ui;

/// <summary>The background of a quiet button.</summary>
public enum Ground
{
    Night,

    /// <summary>A popup.</summary>
    Panel,

    /// <summary>A picture, which must not show through.</summary>
    Art,
}

/// <summary>A button for less important actions.</summary>
public class QuietButton : PushButton
{
    public QuietButton(string text = "", Icon? icon = null) : base(text, icon) => Ground = Ground.Night;

    public Ground Ground
    {
        get;
        set
        {
            field = value;
            Plate = value switch
            {
                Ground.Panel => Surface.PanelControl,
                Ground.Art => Surface.Card with { Radius = Look.RadiusControl, Shadow = default },
                _ => Surface.Control,
            };
            TextColor = Look.TextMain;
        }
    }

    protected override SKColor HoverLight => Look.LightOverQuiet;
}

/// <summary>A quiet button with only an icon.</summary>
public sealed class IconButton : QuietButton
{
    public IconButton(Icon icon) : base("", icon) => IsSquare = true;
}
