namespace Quenta.Foundation;

/// <summary>
/// The languages: each one's own name, and its code, which is used for the choice in the settings and as the name of its text file.
/// </summary>
public static class Languages
{
    private static readonly string[] Codes =
    [
        "en", "ru", "sv", "uk", "de", "fr", "es", "pt", "fi", "ko", "ja", "id", "pl", "zs", "zt", "tr", "it", "ro",
        "hu", "hbs", "cs", "bg", "el",
    ];

    private static readonly string[] Names =
    [
        "English", "Русский", "Svenska", "Українська", "Deutsch", "Français", "Español", "Português", "Suomi", "한국어", "日本語", "Indonesia",
        "Polski", "中文简体", "中文繁體", "Türkçe", "Italiano", "Română", "Magyar", "Srpskohrvatski", "Čeština", "Български", "Ελληνικά",
    ];

    public static PreferredLocalization[] All { get; } = Enum.GetValues<PreferredLocalization>();

    public static string Name(PreferredLocalization language) => Names.ElementAtOrDefault((int)language) ?? Names[0];

    public static string Code(PreferredLocalization language) => Codes.ElementAtOrDefault((int)language) ?? "en";

    /// <summary>English if the code is unknown.</summary>
    public static PreferredLocalization FromCode(string code) =>
        (PreferredLocalization)Math.Max(0, Array.IndexOf(Codes, code.ToLowerInvariant()));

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
