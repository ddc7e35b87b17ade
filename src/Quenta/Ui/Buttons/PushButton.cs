using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A colored button with text, an icon or both. Text that is too long shrinks.</summary>
public class PushButton : Button
{
    private const float SmallestText = .7f;

    private readonly Row _content;
    private readonly IconView _icon;
    private readonly IconView _iconAfter;
    private readonly Label _text;

    public PushButton(string text = "", Icon? icon = null)
    {
        Height = Look.SizeControl;
        FocusRadius = Look.RadiusControl;
        _icon = new IconView(icon) { Active = icon is not null };
        _iconAfter = new IconView { Active = false };
        _text = new Label(text, Look.TypeStrong) { MaxLines = 1, SmallestZoom = SmallestText, VerticalAlign = Align.Center, Active = text.Length > 0 };
        _content = Add(new Row
        {
            Anchor = Anchor.Middle, Gap = Look.SpaceTight, Align = Align.Center, Padding = new Edges(Look.SpaceGroup, 0), Children = [_icon, _text, _iconAfter],
        });
        Tone = Look.Action;
    }

    /// <summary>The fill color. The text gets a color that is readable on it.</summary>
    public SKColor Tone
    {
        get;
        set
        {
            field = value;
            Plate = PlateOf(value);
            TextColor = Look.On(value);
        }
    }

    public string Text
    {
        get => _text.Text;
        set
        {
            _text.Text = value;
            _text.Active = value.Length > 0;
        }
    }

    public Icon? Icon
    {
        get => _icon.Icon;
        set
        {
            _icon.Icon = value;
            _icon.Active = value is not null;
        }
    }

    /// <summary>An icon after the text, as in "Next".</summary>
    public Icon? IconAfter
    {
        get => _iconAfter.Icon;
        set
        {
            _iconAfter.Icon = value;
            _iconAfter.Active = value is not null;
        }
    }

    public SKColor TextColor
    {
        get => _text.Color;
        set => _text.Color = _icon.Tone = _iconAfter.Tone = value;
    }

    /// <summary>Makes it as high as a <see cref="StartButton"/> next to it.</summary>
    public bool IsTall
    {
        init
        {
            Height = Look.SizeStart;
            FocusRadius = Look.RadiusCard;
            Plate = Plate with { Radius = Look.RadiusCard };
        }
    }

    /// <summary>Makes it square, for a single icon.</summary>
    public bool IsSquare
    {
        init
        {
            Width = Height;
            SidePadding = 0;
        }
    }

    /// <summary>Lies over the top right corner: a <see cref="Mark"/> or a <see cref="NewsDot"/>.</summary>
    public View Corner { init => Add(value); }

    protected Surface Plate { get; set; } = null!;

    protected virtual Surface PlateOf(SKColor tone) => Surface.Bright(tone, FocusRadius) with { Shadow = Look.Shadow };

    /// <summary>Painted over the button while the mouse is on it.</summary>
    protected virtual SKColor HoverLight => Look.LightOver;

    protected TextStyle TextStyle { get => _text.Style; set => _text.Style = value; }

    /// <summary>Space at both sides of the text, for buttons with a fixed width.</summary>
    public float SidePadding { set => _content.Padding = new Edges(value, 0); }

    protected override void OnStateChanged()
    {
        Alpha = Usable ? 1 : Look.Dimmed;
        base.OnStateChanged();
    }

    protected override void Draw(SKCanvas canvas)
    {
        Plate.Paint(canvas, Size);
        if (Light > 0) new Surface(HoverLight) { Radius = FocusRadius }.Paint(canvas, SKRect.Create(Size), Light);
    }
}
