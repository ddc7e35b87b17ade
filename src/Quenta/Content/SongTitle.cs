using Quenta.Foundation;

namespace Quenta.Content;

/// <summary>The name of a piece, and who wrote it or what it is for.</summary>
public readonly record struct SongTitle(string Title, string About)
{
    /// <summary>For places that show the title alone: a bare number needs a word for what it counts, as in "Exercises 3.1".</summary>
    public string Alone => Title.Any(char.IsLetter) || About == "" ? Title : $"{About} {Title}";

    /// <summary>
    /// Takes a name of the catalogue apart: "A. Writer — Tune", or two lines of which the second is the title. Every other
    /// name is a title as it stands.
    /// </summary>
    public static SongTitle Of(string displayName)
    {
        var pieces = displayName.Split('—');
        if (pieces.Length == 1) pieces = displayName.Split('\n');
        return pieces is [var about, var title] ? new SongTitle(Piece(title.Trim()), Writer(about.Trim().Replace(":", ""))) : new SongTitle(displayName, "");
    }

    // Titles stay in their own language, but for what we add.
    private static string Piece(string title) => title.Replace("(first part", "(" + Localized.String("SONG_FIRST_PART", "first part"));

    /// <summary>The only one who isn't a name.</summary>
    private static string Writer(string name) => name == "Traditional" ? Localized.String("SONG_TRADITIONAL", name) : name;
}
