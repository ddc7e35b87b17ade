/*
 * Builds a trainer's card in two steps: the constructor creates the fixed parts, and Refresh fills
 * in what depends on progress. Until the first Refresh, the row of levels is empty. HomeController
 * calls Refresh whenever its page is shown or the player's data changes, and sets the marks that
 * show which tile is open.
 */
using Quenta.Content;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>A trainer's card: its picture, its purpose, and the level reached in each mode.</summary>
public sealed class TrainerTile : Tile
{
    private const float Between = 12;

    private readonly EmblemView _emblem;
    private readonly Label _about;
    private readonly Row _levels = new() { Gap = Between, Align = Align.Center };

    public TrainerTile(TrainerItem trainer) : this(trainer, new EmblemView { Trainer = TrainerLook.Of(trainer.Type).Emblem })
    {
    }

    /// <summary>
    /// The public constructor passes the emblem through here, so that the base class and _emblem
    /// hold the same view and Refresh can color it.
    /// </summary>
    private TrainerTile(TrainerItem trainer, EmblemView emblem) : base(emblem)
    {
        Trainer = trainer;
        _emblem = emblem;
        Grow = 1;
        Lines =
        [
            new Row
            {
                Grow = 1, Gap = Look.SpaceNear, Align = Align.Center, Padding = new Edges(0, 0, Look.SpaceHair, 0),
                Children =
                [
                    new Column
                    {
                        Grow = 1, Gap = Look.SpaceHair, Align = Align.Stretch,
                        Children =
                        [
                            new Label(trainer.Name, Look.TypeHeading) { MaxLines = 2, SmallestZoom = .7f },
                            _about = new Label(trainer.About, Look.TypeLabel) { Color = Look.TextMuted, MaxLines = 2, Balanced = true },
                        ],
                    },
                    _levels,
                ],
            },
        ];
    }

    public TrainerItem Trainer { get; }

    /// <summary>Shows the latest progress.</summary>
    public void Refresh()
    {
        var modes = TrainerMode.Of(Trainer);
        // The first mode sets the color of the whole card, so a trainer needs at least one mode.
        // Level 0 is raised to 1, which gives an untried trainer the color of the first level.
        Tone = _emblem.Tone = Look.Level(Math.Max(1, modes[0].Level));
        // The columns are built anew on each call, one for each mode, with an empty placeholder in
        // place of a level of 0.
        _levels.Children =
        [
            .. modes.Select(mode => new Column
            {
                Gap = Look.SpaceTight, Align = Align.Center,
                Children =
                [
                    new IconView(mode.IconIn(Trainer), Look.SizeIconTiny) { Tone = Look.TextSoft },
                    mode.Level > 0 ? Head.Level(mode.Level, Look.SizeHeadSmall) : Untried(),
                ],
            }),
        ];
    }

    protected override void OnStateChanged()
    {
        // A picked tile counts as fully lit, whatever the value of Light, so its text keeps that
        // color while the trainer is open.
        _about.Color = Look.Blend(Look.TextSoft, Look.TextMuted, IsPicked ? 1 : Light);
        base.OnStateChanged();
    }

    /// <summary>A placeholder for a level that the player hasn't reached.</summary>
    private static View Untried() => new() { Width = Look.SizeHeadSmall, Height = Look.SizeHeadSmall * 4 / 3, Background = new Surface(Look.GroundDeep) { Edge = Look.Edge, Radius = Look.RadiusSmall } };
}
