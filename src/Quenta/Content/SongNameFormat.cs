using System.Globalization;

namespace Quenta.Content;

/// <summary>Titles for items that are named after the file of their score.</summary>
public static class SongNameFormat
{
    /// <summary>Turns "its_a_song_melody.mscx" into "It's A Song".</summary>
    public static string FromMusescoreName(string? name)
    {
        if (name is null) return "";
        var title = name.Replace(".mscx", "").Split(["_melody", "_rhythm"], StringSplitOptions.None)[0].Replace('_', ' ');
        return CultureInfo.InvariantCulture.TextInfo.ToTitleCase(title.ToLowerInvariant())
            .Replace("Ii", "II").Replace("Its", "It's").Replace("Youre", "You're");
    }

    /// <summary>Turns "song.family,M,I,IV,V" into "M I,IV,V"; other names stay unchanged.</summary>
    public static string FromMusescoreProgressionName(string name)
    {
        var pieces = name.Split('.');
        var items = pieces.Length > 1 ? pieces[1].Split(',') : [];
        return items.Length < 3 ? name : items[1] + " " + string.Join(',', items[2..]);
    }
}
