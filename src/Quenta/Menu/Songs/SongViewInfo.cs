using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Menu;

/// <summary>What a tile shows: a piece and the way to play it. A rhythm tile also refers to the melody's record.</summary>
public sealed record SongViewInfo(Annotation annotation, int customLevel, SongDisplayType songDisplayType)
{
    public bool IsMelody => songDisplayType is SongDisplayType.Melody or SongDisplayType.MelodyMemory or SongDisplayType.MelodyHearing
        or SongDisplayType.MelodyMastery or SongDisplayType.MelodySpeed or SongDisplayType.MelodySuperSpeed;

    public bool IsRhythm => songDisplayType is SongDisplayType.Rhythm or SongDisplayType.RhythmMemory or SongDisplayType.RhythmHearing
        or SongDisplayType.RhythmMastery or SongDisplayType.RhythmSpeed or SongDisplayType.RhythmSuperSpeed;

    /// <summary>The player plays chords: it is a rhythm tile, or the piece has only chords.</summary>
    public bool HasChords => IsRhythm || VadPlayerPrefs.spacialRhythmAnnotationIds.Contains(annotation.Id);
}

/// <summary>One row of a list: the title of a section, which may be empty, or its tiles.</summary>
public sealed record SongViewsCellInfo(SongViewInfo[] songInfos, string? title = null)
{
    public bool isTitle => title is not null;
}
