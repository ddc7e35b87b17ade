using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Menu;

/// <summary>Turns the sections of the catalogue into the rows of a list.</summary>
public static class SongRows
{
    private const int BlankRowsAtEnd = 3;

    /// <summary>
    /// Each section has a title, and a tile for each track of a piece that has drills. A tile's level is the position of its section in
    /// the catalogue. Blank titles at the end let the last tiles scroll up.
    /// </summary>
    /// <param name="levels">Leaves out all other levels.</param>
    public static SongViewsCellInfo[] Of(IEnumerable<Song> sections, int tilesInRow = 2, SongDifficulty? levels = null) =>
    [
        .. sections.SelectMany((section, i) => Rows(section, i + 1, tilesInRow, levels)),
        .. Enumerable.Repeat(new SongViewsCellInfo([], ""), BlankRowsAtEnd),
    ];

    private static IEnumerable<SongViewsCellInfo> Rows(Song section, int level, int tilesInRow, SongDifficulty? levels)
    {
        var pieces = section.Annotations.FindAll(piece => levels is not { } range || range.Includes(piece.Difficulty));
        return pieces.Count == 0 ? [] : pieces.Where(annotation => annotation.Available).SelectMany(annotation => Tiles(annotation, level))
            .Chunk(tilesInRow).Select(tiles => new SongViewsCellInfo(tiles)).Prepend(new SongViewsCellInfo([], section.DisplayName));
    }

    private static IEnumerable<SongViewInfo> Tiles(Annotation annotation, int level)
    {
        if (annotation.Drills.Length > 0) yield return new SongViewInfo(annotation, level, SongDisplayType.Melody);
        if (annotation is { HasRhythmChords: true, RhythmDrills.Length: > 0 }) yield return new SongViewInfo(annotation, level, SongDisplayType.Rhythm);
    }
}
