using Quenta.Content;

namespace Quenta.Highway;

/// <summary>The tracks of a piece: its melody, rhythm chords and drums.</summary>
internal static class PieceTracks
{
    public const int Melody = 0;
    public const int Rhythm = 1;
    public const int Drums = 2;

    /// <summary>The rhythm chords for a melody; null if it has none.</summary>
    public static NoteParserInfo? LayOutRhythm(string melodyId, SheetOptions options) =>
        LayOut(APIClient.getRhythmTrackId(melodyId), options with { Track = Rhythm });

    /// <summary>The drums for a melody; null if it has none.</summary>
    public static NoteParserInfo? LayOutDrums(string melodyId, SheetOptions options) =>
        LayOut(APIClient.getDrumTrackId(melodyId), options with { Track = Drums, SubFrets = 0, Training = TrainingPlay.None });

    /// <summary>All notes in playing order. Of notes that start together, those of the first track come first.</summary>
    public static NoteObject[] Merge(params NoteObject[]?[] tracks) =>
        [.. tracks.SelectMany(track => track ?? []).OrderBy(note => note.startPosition)];

    /// <summary>The sheet of the piece that a drill belongs to, or the drill itself if that has no notes.</summary>
    public static MusicSheet WholeOf(MusicSheet drill) =>
        APIClientSingleton.Instance.FindAnnotationById(APIClient.GetParentAnnotaionIdFromDrillAnnotationId(drill.Id), raw: true, original: true)?.Inline is { Rehearsals.Count: > 0 } whole ? whole : drill;

    /// <summary>Null for an unknown id.</summary>
    public static NoteParserInfo? LayOut(string id, SheetOptions options) =>
        APIClientSingleton.Instance.FindAnnotationById(id, raw: true, original: true) is { } annotation
            ? NotesParser.InfoFromSong(annotation.Inline, options)
            : null;
}
