using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Account;

/// <summary>A clickable text that leads to another form.</summary>
internal sealed class TextLink : Button
{
    public TextLink(string text)
    {
        FocusRadius = Look.RadiusSmall;
        Add(new Label(text, Look.TypeLabel with { Weight = Look.WeightStrong }) { Wrap = false });
    }
}
