/*
 * Lets the player pick the mode in which a trainer runs, and reports the level reached in it. Show
 * builds one button per mode and picks the first; a click leads to Choose, which updates Mode, the
 * marked button and the description and then raises LevelChanged. Refresh reads the levels again
 * without changing the choice. Buttons and _choices share their indexes, so both have to be
 * replaced together.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>The choice before a trainer starts: its mode.</summary>
public sealed class TrainerChoices : Column, IShowsPlayerData
{
    private readonly Row _modes = new() { Gap = Look.SpaceNear, Align = Align.Stretch };
    private readonly Label _about = new("", Look.TypeBody) { Color = Look.TextSoft };
    private TrainerItem _trainer = TrainerItem.All[0];
    private TrainerMode[] _choices = [];

    public TrainerChoices()
    {
        Gap = Look.SpaceRow;
        Align = Align.Stretch;
        Children = [_modes, _about];
    }

    /// <summary>The player has chosen another mode. Passes the level reached in it.</summary>
    public Action<int>? LevelChanged { get; set; }

    /// <summary>The trainer for the chosen mode.</summary>
    public TrainerItem Trainer => _trainer.In(Mode);

    public GameMode Mode { get; private set; }

    public bool HasModes => _modes.Active;

    /// <param name="only">The mode that the course asks for; null lets the player choose.</param>
    public void Show(TrainerItem trainer, GameMode? only = null)
    {
        _trainer = trainer;
        // A mode set by the course gives a list of one, which hides the row below but still runs
        // through Choose. The list must not be empty, because its first entry is picked at once.
        _choices = only is { } mode ? [TrainerMode.Of(trainer, mode)] : TrainerMode.Of(trainer);
        _modes.Children = [.. _choices.Select(choice => new ModeButton(choice.NameIn(trainer), choice.IconIn(trainer)) { Level = choice.Level, Clicked = () => Choose(choice) })];
        _modes.Active = _choices.Length > 1;
        Choose(_choices[0]);
    }

    void IShowsPlayerData.Refresh()
    {
        // The new entries keep the order of the old ones, so entry i still fits button i.
        _choices = [.. _choices.Select(choice => TrainerMode.Of(_trainer, choice.Mode))];
        for (var i = 0; i < _choices.Length; i++) ((ModeButton)_modes.Children[i]).Level = _choices[i].Level;
        if (Array.Find(_choices, choice => choice.Mode == Mode) is { } chosen) LevelChanged?.Invoke(chosen.Level);
    }

    private void Choose(TrainerMode chosen)
    {
        Mode = chosen.Mode;
        for (var i = 0; i < _choices.Length; i++) ((ModeButton)_modes.Children[i]).IsPicked = _choices[i] == chosen;
        _about.Text = chosen.AboutIn(_trainer);
        LevelChanged?.Invoke(chosen.Level);
    }
}
