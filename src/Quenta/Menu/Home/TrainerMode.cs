using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Menu;

/// <summary>One of the ways in which a trainer trains, and the level that the player has reached in it; 0 for none.</summary>
public sealed record TrainerMode(GameMode Mode, int Level)
{
    private static readonly GameMode[] OfRiffs = [GameMode.Normal, GameMode.Memory, GameMode.PlayByEar, GameMode.Improvise];

    /// <summary>The notes' own names are the fretboard trainer's usual way.</summary>
    public static TrainerMode[] Of(LearnType type) =>
    [
        .. (TrainerLevels.IsRiff(type) ? OfRiffs : type == LearnType.NotesMemoryTraining ? [GameMode.Normal, GameMode.Intervals] : (GameMode[])[GameMode.Normal])
            .Select(mode => Of(type, mode)),
    ];

    public static TrainerMode Of(LearnType type, GameMode mode) => new(mode, TrainerLevels.Of(type, mode));

    public string NameIn(LearnType type) =>
        type == LearnType.NotesMemoryTraining && Mode == GameMode.Normal ? Localized.String("SELECT_PLAY_MODE_NAMES", "Names") : GameModes.NameOf(Mode);

    public Ui.Icon IconIn(LearnType type) =>
        type == LearnType.NotesMemoryTraining && Mode == GameMode.Normal ? Ui.Icon.TextAa : Ui.Icon.Of(Mode);

    /// <summary>What the player will do.</summary>
    public string AboutIn(LearnType type) => Mode switch
    {
        GameMode.Memory => Localized.String("SELECT_PLAY_MODE_MEMORY_HELP", "The notes disappear, you play them by heart."),
        GameMode.PlayByEar => Localized.String("LEARN_RIFF_PLAY_BY_EAR_2", "All notes will be hidden, you have to listen."),
        GameMode.Improvise => Localized.String("SELECT_PLAY_MODE_IMPROVISE_HELP", "The band plays, the notes are up to you."),
        GameMode.Intervals => Localized.String("SELECT_PLAY_MODE_INTERVALS_HELP", "You find the notes by their steps in the scale."),
        _ when type == LearnType.NotesMemoryTraining => Localized.String("SELECT_PLAY_MODE_NAMES_HELP", "You find the notes by their names."),
        _ when type == LearnType.EarTraining => Localized.String("SELECT_PLAY_MODE_EAR_HELP", "You hear a note and find it on the neck."),
        _ when !TrainerLevels.IsRiff(type) => Localized.String("SELECT_PLAY_MODE_PATTERN_HELP", "You see where to put your fingers, a little more each time."),
        _ => Localized.String("SELECT_PLAY_MODE_NORMAL_HELP", "You see the notes and play along."),
    };
}
