/*
 * Pairs a trainer's mode with its level and supplies the name, icon and description to show for
 * it. The level is read from TrainerLevels when the record is created, so later progress needs a
 * new record.
 */
using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Menu;

/// <summary>A game mode of a trainer, and the level that the player has reached in it; 0 for none.</summary>
public sealed record TrainerMode(GameMode Mode, int Level)
{
    /// <summary>
    /// Keeps the order of trainer.Modes; TrainerTile takes its color from the first one.
    /// </summary>
    public static TrainerMode[] Of(TrainerItem trainer) => [.. trainer.Modes.Select(mode => Of(trainer, mode))];

    public static TrainerMode Of(TrainerItem trainer, GameMode mode) => new(mode, TrainerLevels.Of(trainer, mode));

    /// <summary>
    /// UsualName is a function, called anew each time. IconIn tests the same condition, so that a
    /// trainer's own name and its own picture appear together.
    /// </summary>
    public string NameIn(TrainerItem trainer) => Mode == GameMode.Normal && trainer.UsualName is { } name ? name() : GameModes.NameOf(Mode);

    public Ui.Icon IconIn(TrainerItem trainer) => Mode == GameMode.Normal && trainer.UsualName is not null ? Ui.TrainerLook.Of(trainer.Type).Icon : Ui.Icon.Of(Mode);

    /// <summary>Describes what the player does in this mode.</summary>
    public string AboutIn(TrainerItem trainer) => Mode switch
    {
        GameMode.Memory => Localized.String("SELECT_PLAY_MODE_MEMORY_HELP", "The notes disappear, and you play by heart."),
        GameMode.PlayByEar => Localized.String("LEARN_RIFF_PLAY_BY_EAR_2", "All notes will be hidden, you have to listen."),
        GameMode.Improvise => Localized.String("SELECT_PLAY_MODE_IMPROVISE_HELP", "The band plays, and the notes are up to you."),
        GameMode.Intervals => Localized.String("SELECT_PLAY_MODE_INTERVALS_HELP", "You find the notes by their scale degrees."),
        _ => trainer.UsualAbout(),
    };
}
