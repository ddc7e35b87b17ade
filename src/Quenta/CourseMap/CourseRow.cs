using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>One challenge of a course, as its file holds it. Which fields count depends on the kind.</summary>
internal sealed record CourseRow
{
    public required int Level { get; init; }
    public required string Category { get; init; }

    /// <summary>"song", "exercise", "lesson", "drill-lesson" or "trainer".</summary>
    public required string Kind { get; init; }

    /// <summary>The player's progress is stored under it.</summary>
    public required string Id { get; init; }

    public required string Type { get; init; }

    // Those that a row may leave out have to be settable, or reading JSON would clear what they start with.

    public int Song { get; set; }
    public SongDisplayType Display { get; set; }
    public TitlePiece[] Title { get; set; } = [];

    /// <summary>The title of what is played, without what comes before it.</summary>
    public TitlePiece[] SongTitle { get; set; } = [];

    public string SongTitleRu { get; set; } = "";

    /// <summary>Played to the track of the chord exercises.</summary>
    public bool Chords { get; set; }

    public string Script { get; set; } = "";

    /// <summary>The strings to tune before a drill lesson, from 1 for the highest.</summary>
    public int[] Strings { get; set; } = [];

    public int Drills { get; set; }
    public LearnType LearnType { get; set; }
    public int[] Songs { get; set; } = [];

    /// <summary>The trainer table whose <see cref="Entry"/> holds the exercises.</summary>
    public string? Table { get; set; }

    public int Entry { get; set; }
    public int[] Levels { get; set; } = [];
}
