using Quenta.Foundation;

namespace Quenta.Content;

/// <summary>The name of a piece, and its composer or purpose.</summary>
public readonly record struct SongTitle(string Title, string About)
{
    /// <summary>For use without <see cref="About"/>: a title that is only a number also says what it counts, as in "Exercises 3.1".</summary>
    public string Alone => Title.Any(char.IsLetter) || About == "" ? Title : $"{About} {Title}";

    /// <summary>
    /// Splits a name from the catalogue: "A. Writer — Tune", or two lines of which the second is the title. Any other name is the
    /// title.
    /// </summary>
    public static SongTitle Of(string displayName)
    {
        var pieces = displayName.Split('—');
        if (pieces.Length == 1) pieces = displayName.Split('\n');
        return pieces is [var about, var title] ? new SongTitle(Piece(title.Trim()), Writer(about.Trim().Replace(":", ""))) : new SongTitle(displayName, "");
    }

    // Titles stay in their own language, except for the part that we add.
    private static string Piece(string title) => title.Replace("(first part", "(" + Localized.String("SONG_FIRST_PART", "first part"));

    /// <summary>"Traditional" is the only composer that needs a translation.</summary>
    private static string Writer(string name) => name == "Traditional" ? Localized.String("SONG_TRADITIONAL", name) : name;
}
