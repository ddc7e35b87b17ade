namespace Quenta.Foundation;

/// <summary>
/// The languages: each one's own name, and its code, which is used for the choice in the settings and as the name of its text file.
/// </summary>
public static class Languages
{
    /// <summary>In the order of <see cref="PreferredLocalization"/>.</summary>
    private static readonly (string Code, string Name)[] Known =
    [
        ("en", "English"), ("ru", "Русский"), ("sv", "Svenska"), ("uk", "Українська"), ("de", "Deutsch"),
        ("fr", "Français"), ("es", "Español"), ("pt", "Português"), ("fi", "Suomi"), ("ko", "한국어"), ("ja", "日本語"),
        ("id", "Indonesia"), ("pl", "Polski"), ("zs", "中文简体"), ("zt", "中文繁體"), ("tr", "Türkçe"), ("it", "Italiano"),
        ("ro", "Română"), ("hu", "Magyar"), ("hbs", "Srpskohrvatski"), ("cs", "Čeština"), ("bg", "Български"),
        ("el", "Ελληνικά"),
    ];

    public static PreferredLocalization[] All { get; } = Enum.GetValues<PreferredLocalization>();

    public static string Name(PreferredLocalization language) => Known[(int)language].Name;

    public static string Code(PreferredLocalization language) => Known[(int)language].Code;

    /// <summary>English if the code is unknown.</summary>
    public static PreferredLocalization FromCode(string code) =>
        (PreferredLocalization)Math.Max(0, Array.FindIndex(Known, language => language.Code == code.ToLowerInvariant()));

    /// <summary>Finds the language for a system language such as "de-AT" or "zh-Hant-TW".</summary>
    public static PreferredLocalization FromSystem(string name)
    {
        var parts = name.ToLowerInvariant().Split('-', '_', '.');
        return FromCode(parts[0] switch
        {
            "be" => "ru",
            "sr" or "hr" or "bs" or "sh" => "hbs",
            "zh" when parts.Contains("hant") || parts.Contains("tw") || parts.Contains("hk") || parts.Contains("mo") => "zt",
            "zh" when parts.Contains("hans") || parts.Contains("cn") || parts.Contains("sg") => "zs",
            "in" => "id",
            var code => code,
        });
    }
}
