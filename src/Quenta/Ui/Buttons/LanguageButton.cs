using Quenta.Foundation;

namespace Quenta.Ui;

/// <summary>Says which language the program speaks, in that language.</summary>
public sealed class LanguageButton : QuietButton
{
    public LanguageButton() : base(Languages.Name(LocalizationManager.Instance.preferredLocalization), Icon.Translate)
    {
    }
}
