using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>A check mark over the top right corner of its parent.</summary>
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

/// <summary>A dot for something new, over the top right corner of its parent.</summary>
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

