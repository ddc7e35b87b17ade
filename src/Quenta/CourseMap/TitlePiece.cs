using System.Text.RegularExpressions;
using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>A piece of a title: a text key, or a literal text, which may have a Russian version.</summary>
internal sealed partial record TitlePiece(string? Key = null, string Text = "", string? Ru = null)
{
    public static bool IsRussian => Language == "ru";

    private static string Language => LocalizationManager.Instance.LocaleIdentifierForPreferredLanguage();

    /// <summary>The title in the player's language; its pieces are joined without spaces.</summary>
    public static string Join(IEnumerable<TitlePiece> title) => string.Concat(title.Select(piece =>
        piece.Key is { } key ? Localized.String(key) : IsRussian && piece.Ru is { } russian ? russian : Literal(piece.Text)));

    /// <summary>French puts a space before a colon, and some countries call the B chord H.</summary>
    private static string Literal(string text) =>
        ChordOfB().Replace(Language == "fr" ? text.Replace(":", "\u00A0:") : text, chord => PitchNamesList.Shown(chord.Value));

    [GeneratedRegex(@"\bBm?\b")]
    private static partial Regex ChordOfB();
}
