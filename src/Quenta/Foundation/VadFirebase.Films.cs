using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Films about pieces, which open in the browser.</summary>
public static partial class VadFirebase
{
    /// <summary>Addresses by piece. For a film in one language, "-" and the language's code follow the piece's id.</summary>
    private static Dictionary<string, string> _films = [];

    /// <summary>The address of the film about a piece, in the player's language if possible; null if there is none.</summary>
    public static string? GetAnnotationVideoLink(string annotationId) =>
        _films.GetValueOrDefault(KeyOf(annotationId, LocalizationManager.Instance.LocaleIdentifierForPreferredLanguage())) ?? _films.GetValueOrDefault(annotationId);

    private static void ReadFilms(AnnotationLinks links)
    {
        var films = new Dictionary<string, string>(_films);
        foreach (var link in links.Links)
        {
            Set(link.AnnotationId, link.DefaultHref);
            foreach (var local in link.LocalizedHref) Set(KeyOf(link.AnnotationId, local.Locale), local.Href);
        }
        _films = films;

        void Set(string key, string address)
        {
            if (WebAddress.IsSafe(address)) films[key] = address;
            else films.Remove(key);
        }
    }

    private static string KeyOf(string annotationId, string language) => $"{annotationId}-{language}";
}
