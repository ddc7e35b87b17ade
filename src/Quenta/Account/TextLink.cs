using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Account;

/// <summary>A word that leads somewhere else.</summary>
internal sealed class TextLink : Button
{
    public TextLink(string text)
    {
        FocusRadius = Look.RadiusSmall;
        Add(new Label(text, Look.TypeLabel with { Weight = Look.WeightStrong }) { Wrap = false });
    }
}
