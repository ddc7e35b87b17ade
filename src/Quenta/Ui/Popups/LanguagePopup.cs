using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>A list of all languages. Choosing the current one only closes the list.</summary>
public sealed class LanguagePopup : VadPopup
{
    private const float Wide = 760;

    private readonly LanguageList _list = new() { Grow = 1 };

    public LanguagePopup()
    {
        _list.Chosen = language =>
        {
            if (isAnimating) return;
            if (language == LocalizationManager.Instance.preferredLocalization) HideAnimated();
            else Chosen?.Invoke(language);
        };
        ContentView = new Column
        {
            Anchor = Anchor.Middle, Width = Wide, Padding = Look.SpaceSection, Gap = Look.SpaceGroup, Align = Align.Stretch, Background = Surface.Panel,
            Children = [new Label(Localized.String("SETTINGS_LANGUAGE", "Language"), Look.TypeTitle), _list],
        };
    }

    /// <summary>The player has chosen another language.</summary>
    public Action<PreferredLocalization>? Chosen { get; set; }
}
