using System.Text.Json.Nodes;

namespace Quenta.CourseMap;

/// <summary>A lesson as its file holds it.</summary>
internal sealed record LessonScript
{
    public required string Script { get; init; }

    /// <summary>The song whose drills the lesson plays.</summary>
    public required int Song { get; init; }

    public required string Track { get; init; }

    /// <summary>Comes before the title that the course gives.</summary>
    public TitlePiece[] Prefix { get; set; } = [];

    public bool SkipPrehear { get; set; }
    public bool IsInstantPauseMode { get; set; }

    public JsonObject[] Slides { get; set; } = [];
}
