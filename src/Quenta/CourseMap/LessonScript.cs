using System.Text.Json.Nodes;
using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>A lesson, as stored in its file.</summary>
internal sealed record LessonScript
{
    public required string Script { get; init; }

    /// <summary>The song whose drills the lesson plays.</summary>
    public required int Song { get; init; }

    public required string Track { get; init; }

    /// <summary>Put before the title from the course.</summary>
    public TitlePiece[] Prefix { get; set; } = [];

    public bool IsInstantPauseMode { get; set; }

    public JsonObject[] Slides { get; set; } = [];

    /// <summary>The lesson for the current guitar, with the name that the player sees.</summary>
    public Learn ToLearn(string name) => new()
    {
        displayName = name,
        isInstantPauseMode = IsInstantPauseMode,
        MakeSlides = () => [.. LessonSlides.Read(Slides, GameInfo.isVirtualGuitarMode)],
    };
}
