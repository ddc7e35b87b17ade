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

