using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>The sections of a level, in course order.</summary>
public enum LevelSection
{
    Melody,
    Rhythm,
    Musicality,
    LevelUp,
}

public static class LevelSections
{
    /// <summary>Empty on the piano, where each level has only one section.</summary>
    public static string NameOf(LevelSection section) => section switch
    {
        LevelSection.Melody when GameInfo.currentInstrument == Instrument.Piano => "",
        LevelSection.Melody => Localized.String("MELODY", "Melody"),
        LevelSection.Rhythm => Localized.String("RHYTHM", "Rhythm"),
        LevelSection.Musicality => Localized.String("MUSICALITY", "Musicality"),
        _ => Localized.String("TRANSITION_LEVEL_UP_TITLE", "Level Up!"),
    };

    /// <summary>The name for players on this level, such as "Beginner".</summary>
    public static string NameOf(int level) => Localized.String("PIANO_SKILLDESCRIPTION_" + (level - 1));

    /// <summary>What the section teaches; empty if there is no text, as for on-screen instruments.</summary>
    public static string ContentsOf(int level, LevelSection section)
    {
        if (GameInfo.isVirtualInstrument || section == LevelSection.LevelUp) return "";
        return Localized.String("LEVEL_CONTENTS_" + (GameInfo.currentInstrument == Instrument.Piano ? $"PIANO_{level}" : $"{section.ToString().ToUpperInvariant()}_{level - 1}"));
    }
}
