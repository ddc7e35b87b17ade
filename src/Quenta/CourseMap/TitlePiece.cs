using System.Text.RegularExpressions;
using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>A piece of a title: a text by its key, or a literal one, which may have a Russian form.</summary>
internal sealed partial record TitlePiece(string? Key = null, string Text = "", string? Ru = null)
{
    public static bool IsRussian => Language == "ru";

    private static string Language => LocalizationManager.Instance.LocaleIdentifierForPreferredLanguage();

    /// <summary>The title in the player's language; its pieces are joined with nothing between them.</summary>
    public static string Join(IEnumerable<TitlePiece> title) => string.Concat(title.Select(piece =>
        piece.Key is { } key ? Localized.String(key) : IsRussian && piece.Ru is { } russian ? russian : Literal(piece.Text)));

    /// <summary>French keeps a colon away from its word, and some countries have another letter for the chord of B.</summary>
    private static string Literal(string text) =>
        ChordOfB().Replace(Language == "fr" ? text.Replace(":", "\u00A0:") : text, chord => PitchNamesList.Shown(chord.Value));

    [GeneratedRegex(@"\bBm?\b")]
    private static partial Regex ChordOfB();
}
