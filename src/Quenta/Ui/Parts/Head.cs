using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A note head with a single number or letter: a fret, a level, a string. Never a word.</summary>
public class Head : View
{
    private readonly Label _text;

    public Head(string text, float width = Look.SizeHead)
    {
        Width = width;
        Height = width * 4 / 3;
        var style = width < Look.SizeHead ? Look.TypeStrong : width < Look.SizeHeadLarge ? Look.TypeHeading : Look.TypeTitle;
        _text = Add(new Label(text, style with { LetterSpacing = 0 }) { Anchor = Anchor.Fill, TextAlign = Align.Center, VerticalAlign = Align.Center });
        Tone = Look.Action;
    }

    /// <summary>A head with the number and color of a level.</summary>
    public static Head Level(int level, float width = Look.SizeHead) => new(level.ToString(), width) { Tone = Look.Level(level), TextColor = Look.On(Look.Level(level)) };

    public string Text { get => _text.Text; set => _text.Text = value; }

    public SKColor TextColor { get => _text.Color; set => _text.Color = value; }

    public SKColor Tone
    {
        get;
        set
        {
            field = value;
            Paint();
        }
    }

    /// <summary>Darkens the head, because the player hasn't reached it yet.</summary>
    public bool IsFar
    {
        get;
        set
        {
            field = value;
            if (value) TextColor = Look.TextMain;
            Paint();
        }
    }

    /// <summary>Lies over the top right corner: a <see cref="Mark"/> or a <see cref="NewsDot"/>.</summary>
    public View Corner { init => Add(value); }

    private void Paint()
    {
        var radius = Width < Look.SizeHead ? Look.RadiusSmall : Width < Look.SizeControl ? Look.RadiusHead : Look.RadiusCard;
        Background = IsFar
            ? new Surface(Look.Blend(Look.SurfaceFar.WithAlpha(255), Tone, Look.SurfaceFar.Alpha / 255f)) { Edge = Look.Edge, Radius = radius }
            : Surface.Bright(Tone, radius);
    }
}
