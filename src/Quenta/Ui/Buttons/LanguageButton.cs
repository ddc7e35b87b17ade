using Quenta.Foundation;

namespace Quenta.Ui;

/// <summary>Shows the name of the current language.</summary>
public sealed class LanguageButton : QuietButton
{
    public LanguageButton() : base(Languages.Name(LocalizationManager.Instance.preferredLocalization), Icon.Translate)
    {
    }
}
