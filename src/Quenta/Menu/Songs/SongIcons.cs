using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>Icons for game modes and achievements.</summary>
public static class SongIcons
{
    /// <summary>
    /// How the strings are plucked: with the fingers or with a pick. Pieces for both show whether they have melody or chords. Null if no
    /// real string is plucked.
    /// </summary>
    public static Icon? StyleOf(SongViewInfo info)
    {
        if (GameInfo.currentInstrument == Instrument.Piano || GameInfo.isVirtualGuitarMode) return null;
        if (info.annotation.Inline.Playstyle == "finger") return Icon.HandPointing;
        if (info.annotation.Inline.Playstyle == "plectrum") return Icon.Plectrum;
        if (!info.IsMelody && !info.IsRhythm) return null;
        return info.HasChords ? Icon.Plectrum : Icon.MusicNotes;
    }

    /// <summary>Null for the normal mode.</summary>
    public static Icon? ModeOf(SongDisplayType type) => type switch
    {
        SongDisplayType.DefaultMemory or SongDisplayType.MelodyMemory or SongDisplayType.RhythmMemory => Icon.Of(GameMode.Memory),
        SongDisplayType.DefaultHearing or SongDisplayType.MelodyHearing or SongDisplayType.RhythmHearing => Icon.Of(GameMode.PlayByEar),
        SongDisplayType.MelodyMastery or SongDisplayType.RhythmMastery => Icon.Of(GameMode.Mastery),
        SongDisplayType.MelodySpeed or SongDisplayType.RhythmSpeed or SongDisplayType.ExerciseSpeed => Icon.Of(GameMode.Speed),
        SongDisplayType.MelodySuperSpeed or SongDisplayType.RhythmSuperSpeed or SongDisplayType.ExerciseSuperSpeed => Icon.Of(GameMode.SuperSpeed),
        _ => null,
    };

    public static Icon Of(Achievement achievement) => achievement switch
    {
        Achievement.Mastered => Icon.Of(GameMode.Mastery),
        Achievement.Perfected => Icon.Star,
        Achievement.Speed => Icon.Of(GameMode.Speed),
        Achievement.Memory => Icon.Of(GameMode.Memory),
        Achievement.SuperSpeed => Icon.Of(GameMode.SuperSpeed),
        Achievement.Insanity => Icon.Of(GameMode.Insanity),
        _ => Icon.Of(GameMode.Normal),
    };
}
