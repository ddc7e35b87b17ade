using System.Globalization;
using Quenta.Foundation;

namespace Quenta.Ui;

/// <summary>Says which language the program speaks, in that language.</summary>
public sealed class LanguageButton : QuietButton
{
    public LanguageButton() : base(NameOf(LocalizationManager.Instance.preferredLocalization), Icon.Translate)
    {
    }

    public static string NameOf(PreferredLocalization language)
    {
        var culture = CultureInfo.GetCultureInfo(Languages.Code(language) switch
        {
            "zs" => "zh-Hans",
            "zt" => "zh-Hant",
            "hbs" => "hr",
            var code => code,
        });
        return culture.TextInfo.ToTitleCase(culture.NativeName);
    }
}
