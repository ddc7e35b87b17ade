/*
 * Finds texts by key, first in the player's language, then in English, then in the caller's
 * fallback. The first use of Instance loads the stored language, or the system's if none is stored
 * or its texts can't be read. Load replaces the language, the font language and both tables
 * together, so that they match.
 */
using System.Text.Json;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>The texts in the player's language, with the English ones as a fallback.</summary>
public sealed class LocalizationManager
{
    private static LocalizationManager? _instance;

    private Dictionary<string, string> _texts = [];
    private Dictionary<string, string> _englishTexts = [];

    private LocalizationManager()
    {
        var chosen = VadPlayerPrefs.GetPreferredLocalization();
        // An unknown code counts as English here, not as a missing choice.
        if (chosen.Length == 0 || !Load(Languages.FromCode(chosen))) LoadSystemLanguage();
    }

    public static LocalizationManager Instance => _instance ??= new LocalizationManager();

    public PreferredLocalization preferredLocalization { get; private set; }

    /// <summary>A language without texts is shown in English.</summary>
    public static bool HasTexts(PreferredLocalization language) => Device.Assets.Exists(PathOf(language));

    /// <summary>The language code in the names of files.</summary>
    public string LocaleIdentifierForPreferredLanguage() => Languages.Code(preferredLocalization);

    /// <summary>An empty text counts as missing.</summary>
    public string GetLocalizedString(string? key, string? fallback)
    {
        // Without a key even the fallback is ignored.
        if (key is null) return "";
        if (_texts.TryGetValue(key, out var text) && text.Length > 0) return text;
        return _englishTexts.TryGetValue(key, out text) && text.Length > 0 ? text : fallback ?? "";
    }

    /// <summary>Screens use the new language only after a restart.</summary>
    public void SetPreferredLocalization(PreferredLocalization language)
    {
        // The choice is stored even if its texts are missing and English is shown, so the next
        // start tries it again.
        Load(language);
        VadPlayerPrefs.SetPreferredLocalization(Languages.Code(language));
    }

    /// <summary>Goes back to the system's language.</summary>
    public void ResetPreferredLocalization()
    {
        // The constructor takes an empty code as no choice and follows the system again.
        VadPlayerPrefs.SetPreferredLocalization("");
        LoadSystemLanguage();
    }

    private void LoadSystemLanguage() => Load(Languages.FromSystem(Device.System.Language));

    private bool Load(PreferredLocalization language)
    {
        var texts = Read(language);
        // If a language has no texts, everything else must be English, too.
        preferredLocalization = texts is null ? PreferredLocalization.English : language;
        Fonts.Language = Languages.Code(preferredLocalization);
        // For English, both tables are the same dictionary and the file is read once. If Swedish
        // has no texts, the English table serves as both, and the result is false.
        _englishTexts = language == PreferredLocalization.English ? texts ?? [] : Read(PreferredLocalization.English) ?? [];
        _texts = texts ?? _englishTexts;
        return texts is not null;
    }

    /// <summary>
    /// Returns null if the file is missing or unreadable. A file with an empty object gives an
    /// empty table, which Load counts as success.
    /// </summary>
    internal static Dictionary<string, string>? Read(PreferredLocalization language)
    {
        var path = PathOf(language);
        if (!Device.Assets.Exists(path))
        {
            VadLogger.Log($"There are no texts for {language} yet");
            return null;
        }
        try
        {
            using var stream = Device.Assets.Open(path);
            using var json = JsonDocument.Parse(stream);
            var texts = new Dictionary<string, string>();
            // The last of several equal names wins. A root that isn't an object throws
            // InvalidOperationException, which is caught below.
            foreach (var text in json.RootElement.EnumerateObject()) texts[text.Name] = text.Value.ToString();
            return texts;
        }
        catch (Exception error) when (error is IOException or JsonException or InvalidOperationException)
        {
            ErrorLog.Write($"The texts in {path} cannot be read, so they are shown in English", error);
            return null;
        }
    }

    private static string PathOf(PreferredLocalization language) => $"{PathsInfo.localizationsPath}/{Languages.Code(language)}.json";
}
