using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>What the player chooses before a trainer starts: the way in which it trains.</summary>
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

    /// <summary>Another mode was chosen, in which the player has reached a level.</summary>
    public Action<int>? LevelChanged { get; set; }

    /// <summary>The trainer that trains in the chosen way.</summary>
    public TrainerItem Trainer => _trainer.In(Mode);

    public GameMode Mode { get; private set; }

    public bool HasModes => _modes.Active;

    /// <param name="only">The course has chosen; null: the player does.</param>
    public void Show(TrainerItem trainer, GameMode? only = null)
    {
        _trainer = trainer;
        _choices = only is { } mode ? [TrainerMode.Of(trainer, mode)] : TrainerMode.Of(trainer);
        _modes.Children = [.. _choices.Select(choice => new ModeButton(choice.NameIn(trainer), choice.IconIn(trainer)) { Level = choice.Level, Clicked = () => Choose(choice) })];
        _modes.Active = _choices.Length > 1;
        Choose(_choices[0]);
    }

    void IShowsPlayerData.Refresh()
    {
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
