using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;

namespace Quenta.Menu;

/// <summary>
/// The drills to choose from: those of one piece, or of all pieces of a challenge, each piece under its title. Rows with a title
/// are not drills.
/// </summary>
public sealed record DrillList(string Title, int Level, GameMode Mode, DrillInfo[] Rows)
{
    /// <summary>The row that is selected first: the first drill that isn't completed, or else the first drill.</summary>
    public int FirstPicked
    {
        get
        {
            var open = Array.FindIndex(Rows, row => row.title == "" && !row.IsCompletedIn(Mode));
            return open >= 0 ? open : Array.FindIndex(Rows, row => row.title == "");
        }
    }

    /// <summary>The same drills with the player's latest progress.</summary>
    public DrillList Latest() => this with { Rows = Array.ConvertAll(Rows, static row => row.title == "" ? row.Latest() : row) };

    public static DrillList Of(Annotation annotation, AnnotationInfo info, GameMode mode) =>
        new(SongTitle.Of(annotation.Inline.DisplayName).Alone, annotation.Difficulty, mode, Numbered(info));

    public static DrillList Of(HJChallenge challenge, GameMode mode)
    {
        var pieces = challenge.parts.Select(part => part.song.Annotations[0]).ToArray();
        var rows = pieces.SelectMany(piece => Title(piece).Concat(Numbered(APIClientSingleton.Instance.GetAnnotationInfo(piece.Id))));
        var name = challenge.displayName.Length > 0 ? challenge.displayName : pieces.FirstOrDefault()?.Inline.DisplayName ?? "";
        return new DrillList(SongTitle.Of(name).Alone, challenge.level, mode, rows.ToArray());

        IEnumerable<DrillInfo> Title(Annotation piece) =>
            pieces.Length > 1 && piece.Inline.DisplayName.Length > 0 ? [new DrillInfo { title = piece.Inline.DisplayName.Replace('\n', ' ') }] : [];
    }

    private static DrillInfo[] Numbered(AnnotationInfo info)
    {
        foreach (var (index, drill) in info.drills.Index()) drill.index = index;
        return info.drills;
    }
}
