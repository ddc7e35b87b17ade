using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Menu;

/// <summary>What is to be played next, and how.</summary>
public sealed record PlayStart(Annotation Annotation, PlayMode Mode, PlayType Type = PlayType.Normal, SongType SongType = SongType.Melody)
{
    public string? DrillId { get; init; }

    public bool OnlyDrills { get; init; }

    public Learn? Learn { get; init; }

    /// <summary>Leaves it where the game looks for it.</summary>
    public void Choose() => GameInfo.SetSelectedAnnotation(Annotation, Mode, Type, SongType, OnlyDrills, DrillId, Learn);
}
