using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>A challenge of a course, as stored in its file. Its kind decides which fields are used.</summary>
internal sealed record CourseRow
{
    public required int Level { get; init; }
    public required string Category { get; init; }

    /// <summary>"song", "exercise", "lesson", "drill-lesson" or "trainer".</summary>
    public required string Kind { get; init; }

    /// <summary>The id under which the player's progress is stored.</summary>
    public required string Id { get; init; }

    public required string Type { get; init; }

    // Optional fields must be settable, or reading JSON would clear their default values.

    public int Song { get; set; }
    public SongDisplayType Display { get; set; }
    public TitlePiece[] Title { get; set; } = [];

    /// <summary>The title of the piece, without the text before it.</summary>
    public TitlePiece[] SongTitle { get; set; } = [];

    public string SongTitleRu { get; set; } = "";

    /// <summary>Uses the backing track of the chord exercises.</summary>
    public bool Chords { get; set; }

    public string Script { get; set; } = "";

    /// <summary>The strings to tune before a drill lesson; 1 is the highest.</summary>
    public int[] Strings { get; set; } = [];

    public int Drills { get; set; }
    public LearnType LearnType { get; set; }
    public int[] Songs { get; set; } = [];

    /// <summary>The trainer table that has the exercises, at index <see cref="Entry"/>.</summary>
    public string? Table { get; set; }

    public int Entry { get; set; }
    public int[] Levels { get; set; } = [];
}
