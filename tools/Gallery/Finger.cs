using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Gallery;

internal static class Finger
{
    /// <summary>Clicks the button with this text. Pass the English text; it is translated to the chosen language.</summary>
    public static void Press(this View page, string words)
    {
        var keys = LocalizationManager.Read(PreferredLocalization.English)!.Where(text => text.Value == words).Select(text => text.Key);
        var found = keys.Select(key => page.FindWords(Localized.String(key))).FirstOrDefault(view => view is not null) ?? page.FindWords(words);
        while (found is not Button) found = found?.Parent ?? throw new ArgumentException($"There is no \"{words}\" to press");
        ((Button)found).Click();
    }
}
