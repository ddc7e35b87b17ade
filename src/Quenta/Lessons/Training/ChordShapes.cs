using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Lessons;

/// <summary>Introduces new kinds of chords: before a progression first uses them, the player practices them one by one.</summary>
internal static class ChordShapes
{
    /// <param name="exercise">The next progression.</param>
    /// <param name="frets">The number of frets by which it is shifted.</param>
    public static IEnumerable<LearnSlide> Take(string exercise, int frets)
    {
        if (TitleOf(exercise) is not { } title || GameInfo.introducedChords.Contains(title)) return [];
        GameInfo.introducedChords = [.. GameInfo.introducedChords, title];
        return [new LearnSlideInteractive { title = title, guitarConfig = new LearnGuitarConfig { highlightPlayPattern = true, notesAnnotationId = exercise, shiftNotes = frets } }];
    }

    private static string? TitleOf(string exercise) =>
        exercise.Contains("_power,") ? Localized.String("THIS_LEVEL_POWER_CHORDS", "This level will use power chords")
        : exercise.Contains("_third,") ? Localized.String("THIS_LEVEL_10TH_CHORDS", "This level will use major and minor 10th chords")
        : exercise.Contains("_triad,") ? Localized.String("THIS_LEVEL_FULL_CHORDS", "This level will use full chords")
        : exercise.Contains("_sevenths") && !GameInfo.isVirtualGuitarMode ? Localized.String("THIS_LEVEL_7_CHORDS", "This level will use 7-chords")
        : null;
}
