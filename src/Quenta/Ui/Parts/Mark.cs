using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>Says that something is done. Stands over the upper right corner of the view that it is put into.</summary>
public sealed class Mark : View
{
    public Mark()
    {
        Anchor = Anchor.TopRight;
        X = Look.SpaceOverhang;
        Y = -Look.SpaceOverhang;
        Width = Height = Look.SizeMark;
        Background = new Surface(Look.Success) { Radius = Look.RadiusRound };
        Add(new IconView(Icon.Check, Look.SizeIconTiny) { Anchor = Anchor.Middle, Tone = Look.TextInk });
    }
}

/// <summary>Says that something is new, over the upper right corner.</summary>
public sealed class NewsDot : View
{
    public NewsDot()
    {
        Anchor = Anchor.TopRight;
        X = Look.SpaceHair;
        Y = -Look.SpaceHair;
        Width = Height = Look.SizeBall;
        Background = new Surface(Look.Danger) { Radius = Look.RadiusRound };
    }
}

/// <summary>A small number that asks for a look, over the upper right corner; gone at 0.</summary>
public sealed class CountBadge : View
{
    private readonly Label _text;

    public CountBadge(int count = 0)
    {
        Anchor = Anchor.TopRight;
        X = Look.SpaceOverhang;
        Y = -Look.SpaceOverhang;
        Height = Look.SizeMark;
        Background = new Surface(Look.Danger) { Radius = Look.RadiusMark };
        _text = Add(new Label("", Look.TypeCaption with { Weight = Look.WeightTitle })
        {
            Anchor = Anchor.Fill, Color = Look.TextInk, TextAlign = Align.Center, VerticalAlign = Align.Center,
        });
        Count = count;
    }

    public int Count
    {
        get;
        set
        {
            field = value;
            _text.Text = value.ToString();
            Width = Math.Max(Look.SizeMark, _text.Measure(float.PositiveInfinity).Width + Look.SpaceTight);
            Active = value > 0;
        }
    }
}
